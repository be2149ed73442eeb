import type { AnswerImage } from '@/api/essays/essays'
import type { AnswerStatusAndScore, SmartAnswerRecord } from '@/api/home/gradingBatches'

/** What a homework graded by AI got; nothing where it shows no score. */
export function smartScore({ status, answer, correctResult }: SmartAnswerRecord) {
  const isScored =
    status !== 'Uploaded' && status !== 'CorrectFailed' && answer?.scoreSetting !== 'NO_SCORE'
  const score = correctResult?.scoring_summary?.score
  return isScored && score !== '' ? score : undefined
}

/** Each with its address under `imgUrl`. */
export function smartPages({ answer }: SmartAnswerRecord): AnswerImage[] {
  const pages = Array.isArray(answer?.userImgAnswerList) ? answer.userImgAnswerList : []
  return pages.flatMap(({ ImgUrl, ...page }) => {
    const imgUrl = ImgUrl || page.imgUrl || page.resizeUrl
    return imgUrl ? [{ ...page, imgUrl }] : []
  })
}

/** The service has come to the end of the grading. */
export function takeResult(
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
