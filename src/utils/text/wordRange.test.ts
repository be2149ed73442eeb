/*
 * Follows the length limits of an essay from raw input to display, validation and the save
 * request. All three read their numbers through toPositiveInt, so its cases decide what the others
 * treat as a limit.
 */
import { expect, it } from 'vitest'
import { buildWordNumFields, formatWordRange, toPositiveInt, validateWordRange } from './wordRange'

// A reversed range is shown as it stands, 500～300; only validateWordRange objects to the order.
it.each([
  [300, 500, 'Chinese', '300～500 字'],
  [120, 150, 'English', '120～150 词'],
  [300, 500, 'english', '300～500 字'],
  ['500', ' 300 ', undefined, '500～300 字'],
  [300, null, 'Chinese', '不少于 300 字'],
  [300, 'abc', 'Chinese', '不少于 300 字'],
  [0, 500, 'Chinese', ''],
  ['', 500, 'Chinese', ''],
  [2.5, undefined, 'Chinese', ''],
  [null, null, 'Chinese', ''],
])('%o to %o, %s: "%s"', (wordNum, wordNumMax, language, text) => {
  expect(formatWordRange(wordNum, wordNumMax, language)).toBe(text)
})

// '1.2e1' passes as 12 because exponents are allowed, while the x in '0x10' is refused before
// Number could read it as 16.
it.each([
  [
    [7, '7', ' 12 ', '+12', '12.0', '1.2e1'],
    [7, 7, 12, 12, 12, 12],
  ],
  [[0, '0', -3, '-3', 2.5, '2.5', Infinity, NaN], Array(8).fill(null)],
  [['', '  ', null, undefined, 'abc', '12字', '1,200', '0x10'], Array(8).fill(null)],
])('%o as whole numbers above 0: %o', (values, numbers) => {
  expect(values.map(toPositiveInt)).toEqual(numbers)
})

it.each([
  ['300', '', 500, { wordNum: 300, wordNumMax: null, clearWordNumMax: true }],
  ['', '', 500, { wordNum: null, wordNumMax: null, clearWordNumMax: true }],
  [300, 600, 500, { wordNum: 300, wordNumMax: 600 }],
  [300, '', null, { wordNum: 300, wordNumMax: null }],
  [300, '', 'abc', { wordNum: 300, wordNumMax: null }],
])('%o to %o instead of up to %o: saves %o', (wordNum, wordNumMax, storedMax, fields) => {
  // The strict comparison also fails on a clearWordNumMax key that is present but undefined.
  expect(buildWordNumFields(wordNum, wordNumMax, storedMax)).toStrictEqual(fields)
})

// The order of the checks picks the message: with '' and 0 the upper limit is called invalid
// before the missing lower one is noticed.
it.each([
  [300, '', ''],
  ['', null, ''],
  [undefined, undefined, ''],
  ['300', '300', ''],
  ['12.0', 500, ''],
  ['0', 500, '最少字数只能是大于 0 的整数'],
  ['12.5', '', '最少字数只能是大于 0 的整数'],
  [300, '-3', '最多字数只能是大于 0 的整数'],
  ['', 0, '最多字数只能是大于 0 的整数'],
  ['', 500, '填写最多字数时必须同时填写最少字数'],
  [500, 300, '最多字数不能小于最少字数'],
])('%o to %o is refused with "%s"', (wordNum, wordNumMax, message) => {
  expect(validateWordRange(wordNum, wordNumMax)).toBe(message)
})
