/*
 * Drives the three calls of the score analysis against stubbed replies. Each row pairs a service
 * envelope with the value or message that the call must end in, covering bare and wrapped data,
 * data sent along with a failure code, and replies without usable data.
 */
import { expect, it } from 'vitest'
import { failureMessage } from '@/api/failure'
import { stubService } from '@/testSupport'
import {
  getAnalysisSubjects,
  getSubjectAnalysis,
  saveAnalysisRule,
  type AnalysisRule,
} from './analysis'

/**
 * Folds success and failure into one comparable value. saveAnalysisRule resolves to nothing, hence
 * 'done'.
 */
const outcomeOf = (call: Promise<unknown>) =>
  call.then(
    (reply) => reply ?? 'done',
    (error: unknown) => failureMessage(error, 'failed'),
  )

/**
 * Number('0') and a missing sort both count as 0, so 1 and 2 tie and keep their order ahead of 3;
 * 4 drops out for its empty name.
 */
const subjects = [
  { id: 3, subject: '英语', sort: 2 },
  { id: 1, subject: '语文', sort: '0' },
  { id: 4, subject: '' },
  { id: 2, subject: '数学' },
]

it.each([
  [{ code: 200, data: subjects }, [1, 2, 3]],
  [{ code: 200, data: { data: subjects } }, [1, 2, 3]],
  [{ code: 500, data: subjects }, [1, 2, 3]],
  [{ code: 500, msg: '成绩单不存在' }, '成绩单不存在'],
  // No list is no empty list.
  [{ code: 200, data: null }, 'failed'],
])('reads the subjects of %j', async (reply, expected) => {
  stubService(() => reply)
  const ids = getAnalysisSubjects('7').then((list) => list.map(({ id }) => id))
  expect(await outcomeOf(ids)).toEqual(expected)
})

/**
 * One known key is enough for isAnalysis, even with an empty list.
 */
const analysis = { rankList: [] }
it.each([
  [{ code: 200, data: analysis }, analysis],
  [{ code: 200, data: { data: analysis } }, analysis],
  [{ code: 500, data: analysis }, analysis],
  [{ code: 500, data: {} }, 'failed'],
  [{ code: 200 }, 'failed'],
])('reads the analysis of %j', async (reply, expected) => {
  stubService(() => reply)
  expect(await outcomeOf(getSubjectAnalysis('7', 1))).toEqual(expected)
})

it.each([
  [{ code: 200, data: true }, 'done'],
  [{ code: 500, data: true }, 'done'],
  [{ code: 200, data: false }, 'failed'],
  [{ code: 200 }, 'failed'],
  [{ code: 500, msg: '无权修改' }, '无权修改'],
])('takes the reply %j to new standards for an outcome', async (reply, expected) => {
  stubService(() => reply)
  expect(await outcomeOf(saveAnalysisRule('7', 1, {} as AnalysisRule))).toBe(expected)
})
