/*
 * Checks that a greeting is cut only at the very start, and only after a name of one to ten
 * characters.
 */
import { expect, it } from 'vitest'
import { stripSalutation } from './commentText'

it.each([
  ['李明同学，你很认真。', '你很认真。'],
  ['李明同学你很认真。', '你很认真。'],
  ['李明同学, \n你很认真。', '你很认真。'],
  ['李明同学，', ''],
  ['一二三四五六七八九十一同学，你好。', '一二三四五六七八九十一同学，你好。'],
  ['你好，李明同学，加油。', '你好，李明同学，加油。'],
  ['', ''],
  [null, ''],
])('takes the greeting off %j', (comment, expected) => {
  expect(stripSalutation(comment)).toBe(expected)
})
