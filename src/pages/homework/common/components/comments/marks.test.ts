/*
 * Checks how a stored score becomes a mark that can be changed, and how typed text becomes the
 * score that is sent.
 */
import { expect, it } from 'vitest'
import { newComment, toRecordComment } from './commentForm'
import { markOf, numberIn } from './marks'

// A given mode wins, in any case of letters; without one, the score itself decides, so 良 means
// QUALITY_SCORE and 90 means NUMERIC_SCORE.
it.each([
  ['', '', 'AB_SCORE', '已阅'],
  ['已阅', 'QUALITY_SCORE', 'QUALITY_SCORE', '已阅'],
  ['良', '', 'QUALITY_SCORE', '良好'],
  ['差', 'quality_score', 'QUALITY_SCORE', '不及格'],
  ['a', '', 'AB_SCORE', 'A'],
  ['很好', '', 'AB_SCORE', '很好'],
  ['90', '', 'NUMERIC_SCORE', '90'],
  ['95', '', 'NUMERIC_SCORE', '95', true],
  ['优秀', 'NUMERIC_SCORE', 'NUMERIC_SCORE', '优秀', true],
])('a score of "%s" (%s) is changed as %s "%s"', (score, scoreMode, mode, shown, isTyped = false) =>
  expect(markOf({ score, scoreMode })).toEqual({ scoreMode: mode, score: shown, isTyped }),
)

it.each([
  ['85.5', '85.5', '85.5'],
  ['1.2.3', '1.2', '1.2'],
  ['85.', '85.', '85'],
  ['.', '', ''],
  ['9 0分', '90', '90'],
])('typing "%s" gives the score "%s", sent as "%s"', (typed, shown, sent) => {
  // A dot at the end must survive here, or 85.5 couldn't be typed; toRecordComment removes it on
  // sending.
  const score = numberIn(typed)
  expect(score).toBe(shown)
  const mark = { scoreMode: 'NUMERIC_SCORE' as const, score, isTyped: true }
  expect(toRecordComment({ ...newComment(), mark }).score).toBe(sent)
})
