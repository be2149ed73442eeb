/*
 * Checks that the regrade address carries only values that are set: an empty questionId, a null
 * grade and an absent score drop out.
 */
import { expect, it } from 'vitest'
import { regradePage } from './regradePage'

it('passes the current standard to the regrade page', () => {
  const standard = { grade: 'GRADE_7', score: 50, questionId: '' }
  expect(regradePage({ batchId: '3' }, standard)).toBe(
    '/pages/zw/upload/regrade?batchId=3&grade=GRADE_7&score=50',
  )
  expect(regradePage({ answerId: '7' }, { questionId: '5', grade: null })).toBe(
    '/pages/zw/upload/regrade?answerId=7&questionId=5',
  )
})
