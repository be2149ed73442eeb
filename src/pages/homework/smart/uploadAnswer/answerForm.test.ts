/*
 * Checks the form of a reference answer on its way to the service and back to the page that asked
 * for it. `problemOf` names what stops a form from being saved, `formOf` reads a stored answer,
 * `recordOf` makes the record to send and `savedAnswer` what is reported afterwards.
 */
import { describe, expect, it } from 'vitest'
import type { ReferenceAnswer } from '@/api/smartGrading/referenceAnswers'
import { formOf, newAnswer, problemOf, recordOf, savedAnswer } from './answerForm'

const now = '2025-03-07 22:00:00'
/**
 * One page more than the limit of six.
 */
const seven = Array.from({ length: 7 }, (_, index) => `page${index}`)

// Missing homework is named before a missing answer. In merged mode only `homeworkAnswer` counts
// as pages, so a picture in `answer` doesn't help, and attachments have a limit of their own.
it.each([
  [{}, '没有上传作业'],
  [{ answer: ['a'] }, '没有上传作业'],
  [{ homework: ['a'] }, '没有上传答案'],
  [{ homework: ['a'], answer: ['b'] }, undefined],
  [{ homework: ['a'], answer: seven }, '答案最多上传6张图片'],
  [{ answerMode: 'merged' as const, answer: ['a'] }, '没有上传作业+答案'],
  [{ answerMode: 'merged' as const, homeworkAnswer: seven }, '作业+答案最多上传6张图片'],
  [
    { answerMode: 'merged' as const, homeworkAnswer: ['a'], attachment: seven },
    '作业附件最多上传6张图片',
  ],
])('of %j says: %s', (changes, problem) => {
  expect(problemOf({ ...newAnswer('03-07'), ...changes })).toBe(problem)
})

describe('an edited answer', () => {
  // The second attachment's address ends in a lone "%", which can't be decoded; its name therefore
  // falls back to a numbered one, "作业附件2.jpg".
  const stored: ReferenceAnswer = {
    id: '7',
    userId: '3',
    name: '练习',
    subject: '数学',
    score: 5,
    settings: { answerDisplayTime: 0, showScoreAndScoreRate: true },
    contentJson: JSON.stringify({
      source: {
        mergeFiles: [{ resizeUrl: 'a' }],
        attachFiles: [{ url: 'https://x/%E5%8E%9F%E5%8D%B7.png?v=1' }, { url: 'https://x/%' }],
      },
    }),
    analysisStatus: 'Fail',
    createTime: '2025-01-01 08:00:00',
  }

  it('keeps its name, its settings and the pages that this page does not show', () => {
    // An emptied title falls back to the stored name "练习".
    const answer = recordOf({ ...formOf(stored), title: '' }, stored, now)
    expect(answer).toMatchObject({
      id: '7',
      userId: '3',
      type: 0,
      name: '练习',
      score: 5,
      settings: { publishAfterAICorrect: true, answerDisplayTime: 1, showScoreAndScoreRate: true },
      createTime: stored.createTime,
      updateTime: now,
      analysisStatus: 'Fail',
      contentJson: {
        source: {
          mergeFiles: [{ imgUrl: 'a', resizeUrl: '' }],
          attachFiles: [{ name: '原卷.png' }, { name: '作业附件2.jpg' }],
        },
        preprocess: null,
      },
    })
    // The service keeps the subject that it has.
    expect(answer).not.toHaveProperty('subject')
    expect(answer).not.toHaveProperty('remark')
  })

  it('is reported as it was loaded, with the pictures and the title of now', () => {
    // `questionVO` stays the very record that was loaded, while name and pictures come from the
    // form.
    const saved = savedAnswer({ ...formOf(stored), title: '新', homeworkAnswer: ['b'] }, stored)
    expect(saved).toMatchObject({ name: '新', homeworkAnswer: ['b'], viewAnswerMode: 'alwaysNo' })
    expect([saved.questionId, saved.questionVO]).toEqual(['7', stored])
  })
})

it('sends a new answer with the pages of its form', () => {
  // Separate pages go out as type 1 with two file lists, where the merged answer above has type 0
  // and `mergeFiles`. With no stored answer the id is empty and the creation time is `now`.
  const form = { ...newAnswer('03-07'), homework: ['a'], answer: ['b'] }
  expect(recordOf(form, undefined, now)).toMatchObject({
    id: '',
    type: 1,
    name: '03-07参考答案',
    settings: { publishAfterAICorrect: true, answerDisplayTime: 2 },
    contentJson: { source: { homeworkFiles: [{ imgUrl: 'a' }], answerFiles: [{ imgUrl: 'b' }] } },
    createTime: now,
  })
})
