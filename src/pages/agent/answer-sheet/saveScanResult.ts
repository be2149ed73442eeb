import {
  correctScanResult,
  saveResult,
  type Answers,
  type SavedResult,
  type ScoreConflict,
} from '@/api/answerCards/answerSheets'
import type { ScannedCard } from './scannedCards'

const saveTries = 3

/** No field is set when the service has refused. */
export interface SaveOutcome {
  saved?: SavedResult
  /** The service has another result of the pupil, and has kept it. */
  conflict?: ScoreConflict
  /** It could not be reached. */
  isUnanswered?: boolean
}

/** Without `conflictCheck`, the card replaces whatever the service has of the pupil. */
export async function saveScanResult(
  examId: string,
  card: ScannedCard,
  conflictCheck = true,
): Promise<SaveOutcome> {
  const request = {
    examId,
    studentNo: card.studentNo,
    studentName: card.name,
    classId: card.classId || null,
    studentId: card.studentId || null,
    score: card.score ?? 0,
    answers: card.answers,
    imageUrl: card.imageUrl,
    originalImageUrl: card.originalImageUrl,
    conflictCheck,
  }
  let isUnanswered = false
  for (let tries = 0; tries < saveTries; tries += 1) {
    const reply = await saveResult(request).catch(() => undefined)
    if (reply?.code === 200) return { saved: (reply.data ?? {}) as SavedResult }
    const conflict = reply?.data as ScoreConflict | null | undefined
    if (reply?.code === 409 && conflict?.existing) return { conflict }
    // That of a gateway has no code.
    isUnanswered = reply?.code === undefined
  }
  return { isUnanswered }
}

/** Resolves to what the service then has. */
export async function saveCorrection(examId: string, card: ScannedCard, answers: Answers) {
  const send = () => correctScanResult({ id: card.id, examId, answers })
  // It may have worked without a reply: once more, the result is the same, and known.
  const { code, data, message } = await send().catch(send)
  if (code !== 200) throw { msg: message }
  return { answers, score: data?.score ?? card.score }
}
