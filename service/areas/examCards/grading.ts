import type { Context } from '@service/core/service'
import { addFile } from '@service/core/storage'
import type { State } from '@service/core/state'
import { cards } from '@service/school/answerCards/cards'
import { pupilsOf } from '@service/school/classes'
import { questionsOf, score } from '@service/areas/answerCards/scoring'
import { sendIfPublished } from './publishing'
import type { CardExam, CardSubmission } from './records'

/** Milliseconds that each step of the way takes. */
const stepTime = 2500

/** Reads a submitted card, finds its pupil and grades it, all in the background. */
export function gradeLater(
  context: Context,
  exam: CardExam,
  card: CardSubmission,
  photos: Buffer[],
) {
  const { clock } = context
  clock.after(stepTime, () => {
    card.status = 'scan_running'
    clock.after(stepTime, async () => {
      await readPages(context, exam, card, photos)
      if (card.status === 'scan_failed') return
      clock.after(stepTime, () => (card.status = 'ai_running'))
      clock.after(stepTime * 2, () => finish(context, card))
    })
  })
}

export function finish(context: Context, card: CardSubmission) {
  card.status = 'success'
  sendIfPublished(context, card)
}

async function readPages(
  { state }: Context,
  exam: CardExam,
  card: CardSubmission,
  photos: Buffer[],
) {
  const pages = (await Promise.all(photos.map((photo) => cards.readCard(photo)))).filter(
    (page) => page !== undefined,
  )
  if (!pages.length) {
    card.status = 'scan_failed'
    return
  }
  const answers = pages.flatMap(({ page, answers }) =>
    questionsOf(exam.pages[page - 1] ?? []).map(({ number }, place) => [number, answers[place]]),
  )
  card.score = score(exam.pages.flat(), exam.key, Object.fromEntries(answers)).score
  card.needsReview = pages.some(({ isIncomplete }) => isIncomplete)
  card.alignedPages = pages.map(({ upright }) => addFile(state, { bytes: upright }, 'jpg'))
  const numbers = new Set(pages.flatMap(({ studentNo }) => studentNo || []))
  // Pages of two pupils are nobody's card.
  card.studentNo = numbers.size === 1 ? [...numbers][0] : ''
  fileUnderPupil(state, exam, card)
  card.status = 'ai_pending'
}

/**
 * The named class comes first, but a number that only another class has is that of its pupil. One
 * that several pupils have stays unassigned.
 */
function fileUnderPupil(state: State, exam: CardExam, card: CardSubmission) {
  const owners = exam.classIds
    .flatMap((id) => pupilsOf(state, id))
    .filter(({ studentNo }) => studentNo && studentNo === card.studentNo)
  const named = owners.filter(({ classId }) => classId === card.classId)
  const [pupil, other] = named.length ? named : owners
  if (!pupil || other) return
  Object.assign(card, {
    classId: pupil.classId,
    studentId: pupil.id,
    studentName: pupil.name,
  })
}
