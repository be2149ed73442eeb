/*
 * Checks which sections of a correction result count as having content, and when its score is
 * shown. Results are written as plain objects and cast, so a row names just the fields that matter
 * to it. `sectionsOf` joins the names of the sections that are on into one string, so a row states
 * what is shown and, by omission, what is hidden.
 */
import { expect, it } from 'vitest'
import type { CorrectResult } from '@/api/essays/essayResult'
import type { CorrectConfig } from '@/api/preferences/correctConfig'
import type { GradedEssay } from '@/api/essays/essays'
import { hasScoreAtDetails, isScored, resultSections } from './resultSections'

/**
 * The names keep the key order of the object that `resultSections` returns, so the expected
 * strings must follow it too.
 */
function sectionsOf(result: object, correctConfig?: CorrectConfig) {
  const answer = { require: { correctConfig } }
  const sections = resultSections({ answer, correctResult: result } as GradedEssay)
  return Object.entries(sections)
    .filter(([, isShown]) => isShown)
    .map(([name]) => name)
    .join(' ')
}

const overallComment = '写得好'
const styles = [{ styleName: '亲切', comment: overallComment }]
const polishDiffList = [{ type: 'EQUAL', source: '春', target: '春' }]

it.each([
  [{}, ''],
  [{ detectList: [], practice: [], writingIdeaImg: '', comment: '', require: {} }, ''],
  [
    { detectList: [{}], practice: [{}], writingIdeaImg: 'a.png', comment: '细' },
    'checks detailedComment practice outline',
  ],
  [{ overallComment }, 'overallComment'],
  [{ overallComment, multiComment: { selected: 0, itemList: styles } }, 'overallComment'],
  [{ overallComment, multiComment: { selected: 0, itemList: [] } }, ''],
  [{ require: { sampleEssay: '', word: '春风' } }, 'guide'],
])('shows of %j: %s', (result, sections) => {
  expect(sectionsOf(result)).toBe(sections)
})

// Without options `polish` is undefined, so `!polish` holds and the comparison is shown, just as
// for `{}`.
it.each([
  [{ polish: true, compare: true }, 'comparison'],
  [{ polish: true, compare: false }, ''],
  [{ polish: false, compare: true }, 'comparison'],
  [{}, 'comparison'],
  [undefined, 'comparison'],
])('with the options %j a comparison is shown: %s', (options, sections) => {
  expect(sectionsOf({ polishDiffList }, options)).toBe(sections)
})

// 25 out of 30 is shown beside the details but 25 out of 0 is not, as both numbers must be
// non-zero there. `isScored` only rules out null and undefined.
it.each([
  [{ userScore: 0, score: 30 }, true, false],
  [{ userScore: 25, score: 30 }, true, true],
  [{ userScore: 25, score: 30, overallComment }, true, false],
  [{ userScore: 25, score: 0 }, true, false],
  [{ userScore: null, score: 30 }, false, false],
  [{}, false, false],
])('%j has a score: %s; beside the detailed comment: %s', (result, scored, atDetails) => {
  expect(isScored(result as CorrectResult)).toBe(scored)
  expect(hasScoreAtDetails(result as CorrectResult)).toBe(atDetails)
})
