import type {
  ExcellentAnswer,
  ExcellentRecord,
  ExcellentResult,
} from '@/api/smartGrading/smartResults'
import { formatTime } from '@/utils/text/time'
import { readFlag } from './readFlag'

export interface ExcellentWork {
  id: string
  answerId: string
  studentName: string
  submitTime: string
  isExcellent: boolean
  score: string
  scoreMode: string
  content: string
  pictures: string[]
}

/** Its answer and its result may come as their JSON text, the answer also as plain text. */
export function toExcellentWork(record: ExcellentRecord): ExcellentWork {
  const { id, answerId, studentId } = record
  const answer = readAnswer(record.answer)
  const result = readResult(record.correctResult)
  const time = record.createTime || record.submitTime || ''
  return {
    id: String(id ?? (answerId || studentId || '')),
    answerId: String(answerId ?? (id || '')),
    studentName: record.studentName || record.name || '学生',
    submitTime: formatTime(time, 'YYYY.MM.DD HH:mm') || time,
    isExcellent: record.isExcellent === undefined || readFlag(record.isExcellent),
    score: String(result.score ?? record.score ?? '').trim(),
    scoreMode: result.scoreMode || record.scoreMode || '',
    content: result.content || record.answerContent || answer.content || answer.answerContent || '',
    pictures: addressesIn(answer.userImgAnswerList),
  }
}

function readAnswer(answer: ExcellentRecord['answer']): ExcellentAnswer {
  if (typeof answer !== 'string') return answer ?? {}
  const parsed = parse(answer)
  if (parsed === undefined) return { content: answer }
  return typeof parsed === 'string' ? { content: parsed } : ((parsed ?? {}) as ExcellentAnswer)
}

const readResult = (result: ExcellentRecord['correctResult']): ExcellentResult =>
  (typeof result === 'string' ? (parse(result) as ExcellentResult) : result) ?? {}

/** Undefined when it isn't JSON. */
function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

const addressesIn = (pictures: unknown): string[] =>
  Array.isArray(pictures)
    ? pictures.map((it) => (typeof it === 'string' ? it : it?.imgUrl)).filter(Boolean)
    : []
