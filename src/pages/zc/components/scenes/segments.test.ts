/*
 * Checks where both functions cut a text, with the segments written as one line.
 */
import { expect, it } from 'vitest'
import { highlightSceneWords, splitSceneMarks, type Segment } from './segments'

/** Words stand between angle brackets. */
const shown = (segments: Segment[]) =>
  segments.map(({ text, isWord }) => (isWord ? `<${text}>` : text)).join('|')

// 春 stands before 春天 in the list and wins, which leaves 天 plain.
it.each([
  ['小明在公园里看到美丽的花', ['公园', '美丽'], '小明在|<(公园)>|里看到|<(美丽)>|的花'],
  ['春天来了', ['春', '春天'], '<(春)>|天来了'],
  ['答案是(A).吗', ['(A).', ' ', ''], '答案是|<((A).)>|吗'],
  ['没有词', [], '没有词'],
])('%s with the words %j', (text, words, expected) =>
  expect(shown(highlightSceneWords(text, words))).toBe(expected),
)

// The mark `AB` differs from the `ab` at 2 to 4, so it is plain, yet still a segment of its own.
it.each([
  [[{ start: 2, end: 4, text: 'ab' }], 'xy|<ab>|z'],
  [[{ start: 2, end: 4, text: 'AB' }], 'xy|AB|z'],
  [[{ start: 0, end: 5, text: 'xyabz' }], '<xyabz>'],
  [[], 'xyabz'],
])('xyabz with the marks %j', (marks, expected) =>
  expect(shown(splitSceneMarks('xyabz', marks))).toBe(expected),
)
