/*
 * Checks the names of exported files against fixed creation times, with and without an essay name.
 */
import { expect, it } from 'vitest'
import type { GradedEssay } from '@/api/essays/essays'
import { polishFileName, reportFileName } from './exportNames'
import { polishKinds } from './polishVersions'

const essay = (name: string, createTime: string) =>
  ({ createTime, correctResult: { name } }) as GradedEssay

// The clock part has no leading zeros and counts midnight as 12: 00:00:59 gives 12, 0 and 59,
// hence 12059. An empty name leaves no leading underscore.
it.each([
  ['小明', '2026-03-05 14:07:09', '小明_0305_279_作文润色提升.docx'],
  ['', '2026-12-31 00:00:59', '1231_12059_作文润色提升.docx'],
  ['', '2026-11-01 12:30:00', '1101_12300_作文润色提升.docx'],
])('a polished version of "%s", handed in at %s', (name, createTime, fileName) => {
  expect(polishFileName(essay(name, createTime), polishKinds[0])).toBe(fileName)
})

it('names reports by essay and day', () => {
  const time = '2026-03-05 14:07:09'
  expect(reportFileName(essay('小明', time), 'pdf')).toBe('小明_0305_作文批改报告.pdf')
  expect(reportFileName(essay('', time), 'docx')).toBe('0305_作文批改报告.docx')
})
