/*
 * Checks that long whole numbers become texts wherever they stand in the JSON, while shorter ones,
 * fractions, exponents and digits inside a text stay as they are.
 */
import { expect, it } from 'vitest'
import { parseLosslessJson } from './losslessJson'

const id = '1910000000000000123'

it.each([
  [`{"id":${id},"count":12}`, { id, count: 12 }],
  [`{"id" : -${id} }`, { id: `-${id}` }],
  [`{"class_ids":[${id}, ${id}],"rows":[[${id}]]}`, { class_ids: [id, id], rows: [[id]] }],
  [id, id],
  ['{"a":123456789012345,"b":1234567890123456}', { a: 123456789012345, b: '1234567890123456' }],
  ['[0.12345678901234567,1234567890123456e2]', [0.12345678901234567, 1234567890123456e2]],
  [`{"a\\"b":"x: ${id}, \\\\","c":${id}}`, { 'a"b': `x: ${id}, \\`, c: id }],
])('%s', (json, value) => expect(parseLosslessJson(json)).toEqual(value))

it('refuses what is not JSON, and reads a photo in a text', () => {
  expect(() => parseLosslessJson('<h1>502</h1>')).toThrow(SyntaxError)
  // A pattern that repeats a group for each character could exhaust the regex engine's stack on a
  // text of this length.
  const photo = 'x'.repeat(8_000_000)
  expect(parseLosslessJson(`{"image":"${photo}"}`)).toEqual({ image: photo })
})
