/*
 * Lays out lessons of identical words and compares the number of words per line and page with
 * expected strings. The helpers build the lessons, merge settings over the defaults of a new
 * question, and reduce each page to a string such as 'T 7 3'.
 */
import { expect, it } from 'vitest'
import type { Lesson } from '@/api/words/wordQuestions'
import { measurePage } from '@/pages/zc/components/sheet/pageInfo'
import { fillPages } from './fillPages'
import { newPinyinQuestion } from './newPinyinQuestion'

/**
 * The entries are one shared object, which suffices because the layout only reads them.
 */
const characters = (count: number) => Array(count).fill({ char: '春', isShow: false })
const lesson = (words: number, length = 2): Lesson => ({
  textName: '春',
  wordList: Array(words).fill({
    word: '春'.repeat(length),
    pinyin: '',
    charList: characters(length),
    pinyinList: characters(length),
  }),
})

/** For each page, the number of words in each line; a lesson's title is "T". */
function layOut(content: Lesson[], settings: { isShowTextTitle?: boolean; size?: number }) {
  // Settings left out keep their defaults: size 12, with lesson titles.
  const { config } = newPinyinQuestion()
  const question = { content, config: { ...config, ...settings } }
  return fillPages(question, measurePage(360)).map((page) =>
    page.map(({ textName, words }) => (textName === undefined ? words.length : 'T')).join(' '),
  )
}

// At size 12 a line holds 7 words, so 155 words fill 10 + 12 lines with 154 and leave one for a
// third page. The oversized cases also show that no empty line or page is put before what does not
// fit.
it.each<[string, Lesson[], Parameters<typeof layOut>[1], string[]]>([
  [
    'ten lines on the first page, twelve on the next',
    [lesson(155)],
    { isShowTextTitle: false },
    ['7 7 7 7 7 7 7 7 7 7', '7 7 7 7 7 7 7 7 7 7 7 7', '1'],
  ],
  ['a lesson with its title', [lesson(100)], {}, ['T 7 7 7 7 7 7 7 7', '7 7 7 7 7 7 2']],
  [
    'the last line of the third lesson on a second page',
    [lesson(10), lesson(10), lesson(10)],
    {},
    ['T 7 3 T 7 3 T 7', '3'],
  ],
  [
    'lessons that run on without their titles',
    [lesson(3), lesson(5)],
    { isShowTextTitle: false },
    ['7 1'],
  ],
  ['a lesson without words', [lesson(0)], {}, ['T']],
  ['a word wider than the page', [lesson(1), lesson(2, 7)], { size: 30 }, ['T 1 T 1', '1']],
  ['nothing', [], {}, []],
  ['cells taller than a page', [lesson(2, 1)], { size: 300, isShowTextTitle: false }, ['1', '1']],
])('lays out %s', (_, content, settings, pages) => {
  expect(layOut(content, settings)).toEqual(pages)
})
