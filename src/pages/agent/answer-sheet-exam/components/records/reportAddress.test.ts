/*
 * Checks which addresses are accepted as the base of a report, plain or percent-encoded, and that
 * a link built on one can be taken apart again.
 */
import { expect, it } from 'vitest'
import { apiHost } from '@/config/settings'
import { reportBaseUrl, reportPage } from './reportAddress'

const report = `${apiHost}/h5/report`

it.each([
  [report, report],
  [encodeURIComponent(report), report],
  [`${report}?id=1`, ''],
  [`${report}#top`, ''],
  ['https://elsewhere.cn/report', ''],
  [encodeURIComponent('javascript:alert(1)'), ''],
  ['https%3A%2F%2F%', ''],
  [undefined, ''],
])('the report address %s is used as "%s"', (address, used) => {
  expect(reportBaseUrl(address)).toBe(used)
})

it('opens the report of one card', () => {
  // The id `1&2` is encoded twice, so that one decoding still leaves `1%262`.
  const [, address] = reportPage(report, '1&2', '3').split('htmlUrl=')
  expect(decodeURIComponent(address)).toBe(`${report}?examConfigId=1%262&submissionId=3`)
})
