/*
 * Tests the page inspector on pages whose faults are known. Each row names a page, the patterns of
 * its findings and what differs from a plain visit. The findings must match in number and order,
 * so one too many fails a row just as a missing one does. A second test checks the comparison of
 * pages with addresses on made-up lists.
 */
import { expect, it } from 'vitest'
import { serveSmallApp } from '@e2e/support/smallApp'
import { slowdown } from '@e2e/support/timeouts'
import { findMismatches } from './addresses'
import { createInspector, type Visit } from './inspector'

const app = serveSmallApp('e2e/support/everyPage/faultyPages')

/**
 * Sources of regular expressions, hence the escaped bracket, in the order in which the page
 * `rawValues` shows them.
 */
const rawValues = ['undefined', 'null', 'NaN', 'Invalid Date', '\\[object Object]']
/**
 * For pages that never settle: the inspector waits until its time is up, and the usual limit would
 * be spent in full.
 */
const givesUpSoon = { timeout: 1000 * slowdown }

it.each<[page: string, findings: RegExp[], visit?: Partial<Visit>]>([
  ['sound', [], { runningJobs: ['exporting'] }],
  ['rejection', [/^uncaught error: TypeError: broken/]],
  ['hookError', [/^error in a view: TypeError: broken/], { isHealthy: false }],
  ['crash', [/^error in a view: TypeError: broken/], { isHealthy: false }],
  ['loggedError', [/^logged error: no list/]],
  ['loggedError', [], { isHealthy: false }],
  ['leaving', [/^another page is on top: \/pages\/sound/], { runningJobs: ['exporting'] }],
  ['session', [/^the session is in the address/]],
  ['failure', [/^failure view: .*加载失败/]],
  ['failure', [], { isHealthy: false }],
  ['picture', [/^failure view: .*img/]],
  ['blank', [/^blank screen/], givesUpSoon],
  ['spinner', [/^still loading: .*van-loading/], givesUpSoon],
  ['skeleton', [/^still loading: .*skeleton/], givesUpSoon],
  ['rawValues', rawValues.map((value) => new RegExp(`^raw value: .* p "共${value}篇"`))],
  ['rawField', [/^raw value: .*input/]],
  ['smallField', [/^text field under 16 px: .*input/]],
  ['lazyRow', [/^raw value: .*NaN/]],
  ['message', [/^raw value: .*null/], { messages: { hello: 'null' } }],
  ['wide', [/^wider than the screen: .* p "wide"/]],
  ['wideInScroller', [/^wider than the screen: .* p "wide"/]],
  ['cutText', [/^text cut off: .*"behind its edge"/, /^text cut off: .*"under a neighbour"/]],
  ['pale', [/^axe color-contrast: .*#aaaaaa/]],
  ['paleFarDown', [/^axe color-contrast: .*#aaaaaa/]],
  ['unnamed', [/^axe button-name/]],
  ['smallButton', [/^small tap area: button "small button"/]],
  ['forgetful', [/^lost without a question: note/], { isLeft: true }],
  ['careful', [], { isLeft: true }],
  ['forgetfulSheet', [/^lost without a question in the sheet of "edit"/], { sheets: ['edit'] }],
  ['carefulSheet', [], { sheets: ['edit'] }],
  ['nagging', [/^asks about an untouched page: /], { isLeft: true }],
])('the page "%s" gives %s', async (name, findings, visit) => {
  // The size has to be set before `createInspector`, which reads it once and returns to it at each
  // opening.
  const page = await app.newPage({ viewport: { width: 320, height: 640 }, isMobile: true })
  // Exempts the colour of one text on the page `sound`; the #aaaaaa of the pale pages still
  // counts.
  const inspect = await createInspector(page, ['#ffaa00'])
  // `visit` is spread last, so that a row can override `isHealthy`.
  expect(await inspect({ url: `${app.url()}pages/${name}`, isHealthy: true, ...visit })).toEqual(
    findings.map((pattern) => expect.stringMatching(pattern)),
  )
})

it('finds a page without an address, and an address without a page', () => {
  // '/b' is in both lists and must not be reported.
  expect(findMismatches(['/a', '/b'], [{ path: '/b' }, { path: '/c' }])).toEqual([
    expect.stringContaining('/a has no address'),
    expect.stringContaining('/c has an address, but is no page'),
  ])
})
