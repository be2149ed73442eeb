/*
 * Checks how marks are drawn as boxes and what a tap does to them. Both tables work on positions
 * in UTF-16 units, and the helpers shorten boxes and marks to strings and pairs, so that a whole
 * sheet fits in one row.
 */
import { expect, it } from 'vitest'
import type { BlankMark } from '@/api/words/wordQuestions'
import { boxesOf, tapCharacter } from './blanks'

/**
 * The first run of Han characters is 0 to 4, the comma is 5, and the second run is 6 to 10.
 */
const text = '床前明月光，疑是地上霜。'

/**
 * Covers one unit unless an end is given. Its text comes from the line above even when another
 * text is drawn, which does no harm, as `boxesOf` goes by the positions.
 */
const mark = (start: number, end = start + 1, pinyin?: string): BlankMark => ({
  start,
  end,
  text: text.slice(start, end),
  ...(pinyin && { pinyin }),
})

/**
 * A blank becomes '_' with its syllable. The second box of a rare character is empty, so two bars
 * meet: '𠮷||_'.
 */
const draw = (...[drawn, marks, prefix]: Parameters<typeof boxesOf>) =>
  boxesOf(drawn, marks, prefix)
    .map((box) => (box.isBlank ? `_${box.pinyin ?? ''}` : box.text))
    .join('|')

// In the second row the lone comma among the syllables is dropped for having no letter, so qù, ān
// and jìng fall on the three Han characters. The prefix '10. ' takes four boxes, which moves the
// mark at 0 to box 4.
it.each([
  ['one character', '一二三', [mark(1)], '', '一|_|三'],
  [
    'a mark over several characters hides all but their punctuation',
    '去，安静。',
    [mark(0, 4, 'qù ， ān jìng')],
    '',
    '_qù|，|_ān|_jìng|。',
  ],
  ['a prefix moves the blanks', '一二', [mark(0)], '10. ', '1|0|.| |_|二'],
  ['a rare character takes two boxes', '𠮷利', [mark(2)], '', '𠮷||_'],
  ['a rare character is hidden as a whole', '𠮷利', [mark(0, 3, 'jí lì')], '', '_jí||_lì'],
  ['a mark outside the text is not drawn', '一二', [mark(2), mark(-1)], '', '一|二'],
])('%s', (_, drawn, marks, prefix, expected) => {
  expect(draw(drawn, marks, prefix)).toBe(expected)
})

const starts = (marks: BlankMark[]) => marks.map(({ start, end }) => [start, end])

// The columns are the marks, the tapped position, whether the whole run is meant, the ranges left
// and the positions to hide. Tapping 3 for the whole run under a mark from 2 to 8 shows 2, 3 and
// 4; the comma at 5 was never a blank, so 6 and 7 remain.
it.each([
  ['one character is hidden', [], 3, false, [], [3]],
  ['and shown again', [mark(3), mark(4)], 3, false, [[4, 5]], []],
  ['a punctuation mark does nothing', [mark(3)], 5, true, [[3, 4]], []],
  ['a whole run is hidden', [], 3, true, [], [0, 1, 2, 3, 4]],
  [
    'with what was not hidden yet',
    [mark(0), mark(2, 4)],
    1,
    true,
    [
      [0, 1],
      [2, 4],
    ],
    [1, 4],
  ],
  ['and shown again up to the punctuation', [mark(0), mark(2), mark(6)], 2, true, [[6, 7]], []],
  [
    'part of a longer mark is shown',
    [mark(2, 7)],
    3,
    false,
    [
      [2, 3],
      [4, 5],
      [6, 7],
    ],
    [],
  ],
  [
    'a run within a longer mark is shown',
    [mark(2, 8)],
    3,
    true,
    [
      [6, 7],
      [7, 8],
    ],
    [],
  ],
])('tap: %s', (_, marks, position, isWholeRun, left, hidden) => {
  const result = tapCharacter(text, marks, position, isWholeRun)
  expect([starts(result.marks), result.hidden]).toEqual([left, hidden])
})

it('keeps the syllables when a longer mark is split', () => {
  // Each part has to take its own syllable along: yuè goes with the character shown, and guāng
  // must not move up into its place.
  const { marks } = tapCharacter(text, [mark(2, 5, 'míng yuè guāng')], 3, false)
  expect(marks).toEqual([mark(2, 3, 'míng'), mark(4, 5, 'guāng')])
})
