/*
 * Publishes through a stubbed service, opens the same chat again and checks which question comes
 * before a second publication. What the first attempt left under the chat's storage key decides
 * it: an id, an empty string or nothing.
 */
import { expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import { usePublication } from './usePublication'

const lost = () => Promise.reject(new Error('lost'))
const accepted = () => ({ code: 200, data: '7' })
const refused = () => ({ code: 500 })
const there = () => ({ code: 200, data: {} })
const deleted = () => ({ code: 1002 })

it.each([
  { what: 'of published ones', reply: accepted, details: there, asked: ['评语已经发布'] },
  { what: 'of perhaps published ones', reply: lost, details: there, asked: ['评语可能已经发布'] },
  { what: 'not of refused ones', reply: refused, details: there, asked: [] },
  { what: 'not of deleted ones', reply: accepted, details: deleted, asked: [] },
])('asks before comments go out again, $what', async ({ reply, details, asked }) => {
  // The stub calls whatever this holds at that moment, so the second publication can succeed where
  // the first failed.
  let publishing: () => unknown = reply
  stubService(({ path }) => (path.endsWith('publish') ? publishing() : details()))
  await usePublication('chat')
    .publish('1')
    .catch(() => {})
  dialogs.modals.length = 0

  // The app was closed meanwhile, and she has chosen another template.
  const reopened = usePublication('chat')
  // A stored id is looked up on opening; a deleted one has to be forgotten before publishing
  // again, or she would still be asked.
  await vi.waitFor(() =>
    expect(Boolean(reopened.publishedId.value)).toBe(asked[0] === '评语已经发布'),
  )
  publishing = accepted
  const again = reopened.publish('2')
  expect(dialogs.modals.map(({ title }) => title)).toEqual(asked)
  dialogs.modals[0]?.answer('dismissed')
  expect(await again).toBe(!asked.length)
})

it('asks when another window has published them meanwhile', async () => {
  stubService(({ path }) => (path.endsWith('publish') ? accepted() : there()))
  dialogs.modals.length = 0
  // Both are created before anything is published, so the second can learn of it only from
  // storage.
  const [first, second] = [usePublication('windows'), usePublication('windows')]
  await first.publish('1')
  void second.publish('1')
  expect(dialogs.modals.map(({ title }) => title)).toEqual(['评语已经发布'])
})
