/*
 * Checks passage finding on short texts, by cutting the found ranges out of the text, so that a
 * wrong offset shows up as a wrong piece.
 */
import { expect, it } from 'vitest'
import { commonRuns, findRepeats, passagesOf, runsOf } from './repeats'

/**
 * The common texts pass through commonRuns, which needs at least three of them, hence the three
 * openings below.
 */
const cut = (text: string, other: string, common: string[] = []) => {
  const passages = passagesOf(text)
  const found = findRepeats(passages, runsOf(passagesOf(other)), commonRuns(common.map(passagesOf)))
  return found.ranges.map(({ start, end, type }) => [type, text.slice(start, end)])
}

const opening = '请以“我的家乡”为题写一篇作文'
const copy = '小河从村口慢慢流过，水清得能看见石头'

// Each emoji takes two places in a string, so the copy begins at 4. In the last case the full stop
// stays DUP, because shared runs reach across it while the common ones end before it.
it.each([
  ['nothing', copy, '今天的天气很好，我们一起去公园玩吧', [], []],
  ['other punctuation', copy, copy.replace('，', '。'), [], [['DUP', copy]]],
  ['a passage after an emoji', `😀😀${copy}`, copy, [], [['DUP', copy]]],
  [
    'what the whole class has',
    `${opening}。${copy}`,
    `${opening}！${copy}`,
    [opening, opening, opening],
    [
      ['COMMON', opening],
      ['DUP', `。${copy}`],
    ],
  ],
])('finds what two texts share: %s', (_, text, other, common, pieces) => {
  expect(cut(text, other, common)).toEqual(pieces)
})
