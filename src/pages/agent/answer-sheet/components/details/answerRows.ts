import type { Answers } from '@/api/answerCards/answerSheets'
import { normalizeAnswer } from '@/pages/agent/answer-sheet/answers'
import type { ScannedCard } from '@/pages/agent/answer-sheet/scannedCards'
import type { SheetBlock, SheetExam } from '@/pages/agent/answer-sheet/sheetExam'

export type Verdict = 'correct' | 'partial' | 'wrong' | 'blank'

/** A question of the card, with the key and what the pupil has answered. */
export interface QuestionRow {
  qNo: number
  standard: string
  student: string
  status: Verdict
  needsReview: boolean
  unrecognized: boolean
}

/** Without blocks, the questions are those of the key; without a key, all that there are. */
export function questionNumbers({ config, answers, questionCount }: SheetExam): number[] {
  const numbers = config.blocks.flatMap(({ startNo, endNo }) =>
    Array.from({ length: endNo - startNo + 1 }, (_, index) => startNo + index),
  )
  if (numbers.length) return numbers
  const keyed = Object.keys(answers).map(Number).filter(Number.isFinite)
  if (keyed.length) return keyed.sort((a, b) => a - b)
  return Array.from({ length: questionCount }, (_, index) => index + 1)
}

const blockOf = ({ config }: SheetExam, qNo: number): SheetBlock | undefined =>
  config.blocks.find(({ startNo, endNo }) => qNo >= startNo && qNo <= endNo)

/** What can be filled in on the card. */
export function optionLetters(exam: SheetExam, qNo: number): string[] {
  const block = blockOf(exam, qNo)
  if (block?.type === 'judgment') return ['T', 'F']
  const count = Math.trunc(block?.options ?? 4)
  return Array.from({ length: count }, (_, index) => String.fromCharCode(65 + index))
}

export const questionRows = (exam: SheetExam, card: ScannedCard, answers: Answers): QuestionRow[] =>
  questionNumbers(exam).map((qNo) => {
    const standard = exam.answers[qNo] ?? ''
    const student = answers[qNo] ?? ''
    return {
      qNo,
      standard,
      student,
      status: verdictOf(standard, student, blockOf(exam, qNo)),
      needsReview: card.reviewQuestions.includes(String(qNo)),
      unrecognized: card.unrecognizedQuestions.includes(String(qNo)),
    }
  })

function verdictOf(standard: string, student: string, block?: SheetBlock): Verdict {
  if (!student) return 'blank'
  const [key, answer] = [normalizeAnswer(standard), normalizeAnswer(student)]
  if (key === answer) return 'correct'
  return isPartialAnswer(key, answer, block) ? 'partial' : 'wrong'
}

/** Some of several right letters, and no wrong one, where that gives points. */
function isPartialAnswer(key: string, answer: string, block?: SheetBlock): boolean {
  const points = Number(block?.partial_score ?? block?.partialScore ?? 0)
  if (block?.type !== 'multiple' || !(points > 0)) return false
  return answer.length < key.length && [...answer].every((letter) => key.includes(letter))
}

/** The answer after a tap on one of its letters. */
export function tapOption(exam: SheetExam, qNo: number, answer: string, letter: string): string {
  const letters = normalizeAnswer(answer)
  if (blockOf(exam, qNo)?.type !== 'multiple') return letters === letter ? '' : letter
  return normalizeAnswer(letters.includes(letter) ? letters.replace(letter, '') : letters + letter)
}
