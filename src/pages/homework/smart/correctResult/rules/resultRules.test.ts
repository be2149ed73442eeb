/*
 * Tables of examples for the pure rules behind a pupil's result: feedback, verdicts, points,
 * question rows and swipes. Each pairs what may be sent or done with what is to come out, with odd
 * input beside the usual.
 */
import { expect, it } from 'vitest'
import { verdictLook } from '@/pages/homework/smart/verdicts'
import { readFeedback } from './feedback'
import { scorePair, toQuestionRow } from './questionRows'
import { swipeStep } from './swipe'

const nothing = { content: '', weaknesses: [], suggestion: '' }

// Plain text fails to parse and becomes the content, whereas '"好"' parses to a string, which is no
// record, and gives empty feedback.
it.each([
  [' 写得不错 ', { ...nothing, content: '写得不错' }],
  [
    '{"content":"好","weaknesses":[{"title":" 审题 "},{"title":" "}],"suggestion":null}',
    { ...nothing, content: '好', weaknesses: [{ title: '审题', description: '' }] },
  ],
  [{ suggestion: '多读' }, { ...nothing, suggestion: '多读' }],
  [{ weaknesses: '审题' }, nothing],
  ['"好"', nothing],
  ['', nothing],
  [null, nothing],
])('reads the feedback %j', (sent, feedback) => {
  expect(readFeedback(sent)).toEqual(feedback)
})

// 'constructor' is a name that plain objects inherit; it must be shown as sent like any unknown
// verdict.
it.each([
  [' Partially_Correct', '部分正确', 'amber'],
  ['incorrect', '错误', 'red'],
  ['skipped', 'skipped', 'grey'],
  ['constructor', 'constructor', 'grey'],
  [null, '--', 'grey'],
])('shows the verdict %j as %s in %s', (verdict, label, tone) => {
  expect(verdictLook(verdict)).toEqual([label, tone])
})

it.each([
  [3.14, 5, '3.1/5'],
  [2, '2.0', '2/2'],
  [4, null, '4'],
  [0, 5, '0/5'],
  [undefined, 5, '--'],
  ['', 5, '--'],
  ['abc', 5, '--/5'],
])('writes %j of %j points as %s', (score, maxScore, text) => {
  expect(scorePair(score, maxScore)).toBe(text)
})

it('numbers a question by its place when nothing else is known', () => {
  expect(toQuestionRow({}, 2)).toMatchObject({ number: '3', answer: '--', pictures: [] })
  expect(toQuestionRow({ questionIndex: 0 }, 2).number).toBe('1')
  expect(toQuestionRow({ displayQuestionNo: '一(2)', questionIndex: 0 }, 2).number).toBe('一(2)')
})

// A swipe needs 60 across and 1.4 times the way down: 80 is enough against 50 (70), not against 70
// (98).
it.each([
  [-80, 70, 0],
  [-80, 50, 1],
  [80, 0, -1],
  [-59, 0, 0],
])('a finger that moves by %i and %i goes %i pupils on', (dx, dy, step) => {
  expect(swipeStep(dx, dy)).toBe(step)
})
