import type { AnswerCardBlock, Answers } from '@/api/answerCards/answerSheets'

/** Each letter once, in order: "c,A" is "AC". */
export const lettersOf = (answer: unknown) =>
  [
    ...new Set(
      String(answer ?? '')
        .toUpperCase()
        .match(/[A-Z]/g),
    ),
  ]
    .sort()
    .join('')

/** The questions of the exam in order, each with its block. */
export function questionsOf(blocks: AnswerCardBlock[]) {
  let next = 1
  return blocks.flatMap((block) => {
    const first = block.startNo ?? next
    const numbers = Array.from({ length: block.count ?? 0 }, (_, index) => first + index)
    next = first + numbers.length
    return numbers.map((number) => ({ number, block }))
  })
}

/** Points for a right answer, part of them for some of several letters, otherwise none. */
function pointsOf(block: AnswerCardBlock, right: string, given: string): number {
  if (!given) return 0
  if (given === right) return block.score_per_question ?? 0
  const isPart = block.type === 'multiple' && [...given].every((letter) => right.includes(letter))
  return isPart ? (block.partial_score ?? 0) : 0
}

export function score(blocks: AnswerCardBlock[], key: Answers, answers: Answers) {
  const results = questionsOf(blocks).map(({ number, block }) => {
    const [right, given] = [lettersOf(key[number]), lettersOf(answers[number])]
    return { isRight: given === right, points: pointsOf(block, right, given) }
  })
  return {
    score: results.reduce((sum, { points }) => sum + points, 0),
    correctCount: results.filter(({ isRight }) => isRight).length,
    totalCount: results.length,
  }
}

export const fullScore = (blocks: AnswerCardBlock[]) =>
  questionsOf(blocks).reduce((sum, { block }) => sum + (block.score_per_question ?? 0), 0)

/** How many questions are answered differently. */
export function countDifferences(a: Answers, b: Answers): number {
  const numbers = new Set([...Object.keys(a), ...Object.keys(b)])
  return [...numbers].filter((number) => lettersOf(a[number]) !== lettersOf(b[number])).length
}
