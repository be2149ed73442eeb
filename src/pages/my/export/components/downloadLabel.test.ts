/*
 * Checks labels by the text after the last dot, so a query spoils the match; without an ending,
 * that dot is the host's.
 */
import { expect, it } from 'vitest'
import { downloadLabel } from './downloadLabel'

it.each([
  ['a.docx', '下载Word'],
  ['a.b.pdf', '下载PDF'],
  ['a.PDF', '下载PDF'],
  ['a.zip', '下载压缩包'],
  ['a.xls', '下载Excel'],
  ['a.pptx', '下载PPT'],
  ['a.html', '下载HTML'],
  ['a.txt', '下载TXT'],
  ['a.mp4', '下载音频'],
  ['a.pdf?sign=1', '下载文件'],
  ['1910000000000000001', '下载文件'],
])('%s: %s', (file, label) => {
  expect(downloadLabel(`https://oss.example/exports/${file}`)).toBe(label)
})
