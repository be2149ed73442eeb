/*
 * Checks how question blocks with differently named or missing fields become uniform ones, and
 * what is then sent for recognition. `sheetExamOf` normalises the blocks, and
 * `buildRecognizeConfig` reads its result.
 */
import { expect, it } from 'vitest'
import type { AnswerCardBlock } from '@/api/answerCards/answerSheets'
import { buildRecognizeConfig, normalizeBlocks, sheetExamOf } from './sheetExam'

const ranges = (blocks: AnswerCardBlock[]) =>
  normalizeBlocks(blocks).map(({ startNo, endNo }) => [startNo, endNo])

// A block without a start follows the previous end, so 21 to 25 is followed by 26. An end of 2
// before the start 4 is ignored: 4 + 3 - 1 gives 6. A start of 0 hides the 7 beside it, and
// counting begins at 1.
it.each<[AnswerCardBlock[], number[][]]>([
  [
    [{ count: 10 }, { count: 5 }],
    [
      [1, 10],
      [11, 15],
    ],
  ],
  [
    [{ count: 10 }, { count: 5, start_number: 21 }, { count: 2 }],
    [
      [1, 10],
      [21, 25],
      [26, 27],
    ],
  ],
  [[{ count: 3, startNo: 4, end_no: 2 }], [[4, 6]]],
  [[{ startNo: 0, start_no: 7, count: 2 }], [[1, 2]]],
])('numbers the questions of %j', (blocks, expected) => expect(ranges(blocks)).toEqual(expected))

it('fills in options and points, and leaves a normalised list as it is', () => {
  const blocks = normalizeBlocks([
    { type: 'judgment', count: 2, options: 0 },
    { count: 3, options_count: 6, partial_score: 1 },
    { startNo: 6, endNo: 9, score: 5 },
  ])
  // Zero options become 4. The last block keeps the count 0, as it isn't derived from 6 to 9.
  expect(blocks).toMatchObject([
    { id: '1', options: 4, score_per_question: 2 },
    { type: 'single', options: 6, optionsCount: 6, score_per_question: 4, partial_score: 1 },
    { count: 0, score_per_question: 5 },
  ])
  expect(normalizeBlocks(blocks)).toEqual(blocks)
})

it('tells the service what it needs, also of an exam with gaps', () => {
  const exam = sheetExamOf({ id: '1', blocks: [{ count: 3 }, { count: 2, options: 5 }] })
  expect(exam).toMatchObject({ title: '未命名', questionCount: 5, totalScore: 5, classIds: [] })
  expect(buildRecognizeConfig(exam)).toMatchObject({
    student_id_length: 5,
    answers: {},
    options_per_question: 5,
    total_questions: 5,
    template_image_url: '',
  })
})
