/*
 * Checks the text rules of the dictation form: how words are joined and stored, which names are
 * kept and which tab opens.
 */
import { expect, it } from 'vitest'
import { linesToBlanks, splitWords } from '@/utils/text/splitWords'
import { addWords, formOf, tabOf } from './dictation'

it.each([
  { text: '', words: '春天 花朵', becomes: '春天 花朵' },
  { text: '小草', words: '春天', becomes: '小草 春天' },
  { text: '小草 ', words: '春天', becomes: '小草 春天' },
  { text: '小草\n', words: '春天', becomes: '小草\n春天' },
])('"$text" and "$words" become "$becomes"', ({ text, words, becomes }) =>
  expect(addWords(text, words)).toBe(becomes),
)

it.each([
  ['春天  花朵\n小草\n', '春天  花朵 小草 ', ['春天', '花朵', '小草']],
  [
    '三人行，必有我师 燕子、银行',
    '三人行，必有我师 燕子、银行',
    ['三人行，必有我师', '燕子、银行'],
  ],
  [' \n', '  ', []],
])('%j is saved as %j, and read out as %j', (text, saved, words) => {
  expect(linesToBlanks(text)).toBe(saved)
  // The typed and the stored text must split alike, or a reloaded dictation would read out other
  // words. Chinese punctuation doesn't split.
  expect([splitWords(text), splitWords(saved)]).toEqual([words, words])
})

// The first name is a tab's own, so formOf drops it. An empty name matches neither tab and is
// kept.
it.each([
  ['词语听写', undefined],
  ['第一单元', '第一单元'],
  ['', ''],
])('keeps the name %j on both tabs: %j', (name, kept) =>
  expect(formOf({ type: 'Dictation', name, text: '' }).name).toBe(kept),
)

// The words win when both tabs are filled.
it.each([
  ['', '', 0],
  ['春天', '静夜思', 0],
  ['', '静夜思', 1],
])('opens words %j and passage %j on tab %i', (Dictation, TextWriting, tab) =>
  expect(tabOf({ texts: { Dictation, TextWriting } }, 'Dictation')).toBe(tab),
)
