/*
 * Checks how a shared file gets its name: the extension in the address comes before the one in the
 * name, and is added only where the name doesn't end in it.
 */
import { expect, it } from 'vitest'
import { shareFileName } from './shareFile'

const address = 'https://oss.example/exports/'

// In `.pdf` the dot stands at index 0, so it counts as a bare name without an extension.
it.each([
  ['三年级作文', 'a.zip', '三年级作文.zip'],
  ['作文报告.pdf', 'a.pdf', '作文报告.pdf'],
  ['作文报告.PDF', 'a.pdf?sign=a/b.zip', '作文报告.PDF'],
  ['作文报告.pdf', '1910000000000000001', '作文报告.pdf'],
  ['作文报告.pdf', 'a.docx#1', '作文报告.pdf.docx'],
  ['', 'a.pdf', 'download.pdf'],
  [null, '1910000000000000001', 'download'],
  ['  ', 'a.pdf', 'download.pdf'],
  [' 一班/二班:"成绩" ', 'a.xlsx', '一班_二班__成绩_.xlsx'],
  ['语音.amr', 'a.amr', '语音.amr'],
  ['报告', '.pdf', '报告'],
])('the export "%s" at %s is shared as "%s"', (name, file, shared) => {
  expect(shareFileName({ name, zipUrl: address + file })).toBe(shared)
})
