import { expect, it } from 'vitest'
import type { WorkRecord } from './batchItem'
import { regradePage, resultOf } from './workPages'

const smart = 'SmartHomework'
const underWay = /^正在批改中/
const failed = /^批改失败/

it.each([
  ['Zw', { status: 'Corrected' }, '/pages/zw/index?id=7&batchId=3'],
  ['', { status: 'Checked' }, '/pages/zw/index?id=7&batchId=3'],
  [
    'Dictation',
    { status: 'Corrected', quesType: 'Dictation' },
    '/pages/zc/result/indexV1?id=7&batchId=3',
  ],
  ['Zw', { status: 'Uploaded' }, underWay],
  ['Dictation', { status: 'Uploaded', quesType: 'Dictation' }, underWay],
  ['Zw', { status: 'CorrectFailed' }, failed],
  ['Dictation', { status: 'CorrectFailed', quesType: 'Dictation' }, failed],
  [
    smart,
    { status: 'AI_Corrected' },
    '/pages/homework/smart/correctResult/index?answerId=7&batchId=3',
  ],
  [
    smart,
    { status: 'Commented', answerId: '9' },
    '/pages/homework/smart/correctResult/index?answerId=9&batchId=3',
  ],
  [smart, { status: 'Manual_Correcting' }, underWay],
  [smart, { status: 'CorrectFailed' }, failed],
])('a work of a batch "%s", %o, opens %s', (correctType, fields, expected) => {
  const work = { id: '7', batchId: '3', ...fields } as WorkRecord
  const { page, notice } = resultOf(work, { id: '3', correctType })
  expect(page ?? notice).toMatch(expected)
  expect(Boolean(page)).toBe(typeof expected === 'string')
})

it('grades essays anew from the standard that they had', () => {
  const standard = { grade: 'GRADE_7', score: 50, questionId: '' }
  expect(regradePage({ batchId: '3' }, standard)).toBe(
    '/pages/zw/upload/regrade?batchId=3&grade=GRADE_7&score=50',
  )
  expect(regradePage({ answerId: '7' }, { questionId: '5', grade: null })).toBe(
    '/pages/zw/upload/regrade?answerId=7&questionId=5',
  )
})
