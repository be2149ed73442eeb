import { expect, it } from 'vitest'
import { splitWords } from '@/utils/text/splitWords'
import { addWords } from './dictation'

it.each([
  { text: '', words: '春天 花朵', becomes: '春天 花朵' },
  { text: '小草', words: '春天', becomes: '小草 春天' },
  { text: '小草 ', words: '春天', becomes: '小草 春天' },
])('"$text" and "$words" become "$becomes"', ({ text, words, becomes }) =>
  expect(addWords(text, words)).toBe(becomes),
)

it('has no empty words, however the text was typed', () =>
  expect(splitWords(' 春天  花朵 \n 小草 ')).toEqual(['春天', '花朵', '小草']))
