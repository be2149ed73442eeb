import { expect, it } from 'vitest'
import { tidyWords } from '@/utils/text/splitWords'
import { addWords, formOf, mergeDictations, tabOf } from './dictation'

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
  ['三人行，必有我师 海浪，沙滩', '三人行，必有我师 海浪 沙滩'],
])('%j holds the words %j', (text, words) =>
  expect(tidyWords(text, ['三人行，必有我师'])).toBe(words),
)

it.each([
  ['词语听写', undefined],
  ['第一单元', '第一单元'],
  ['', ''],
])('keeps the name %j on both tabs: %j', (name, kept) =>
  expect(formOf({ type: 'Dictation', name, text: '' }).name).toBe(kept),
)

it.each([
  ['', '', 0],
  ['春天', '静夜思', 0],
  ['', '静夜思', 1],
])('opens words %j and passage %j on tab %i', (Dictation, TextWriting, tab) =>
  expect(tabOf({ texts: { Dictation, TextWriting } }, 'Dictation')).toBe(tab),
)

it.each([
  ['only hers, as she has typed it', '春天 夏天', '春天，秋天\n', '春天 夏天', '春天，秋天\n'],
  ['one word of each', '春天 夏天', '春天 夏天 秋天', '冬天 春天 夏天', '冬天 春天 夏天 秋天'],
  ['one of each deleted', '春天 夏天 秋天', '春天 夏天', '夏天 秋天', '夏天'],
])('keeps what a colleague has changed in the words: %s', (_, opened, edited, current, merged) => {
  const [before, hers, now] = [opened, edited, current].map((text) =>
    formOf({ type: 'Dictation', name: '四季', text }),
  )
  expect(mergeDictations(before, hers, now).texts.Dictation).toBe(merged)
})
