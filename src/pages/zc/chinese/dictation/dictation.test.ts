import { expect, it } from 'vitest'
import { tidyWords } from '@/utils/text/splitWords'
import { addWords } from './dictation'

it.each([
  { text: '', words: '春天 花朵', becomes: '春天 花朵' },
  { text: '小草', words: '春天', becomes: '小草 春天' },
  { text: '小草 ', words: '春天', becomes: '小草 春天' },
])('"$text" and "$words" become "$becomes"', ({ text, words, becomes }) =>
  expect(addWords(text, words)).toBe(becomes),
)

it.each([
  [' 春天  花朵 \n 小草 ', '春天 花朵 小草'],
  ['长大\n朋友', '长大 朋友'],
  ['燕子、银行，桥　河,岸', '燕子 银行 桥 河 岸'],
  ['，、 \n', ''],
])('%j holds the words %j', (text, words) => expect(tidyWords(text)).toBe(words))
