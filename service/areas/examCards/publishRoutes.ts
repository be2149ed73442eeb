/*
 * Publishes the results of an exam to the parents of one class, revokes them, and counts whom a
 * reminder reaches. Each handler first gets its exam through findExamOf, which settles that the
 * caller owns it and that the class takes part. Publishing leaves two traces: a record for the
 * exam and class, and a `sentAt` on each card that went out. The state of a card is never stored
 * but worked out by publishStateOf, so the replies are built after the changes.
 */
import type { ParentPublishState, VisibleConfig } from '@/api/answerCards/examPublication'
import { fieldsOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { parentsOf } from '@service/areas/classes/parents'
import { cardRoute, type CardCall } from '@service/school/answerCards/cardRoute'
import { route } from '@service/school/route'
import { cardsOf, publishStateOf, standardView } from './publishing'
import { publications, type CardExam } from './records'
import { findExam } from './scanRoutes'

const path = '/answer-sheet-exam/api/answer-card/exam-configs/:examConfigId/parent-publish'

export const publishRoutes = [
  cardRoute('GET', path, (call) => {
    const exam = findExamOf(call, call.params.examConfigId, text(call.query.classId))
    return { data: stateOf(call, exam) }
  }),

  cardRoute('POST', path, (call) => {
    const { body, state, clock } = call
    const exam = findExamOf(call, call.params.examConfigId, text(body.classId))
    const chosen = fieldsOf<VisibleConfig>(body.visibleConfig)
    // Only a literal true shows a part to the parents. A body with just `totalScore: true` stores
    // the other four as false; standardView doesn't fill them in.
    const visibleConfig: VisibleConfig = {
      totalScore: chosen.totalScore === true,
      questionScores: chosen.questionScores === true,
      annotatedImages: chosen.annotatedImages === true,
      comments: chosen.comments === true,
      classAverage: chosen.classAverage === true,
    }
    const fields = { examId: exam.id, classId: exam.classId, isPublished: true, visibleConfig }
    // publicationOf reads with the same key of exam and class, so the two must change together.
    publications(state).set(`${exam.id} ${exam.classId}`, fields)
    const wanted = body.includePendingReview === true ? ['ready', 'pending_review'] : ['ready']
    for (const card of cardsOf(state, exam, exam.classId)) {
      // A card that went out before is 'published' or 'viewed' and so keeps its first `sentAt`
      // when the class is published again.
      if (wanted.includes(publishStateOf(call, card))) card.sentAt = clock.now()
    }
    return { data: stateOf(call, exam) }
  }),

  cardRoute('POST', `${path}/revoke`, (call) => {
    const exam = findExamOf(call, call.params.examConfigId, text(call.body.classId))
    const publication = publicationOf(call, exam)
    if (publication) publication.isPublished = false
    // Without `sentAt` a card falls back to 'ready' or 'pending_review', and the cleared flag
    // keeps sendIfPublished from sending later ones.
    for (const card of cardsOf(call.state, exam, exam.classId)) delete card.sentAt
    return { data: stateOf(call, exam) }
  }),
]

export const remindRoutes = [
  /** Only parents who are bound to their child can be reached. */
  route('POST', '/user/exam/remind/:examConfigId/:classId', (call) => {
    const exam = findExamOf(call, call.params.examConfigId, call.params.classId)
    // Cards already 'viewed' are left out, so the target count can shrink as parents read the
    // results.
    const targets = cardsOf(call.state, exam, exam.classId).filter(
      (card) => publishStateOf(call, card) === 'published',
    )
    // The id can't be null here: publishStateOf answers 'unassigned' before it looks at `sentAt`.
    const reached = targets.filter(({ studentId }) => parentsOf(call.state, studentId!).length > 0)
    return {
      targetCount: targets.length,
      successCount: reached.length,
      skipCount: targets.length - reached.length,
    }
  }),
]

type ExamOfClass = CardExam & { classId: string }
type Caller = Pick<CardCall, 'state' | 'teacher'>

function findExamOf(call: Caller, id: string, classId: string): ExamOfClass {
  const exam = findExam(call, id)
  if (!exam.classIds.includes(classId)) throw new Refusal(400, '班级不在本次考试中')
  // A copy, so that the class of this call doesn't end up in the stored exam.
  return { ...exam, classId }
}

const publicationOf = ({ state }: Caller, { id, classId }: ExamOfClass) =>
  publications(state).get(`${id} ${classId}`)

function stateOf(call: CardCall, exam: ExamOfClass): ParentPublishState {
  const publication = publicationOf(call, exam)
  const submissions = cardsOf(call.state, exam, exam.classId).map((card) => ({
    submissionId: card.id,
    studentName: card.studentName || null,
    studentNo: card.studentNo || null,
    state: publishStateOf(call, card),
  }))
  // Holds only states that occur: two ready cards and a viewed one give { ready: 2, viewed: 1 }.
  const counts: ParentPublishState['counts'] = {}
  for (const { state } of submissions) counts[state] = (counts[state] ?? 0) + 1
  return {
    published: publication?.isPublished ?? false,
    counts,
    visibleConfig: publication?.visibleConfig ?? standardView,
    submissions,
  }
}
