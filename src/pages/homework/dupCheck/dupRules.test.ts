/*
 * Checks how a text is cut at its repeated passages, how the left-out essays are worded and which
 * pair a group opens. The pieces are written back as one string, with square brackets for `DUP`
 * and round ones for `COMMON`.
 */
import { expect, it } from 'vitest'
import type { DupCheckResult, DupRange } from '@/api/homework/duplicates'
import { leftOutText, markRepeats, pairOfGroup, wholePairs } from './dupRules'

/**
 * Twelve characters. The end of a range is exclusive, so 5 to 12 reaches through the full stop.
 */
const text = '春天来了，小河唱起了歌。'
const dup = (start: number, end: number): DupRange => ({ start, end, type: 'DUP' })
const common = (start: number, end: number): DupRange => ({ start, end, type: 'COMMON' })

// What is already cut is not cut again. When overlapping, 0 to 4 is taken first, which leaves 4 to
// 7 of the range 2 to 7. Backwards, 0 to 2 adds nothing after 7, and neither does the end 8 after
// the start 9. The flower takes two units, so the text after it begins at 2.
it.each<[string, string, DupRange[], string]>([
  ['no ranges', text, [], text],
  ['an empty text', '', [dup(0, 3)], ''],
  ['from the beginning', text, [dup(0, 4)], '[春天来了]，小河唱起了歌。'],
  ['to the end', text, [dup(5, 12)], '春天来了，[小河唱起了歌。]'],
  ['side by side', text, [dup(0, 2), common(2, 4)], '[春天](来了)，小河唱起了歌。'],
  ['with a gap', text, [common(1, 2), dup(5, 7)], '春(天)来了，[小河]唱起了歌。'],
  ['a character of two units', '🌸春天来了', [dup(2, 4)], '🌸[春天]来了'],
  ['beyond the end', text, [dup(10, 99)], '春天来了，小河唱起了[歌。]'],
  ['all beyond the end', text, [dup(50, 60)], text],
  ['before the beginning', text, [dup(-3, 2)], '[春天]来了，小河唱起了歌。'],
  ['overlapping', text, [dup(0, 4), common(2, 7)], '[春天来了](，小河)唱起了歌。'],
  ['backwards', text, [dup(5, 7), dup(0, 2), dup(9, 8)], '春天来了，[小河]唱起了歌。'],
  ['markup', '<b>春天</b>', [dup(0, 3)], '[<b>]春天</b>'],
])('marks repeated passages: %s', (_, fullText, ranges, marked) => {
  const pieces = markRepeats(fullText, ranges)
  const marks = { DUP: ['[', ']'], COMMON: ['(', ')'] }
  const shown = pieces.map(({ text, type }) => (type ? marks[type].join(text) : text))
  expect(shown.join('')).toBe(marked)
  // Whatever the ranges are, no character is lost or doubled.
  expect(pieces.map((piece) => piece.text).join('')).toBe(fullText)
  expect(pieces.every((piece) => piece.text)).toBe(true)
})

// Counts that are absent, null or 0 are not mentioned.
it.each([
  [{}, ''],
  [{ unCorrectedCount: 0, archivedCount: null, invalidCount: 2 }, '未参与：2 篇内容为空或过短'],
  [
    { unCorrectedCount: 3, archivedCount: 1, invalidCount: 2 },
    '未参与：3 篇未批改完成，1 篇已归档，2 篇内容为空或过短',
  ],
])('names the essays that were left out: %o', (counts, shown) => {
  expect(leftOutText(counts as DupCheckResult)).toBe(shown)
})

it('opens the first pair of a group, if one is listed', () => {
  const author = (answerId: string) => ({ answerId, name: answerId })
  const pair = (a: string, b: string) => ({
    a: author(a),
    b: author(b),
    ratioA: 80,
    ratioB: 80,
    similarity: 80,
    level: 'HIGH' as const,
  })
  const incomplete = { ...pair('1', '2'), b: null }
  const pairs = wholePairs({
    checkedCount: 4,
    pairs: [incomplete, pair('1', '4'), pair('3', '2'), pair('1', '2')],
  })
  const group = (...ids: string[]) => ({ members: ids.map(author), maxSimilarity: 80 })
  // The incomplete pair is dropped and 4 is outside the group, so 3 and 2 come first, ahead of 1
  // and 2.
  expect(pairOfGroup(pairs, group('1', '2', '3'))).toEqual(pair('3', '2'))
  // Of this group only 4 is in a pair, and its partner 1 is not a member.
  expect(pairOfGroup(pairs, group('4', '5', '6'))).toBeUndefined()
})
