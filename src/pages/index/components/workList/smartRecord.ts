import type { AnswerStatusAndScore, SmartAnswerRecord } from '@/api/smartGrading/smartWorks'

/** The score of an AI-graded work; undefined when none is shown. */
export function smartScore({ status, answer, correctResult }: SmartAnswerRecord) {
  const isScored =
    status !== 'Uploaded' && status !== 'CorrectFailed' && answer?.scoreSetting !== 'NO_SCORE'
  const score = correctResult?.scoring_summary?.score
  return isScored && score !== '' ? score : undefined
}

/** Applies the final status and score to a work. */
export function applyResult(
  work: SmartAnswerRecord,
  { status, userScore, failureReason }: AnswerStatusAndScore,
) {
  work.status = status
  work.correctResult = {
    ...work.correctResult,
    scoring_summary: { ...work.correctResult?.scoring_summary, score: userScore ?? undefined },
    failure_reason: failureReason,
  }
}
