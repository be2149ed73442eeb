import type { SubmissionState, VisibleConfig } from '@/api/answerCards/examPublication'
import { minute } from '@service/core/clock'
import type { Context } from '@service/core/service'
import type { State } from '@service/core/state'
import { cardSubmissions, publications, type CardExam, type CardSubmission } from './records'

export const standardView: VisibleConfig = {
  totalScore: true,
  questionScores: true,
  annotatedImages: true,
  comments: true,
  classAverage: false,
}

/** The cards of a class, with those that may be of any. */
export const cardsOf = (state: State, exam: CardExam, classId: string) =>
  cardSubmissions(state).filter(
    (card) => card.examId === exam.id && (card.classId ?? classId) === classId,
  )

/** Nobody reads them here, so every second parent does so after a minute. */
const isViewed = ({ clock }: Context, { sentAt = 0, studentNo }: CardSubmission) =>
  clock.now() - sentAt > minute && Number(studentNo) % 2 === 0

export function publishStateOf(context: Context, card: CardSubmission): SubmissionState {
  if (/failed|layout/.test(card.status)) return 'failed'
  if (card.status !== 'success') return 'grading'
  if (!card.studentId) return 'unassigned'
  if (card.sentAt) return isViewed(context, card) ? 'viewed' : 'published'
  return card.needsReview ? 'pending_review' : 'ready'
}

/** Once results are published, a card that is finished later goes out by itself. */
export function sendIfPublished(context: Context, card: CardSubmission) {
  const publication = publications(context.state).find(
    ({ examId, classId }) => examId === card.examId && classId === card.classId,
  )
  if (publication?.isPublished && publishStateOf(context, card) === 'ready') {
    card.sentAt = context.clock.now()
  }
}
