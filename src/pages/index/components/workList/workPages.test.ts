/*
 * Checks where a tap on a work leads, to a result page or a notice, and how the upload address is
 * built for homework that turns out to be an essay. Both functions return plain values, so no page
 * is opened.
 */
import { expect, it } from 'vitest'
import type { WorkRecord } from './batchItem'
import type { SmartAnswerRecord } from '@/api/smartGrading/smartWorks'
import { essayUploadOf, resultOf } from './workPages'

const smart = 'SmartHomework'
const underWay = /^正在批改中/
const failed = /^批改失败/

// A string is the expected page and a pattern the expected notice. An empty correctType leads to
// the essay page, and a smart work's answerId of 9 replaces its id of 7 in the address.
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
  // Page and notice share one check above, so this one makes sure that the text came from the
  // right field.
  expect(Boolean(page)).toBe(typeof expected === 'string')
})

// The first subject with a language wins, whatever follows it: maths and undefined are passed over
// until 'English'. Chinese is the fallback.
it.each([
  [['English', '语文'], 'English'],
  [[undefined, '英语'], 'English'],
  [['数学', undefined, 'English'], 'English'],
  [['数学'], 'Chinese'],
])('an essay among works of %o is graded as %s', (subjects, language) => {
  expect(essayUploadOf({} as SmartAnswerRecord, subjects)).toContain(`zwType=${language}&`)
})

// The & in the name would end the parameter if it weren't encoded, and the pupil would lose the
// last character.
it('an essay among works keeps the name of its pupil', () => {
  const { searchParams } = new URL(
    essayUploadOf({ name: '王小明&' } as SmartAnswerRecord, []),
    'http://app',
  )
  expect(searchParams.get('regradeName')).toBe('王小明&')
})
