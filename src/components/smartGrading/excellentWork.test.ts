/*
 * Checks how loosely shaped records become the works that the page shows, with defaults for
 * missing fields.
 */
import { expect, it } from 'vitest'
import { toExcellentWork } from './excellentWork'

// Missing and null can differ: a record without `isExcellent` counts as excellent, one with null
// doesn't. An id of 0 is kept. A readable `correctResult` wins over `score`, a broken one is
// passed over.
it.each([
  [{}, { id: '', answerId: '', studentName: '学生', isExcellent: true, score: '', submitTime: '' }],
  [
    { answerId: 7, studentId: 3 },
    { id: '7', answerId: '7' },
  ],
  [
    { id: 0, answerId: null },
    { id: '0', answerId: '' },
  ],
  [{ isExcellent: 'TRUE' }, { isExcellent: true }],
  [{ isExcellent: 0 }, { isExcellent: false }],
  [{ isExcellent: null }, { isExcellent: false }],
  [{ createTime: '2025-03-07T08:05:09' }, { submitTime: '2025.03.07 08:05' }],
  [{ submitTime: '昨天' }, { submitTime: '昨天' }],
  [{ score: 0 }, { score: '0' }],
  [{ score: 5, correctResult: '{"score":"A","scoreMode":"AB_SCORE"}' }, { score: 'A' }],
  [{ score: 5, correctResult: 'broken' }, { score: '5' }],
  [{ answer: '我的答案' }, { content: '我的答案', pictures: [] }],
  [{ answer: '"文字"' }, { content: '文字' }],
  [{ answer: '文字', answerContent: '先' }, { content: '先' }],
  [
    { answer: JSON.stringify({ userImgAnswerList: ['a', { imgUrl: 'b' }, {}, null, ''] }) },
    { pictures: ['a', 'b'], content: '' },
  ],
  [
    { answer: { answerContent: '文字', userImgAnswerList: 'a' } },
    { content: '文字', pictures: [] },
  ],
])('reads the excellent work %j', (record, work) => {
  // Compares only the fields that a case names, so each row can show one rule.
  expect(toExcellentWork(record)).toMatchObject(work)
})
