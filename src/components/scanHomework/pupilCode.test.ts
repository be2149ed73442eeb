/*
 * Checks the readings of a scanned text in turn: address, JSON, query, then the plain text itself.
 */
import { expect, it } from 'vitest'
import { pupilCode, readPupilCode } from './pupilCode'

// An address prefers studentId to id (8, not 7), but a bare query gives the leftmost key (1, not
// 2).
it.each([
  [pupilCode('1910000000000000001'), '1910000000000000001'],
  [pupilCode('a&b #1'), 'a&b #1'],
  ['https://example.com/?id=7&studentId=8', '8'],
  ['app://pupil?id=9&studentId=', '9'],
  [' {"studentId":1024} ', '1024'],
  ['{"id":1910000000000000001}', '1910000000000000001'],
  ['{"name":"王梓涵"}', ''],
  ['6901234567892', ''],
  ['"abc"', ''],
  ['null', ''],
  ['id=1&studentId=2', '1'],
  ['学生 studentId=a%20b#x', 'a b'],
  ['?id=100%&x=1', '100%'],
  ['paid=5', 'paid=5'],
  [' S-07 ', 'S-07'],
  ['  ', ''],
])('reads the pupil in %j: %j', (text, id) => {
  expect(readPupilCode(text)).toBe(id)
})
