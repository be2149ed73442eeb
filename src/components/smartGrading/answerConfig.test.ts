/*
 * Checks the way of a reference answer through the config that the teacher edits: read from a
 * saved answer or a homework, then written into a request. Much of it concerns when pupils see the
 * answer, which is stored as a number, edited as a mode and, on a homework, sometimes replaced by
 * a date.
 */
import { describe, expect, it } from 'vitest'
import type { ReferenceAnswer } from '@/api/smartGrading/referenceAnswers'
import {
  answerConfigFromHomework,
  answerConfigFromReferenceAnswer,
  gradingModeOf,
  normalizeAnswerConfig,
  plainAnswerConfig,
  referenceAnswerFields,
  viewAnswerModeNumber,
  viewAnswerModeOf,
} from './answerConfig'

const merged: ReferenceAnswer = {
  id: '7',
  type: 0,
  settings: { answerDisplayTime: 1, showScoreAndScoreRate: true },
  contentJson: { source: { mergeFiles: [{ imgUrl: 'a' }], attachFiles: [] } },
}

// 0 and 1 both mean never, and 0 is written back as 1. A missing number counts as 2.
it.each([
  [0, 'alwaysNo', 1],
  [1, 'alwaysNo', 1],
  [2, 'pulished', 2],
  [3, 'pulished', 2],
  [undefined, 'pulished', 2],
  [null, 'pulished', 2],
])('reads when pupils see the answer: %s is %s, written as %s', (stored, mode, written) => {
  expect(viewAnswerModeOf(stored)).toBe(mode)
  expect(viewAnswerModeNumber(viewAnswerModeOf(stored))).toBe(written)
})

it('takes over the settings of a chosen reference answer', () => {
  const config = answerConfigFromReferenceAnswer(merged)
  expect(config).toMatchObject({
    answerMode: 'merged',
    viewAnswerMode: 'alwaysNo',
    scoreVisibleMode: 'score',
    homeworkAnswer: ['a'],
    questionId: '7',
  })
  // The answer itself is kept, not a copy, and is copied only when the request is made.
  expect(config.questionVO).toBe(merged)
  expect(answerConfigFromReferenceAnswer({ type: 1 })).toMatchObject({
    answerMode: 'separate',
    viewAnswerMode: 'pulished',
    scoreVisibleMode: 'onlyResult',
    questionId: '',
  })
})

// A date isn't a number and an empty text gives 0, so both end at 2. Without either setting, the 1
// of the reference answer applies.
it.each([
  [{ viewAnswerTime: 1 }, 1],
  [{ answerDisplayTime: '2025-03-07 22:00:00' }, 2],
  [{ answerDisplayTime: '' }, 2],
  [{}, 1],
  [null, 1],
])('a homework with the settings %j shows the answer at %s', (settings, time) => {
  expect(answerConfigFromHomework(merged, settings).viewAnswerTime).toBe(time)
})

// The 0 is first read as a mode and written as 1. Taken as it is, it would fall to the default of
// 2 and show the answer.
it('keeps an answer hidden that is stored with 0, which also means never', () => {
  const hidden = { ...merged, settings: { answerDisplayTime: 0 } }
  expect(answerConfigFromHomework(hidden, null).viewAnswerTime).toBe(1)
})

it('opens a homework without a reference answer as one that is graded directly', () => {
  const config = answerConfigFromHomework(null, null)
  expect(gradingModeOf(config)).toBe('common')
  expect(config).toMatchObject({ ...plainAnswerConfig(), viewAnswerTime: 2 })
})

describe('the reference answer in a request', () => {
  const homework = { name: '练习', subject: '数学' }
  const pictures = { homeworkAnswer: ['a'], attachment: ['b', 'c'] }
  const fields = (config: object, mode: 'common' | 'sample') =>
    referenceAnswerFields(normalizeAnswerConfig(config), mode, homework)

  // A config with only an id sends just that id. In direct grading a leftover id is ignored, and
  // without pictures nothing is sent. Content stored as text must be sent as an object.
  it('is the chosen one, unless the teacher went back to direct grading', () => {
    const chosen = answerConfigFromReferenceAnswer(merged)
    expect(fields(chosen, 'sample')).toEqual({ questionId: '7', questionDTO: merged })
    const asText = { ...merged, contentJson: JSON.stringify(merged.contentJson) }
    expect(fields(answerConfigFromReferenceAnswer(asText), 'sample').questionDTO).toEqual(merged)
    expect(fields({ questionId: '8' }, 'sample')).toEqual({ questionId: '8' })
    expect(fields({ questionId: '8' }, 'common')).toEqual({})
    expect(fields(plainAnswerConfig(), 'common')).toEqual({})
  })

  // `submitted` is written as 2, like `pulished`, and `viewAnswerTime` is 2 because the config
  // names none.
  it('is made of the pictures when none was saved', () => {
    const { questionId, questionDTO } = fields(
      { ...pictures, viewAnswerMode: 'submitted' },
      'common',
    )
    expect(questionId).toBeUndefined()
    expect(questionDTO).toMatchObject({
      ...homework,
      type: 0,
      settings: { showScoreAndScoreRate: false, viewAnswerTime: 2, answerDisplayTime: 2 },
      contentJson: {
        source: {
          mergeFiles: [{ imgUrl: 'a', resizeUrl: '' }],
          attachFiles: [{ name: '作业附件1.jpg' }, { name: '作业附件2.jpg' }],
        },
      },
    })
  })
})
