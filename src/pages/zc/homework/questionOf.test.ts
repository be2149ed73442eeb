import { expect, it } from 'vitest'
import { dictationWords, useOf } from './questionOf'

const homework = (type: string | null, contentJson?: unknown, id = '1') =>
  ({ id: '7', name: '', createTime: '', questionInfo: { id, type, contentJson } }) as never

it.each([
  ['PyToWord', '1', 'pdf'],
  ['Dictation', '1', 'dictation'],
  ['EnDictation', '1', 'dictation'],
  ['TextWriting', '1', undefined],
  ['Dictation', '', undefined],
  [null, '1', undefined],
])('offers for a question of type %s with the id "%s": %s', (type, id, use) => {
  expect(useOf(homework(type, undefined, id))).toBe(use)
})

it.each([
  ['Dictation', '{"text":"海浪  三人行，必有我师 "}', ['海浪', '三人行，必有我师']],
  ['Dictation', { text: '海浪' }, ['海浪']],
  ['EnDictation', '{"engWordList":[{"word":"ice cream"},{"word":null}]}', ['ice cream']],
  ['EnDictation', '{"text":"ice cream\\napple\\n"}', ['ice cream', 'apple']],
  ['Dictation', '{broken', []],
  ['Dictation', null, []],
  ['Dictation', 'null', []],
])('reads the words of a %s from %j', (type, content, words) => {
  expect(dictationWords(homework(type, content))).toEqual(words)
})

it('has no words where there is no question', () => {
  expect(dictationWords({ id: '7', name: '', createTime: '', questionInfo: null })).toEqual([])
})
