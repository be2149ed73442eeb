/*
 * Feeds garbled names and whole addresses to the repair functions and expects the readable name
 * back, with correct names among them that must come through unchanged apart from trimming.
 */
import { expect, it } from 'vitest'
import { fileNameFromUrl, repairFileName } from './fileNames'

const bytes = new TextEncoder().encode('作文.pdf')
const readAs = (code: string) => new TextDecoder(code).decode(bytes)
/**
 * Needs both rounds of decoding: the first turns %25E4 into %E4, the second yields the character.
 */
const twiceEncoded = encodeURIComponent(encodeURIComponent('作文.pdf'))

it.each([
  ['still encoded, twice', twiceEncoded, '作文.pdf'],
  ['read as Windows-1252', readAs('windows-1252'), '作文.pdf'],
  ['read as GBK', readAs('gbk'), '作文.pdf'],
  ['right', ' 作文.pdf ', '作文.pdf'],
  ['right, and by chance valid in the other code', '学习.pdf', '学习.pdf'],
  ['right, with a percent sign', '50%off.pdf', '50%off.pdf'],
  ['right, with a sign of neither code', '作文😀.pdf', '作文😀.pdf'],
  ['missing', undefined, ''],
])('a name that is %s: %s', (_, name, repaired) => {
  expect(repairFileName(name)).toBe(repaired)
})

// The signature holds a slash too, so the query has to be cut off before the last slash is sought;
// otherwise the name would be "b".
it.each([
  [`https://oss.example/a/${encodeURIComponent('作文.pdf')}?sign=a/b`, '作文.pdf'],
  ['', ''],
])('the address %s names "%s"', (address, name) => {
  expect(fileNameFromUrl(address)).toBe(name)
})
