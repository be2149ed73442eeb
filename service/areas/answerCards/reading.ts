/*
 * Translates a read card, whose answers are known by place, into a scored result known by question
 * number. A card that was cut off also gets lists of the questions to check.
 */
import type { AnswerSheetScanResult } from '@/api/answerCards/answerSheets'
import type { ReadCard } from '@service/school/answerCards/drawing/readCard'
import type { SheetExam } from './records'
import { questionsOf, score } from './scoring'

/** What the service makes of a card that it has read. */
export function readingOf(exam: SheetExam, card: ReadCard): AnswerSheetScanResult {
  // Places count from 0, while numbers come from the blocks: place 0 stands for the first
  // question, whatever its number.
  const numbers = questionsOf(exam.blocks).map(({ number }) => number)
  // Questions left blank or out of sight get no entry at all, so neither reaches `score` as an
  // answer.
  const answers = Object.fromEntries(
    numbers.flatMap((number, index) =>
      card.answers[index] && !card.unseen.includes(index) ? [[number, card.answers[index]]] : [],
    ),
  )
  const result = { studentNo: card.studentNo, answers, ...score(exam.blocks, exam.key, answers) }
  if (!card.isIncomplete) return result
  // A place beyond the exam's last question has no number and is dropped.
  const numbersOf = (places: number[]) => places.flatMap((place) => numbers[place] ?? [])
  return {
    ...result,
    incompleteCapture: true,
    reviewQuestions: numbersOf(card.partlySeen),
    unrecognizedQuestions: numbersOf(card.unseen),
    warning: '答题卡未拍全（示例识别）',
  }
}
