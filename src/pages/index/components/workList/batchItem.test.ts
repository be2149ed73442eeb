/*
 * Checks how scores, regrades, progress and failure counts change or read a batch, on plain
 * objects without a service or a mounted component. The functions edit the batch in place, so a
 * test builds one, calls the function and then looks at the same object.
 */
import { expect, it } from 'vitest'
import {
  applyScore,
  failedNumOf,
  isComplete,
  markRegraded,
  percentOf,
  type BatchItem,
} from './batchItem'

/**
 * The progress starts complete, with both counts equal to the number of works, so a later drop in
 * correctedNum comes from the call under test.
 */
const batch = (correctType: string, works: object[]) =>
  ({
    batchInfo: { id: '3', correctType, correctedNum: works.length, totalNum: works.length },
    works,
  }) as BatchItem

it('writes a changed score into the essay that it belongs to, not the one that was opened', () => {
  const essays = batch('Zw', [
    { id: '1', answer: { userScore: 40 } },
    { id: '2', answer: { userScore: 41 } },
  ])
  applyScore(essays, '2', 45)
  // No work has this id, so the call must leave both essays as they are.
  applyScore(essays, '9', 50)
  expect(essays.works).toMatchObject([{ answer: { userScore: 40 } }, { answer: { userScore: 45 } }])
})

// A score is replaced where one is shown. 0 counts as shown and becomes 90, while an empty score
// and NO_SCORE make smartScore return undefined, so '' and 5 stay.
it.each([
  ['a score', { status: 'Corrected' }, 80, 90],
  ['a score of 0', { status: 'Corrected' }, 0, 90],
  ['no score', { status: 'Corrected' }, '', ''],
  ['right and wrong only', { status: 'Corrected', answer: { scoreSetting: 'NO_SCORE' } }, 5, 5],
])('changes a homework that shows %s', (_, fields, score, expected) => {
  // The two ids differ on purpose: result pages name a work by its answerId, which is preferred to
  // the id.
  const work = { id: '1', answerId: '11', correctResult: { scoring_summary: { score } }, ...fields }
  const pages = batch('SmartHomework', [work])
  applyScore(pages, '11', 90)
  expect(pages.works).toMatchObject([{ correctResult: { scoring_summary: { score: expected } } }])
})

it('is in progress again as soon as some of its works are regraded', () => {
  const words = batch('Dictation', [
    { id: 1, status: 'Corrected' },
    { id: 2, status: 'CorrectFailed' },
    { id: 3, status: 'Checked' },
  ])
  // The ids are strings while the works have numbers, so both sides are compared as strings. The
  // repeated '3' counts once: 3 - 2 = 1 work remains corrected.
  markRegraded(words, ['2', '3', '3'])
  expect(words.works?.map(({ status }) => status)).toEqual(['Corrected', 'Uploaded', 'Uploaded'])
  expect(words.batchInfo).toMatchObject({ correctedNum: 1, totalNum: 3 })
})

// 1 of 3 rounds to 33. Without counts the batch must not pass as complete, although two undefined
// counts would be equal; hence the null check in isComplete.
it.each([
  [{ correctedNum: 1, totalNum: 3 }, 33, false],
  [{ correctedNum: 3, totalNum: 3 }, 100, true],
  [{ correctedNum: null, totalNum: 3 }, 0, false],
  [{}, 0, false],
])('a batch with the progress %j is graded to %i%%', (progress, percent, isDone) => {
  const info = progress as BatchItem['batchInfo']
  expect([percentOf(info), isComplete(info)]).toEqual([percent, isDone])
})

// A count of 0 is given once no work is running. With 'Uploaded' among the works, 0 failures so
// far could still grow, so the result is undefined.
it.each([
  [undefined, undefined],
  [['Corrected', 'Checked'], 0],
  [['Corrected', 'CorrectFailed'], 1],
  // Closed before these were graded.
  [['Corrected', 'Uploaded'], undefined],
])('of works that are %j, %s have failed', (statuses, failedNum) => {
  const works = statuses?.map((status) => ({ status }))
  expect(failedNumOf({ batchInfo: {}, works } as BatchItem)).toBe(failedNum)
})
