/*
 * Checks how the rows of a card get their verdicts and marks, how questions are numbered, and how
 * taps change an answer. The exams are built by sheetExamOf and the card by recognizedCard, so the
 * raw forms of their input are covered too.
 */
import { expect, it } from 'vitest'
import type { AnswerCardBlock } from '@/api/answerCards/answerSheets'
import { recognizedCard } from '@/pages/agent/answer-sheet/scannedCards'
import { sheetExamOf } from '@/pages/agent/answer-sheet/sheetExam'
import { optionLetters, questionNumbers, questionRows, tapOption } from './answerRows'

const examOf = (blocks: AnswerCardBlock[], answers = {}) =>
  sheetExamOf({ id: '1', blocks, answers })
/**
 * The marks are looked up by the question number as text, so the number 2 given here must match as
 * well as the text '1'.
 */
const card = recognizedCard(
  { reviewQuestions: [2], unrecognizedQuestions: ['1', ' '] },
  { studentNo: '12' },
  1,
)

const multiple = { type: 'multiple', count: 1 } as const
// Partial needs a multiple block with points, fewer letters than the key and no wrong one: AB of
// ABC passes, ABD doesn't. A '?' is not blank, but holds no letter and so differs from the key B.
it.each([
  [{ ...multiple, partial_score: 2 }, 'ABC', 'AB', 'partial'],
  [{ ...multiple, partialScore: 2 }, 'ABC', 'ABD', 'wrong'],
  [multiple, 'ABC', 'AB', 'wrong'],
  [multiple, 'CBA', 'c,b,a', 'correct'],
  [{ count: 1, partial_score: 2 }, 'AB', 'A', 'wrong'],
  [{ count: 1 }, 'B', 'b', 'correct'],
  [{ count: 1 }, 'B', '', 'blank'],
  [{ count: 1 }, 'B', '?', 'wrong'],
  [{ count: 1 }, '', 'B', 'wrong'],
])('%j with the key %j: %j is %s', (block, key, answer, verdict) => {
  const [row] = questionRows(examOf([block], { '1': key }), card, { '1': answer })
  expect(row).toMatchObject({ status: verdict, standard: key, student: answer })
})

it('marks the questions that the service was not sure of', () => {
  const rows = questionRows(examOf([{ count: 3 }]), card, {})
  const marks = rows.map(({ needsReview, unrecognized }) => [needsReview, unrecognized])
  expect(marks).toEqual([
    [false, true],
    [true, false],
    [false, false],
  ])
})

it('numbers the questions by the blocks, else by the key, else one by one', () => {
  // The second block starts at 11 by its own startNo, which leaves a gap after 2.
  expect(questionNumbers(examOf([{ count: 2 }, { count: 2, startNo: 11 }]))).toEqual([1, 2, 11, 12])
  // The key x is no number and is dropped; the others are sorted as numbers, so 2 comes before 10.
  expect(questionNumbers(examOf([], { '10': 'A', '2': 'B', x: 'C' }))).toEqual([2, 10])
  expect(questionNumbers({ ...examOf([]), questionCount: 3 })).toEqual([1, 2, 3])
})

it('offers the letters of the card, and changes the answer with each tap', () => {
  const exam = examOf([
    { type: 'judgment', count: 1 },
    { type: 'multiple', count: 1, options: 5 },
    { type: 'single', count: 1 },
  ])
  // Question 99 lies in no block and gets the four default letters.
  expect([1, 2, 3, 99].map((number) => optionLetters(exam, number).join(''))).toEqual([
    'TF',
    'ABCDE',
    'ABCD',
    'ABCD',
  ])
  expect([tapOption(exam, 1, '', 'T'), tapOption(exam, 1, 'T', 'T')]).toEqual(['T', ''])
  // The stored 'ca' is put in order first: AC with B added becomes ABC, and tapping A in ABC takes
  // it away.
  expect([tapOption(exam, 2, 'ca', 'B'), tapOption(exam, 2, 'ABC', 'A')]).toEqual(['ABC', 'BC'])
  expect(tapOption(exam, 3, 'A', 'C')).toBe('C')
})
