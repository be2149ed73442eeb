/*
 * Takes in photographed answer cards and reports how far their grading is. A submission is
 * checked, charged to the daily quota and stored, then handed to gradeLater; the caller gets an id
 * at once and follows the card in the scan results. A card that found no pupil can be assigned by
 * hand. The handlers for exams and cards go through findExam, which keeps teachers to their own
 * exams.
 */
import type { ExamScanRecord } from '@/api/answerCards/examCards'
import { listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { addFile } from '@service/core/storage'
import { cards, photoOf } from '@service/school/answerCards/cards'
import { CardRefusal, cardRoute, type CardCall } from '@service/school/answerCards/cardRoute'
import { pupils } from '@service/school/classes'
import { gradingsPerDay, remainingGradings, takeGradings } from '@service/school/quota'
import { route } from '@service/school/route'
import { fullScore } from '@service/areas/answerCards/scoring'
import { gradeLater } from './grading'
import { sendIfPublished } from './publishing'
import { cardExams, cardSubmissions, type CardExam, type CardSubmission } from './records'

const path = '/answer-sheet-exam/api/answer-card'

export const quotaRoutes = [
  route('GET', '/user/grading/quota/status', (call) => ({ remaining: remainingGradings(call) })),
]

export const scanRoutes = [
  /** Each of the forms in which the real service sends it. */
  cardRoute('GET', `${path}/templates/:examConfigId`, (call) => {
    const { classIds, pages } = findExam(call, call.params.examConfigId)
    // An exam of one class gets the flat form, others the wrapped one with all their blocks.
    if (classIds.length === 1) return { classIds, pageCount: pages.length }
    return { code: 200, data: { classIds, templateJson: { totalPages: pages.length, pages } } }
  }),

  cardRoute('POST', `${path}/submissions/page-preview`, async (call) => {
    // Called only for its refusal; the preview itself doesn't depend on the exam.
    findExam(call, text(call.body.examConfigId))
    const card = await cards.readCard(photoOf(text(call.body.imageUrl)))
    if (!card) return { orientationAngle: 0 }
    return { pageNo: card.page, orientationAngle: card.orientationAngle }
  }),

  cardRoute('POST', `${path}/submissions`, (call) => {
    const { body, state } = call
    const exam = findExam(call, text(body.examConfigId))
    const photos = listOf(body.imageUrls).map((image) => photoOf(text(image)))
    const pageNos = listOf(body.pageNos)
    // The page numbers are only counted here. Grading goes by the page that is read from each
    // photo.
    if (!photos.length || photos.length !== pageNos.length) throw new Refusal(400, '缺少答题卡图片')
    // With several classes and none named, the class stays null until the student number finds a
    // pupil.
    const classId = text(body.classId) || (exam.classIds.length === 1 ? exam.classIds[0] : null)
    if (classId && !exam.classIds.includes(classId)) throw new Refusal(400, '班级不在本次考试中')
    // Comes after the other checks and before the card is stored, so a malformed request costs
    // nothing and a refused one leaves no record.
    if (remainingGradings(call) < 1) {
      throw new CardRefusal(429, {
        code: 'DAILY_GRADING_QUOTA_EXHAUSTED',
        message: '今日批改次数已用完',
        quota: { limit: gradingsPerDay },
      })
    }
    // One grading for the whole card, however many pages it has.
    takeGradings(call, 1)
    const card = cardSubmissions(state).add({
      examId: exam.id,
      status: 'scan_pending',
      classId,
      studentId: null,
      studentNo: '',
      studentName: '',
      score: 0,
      photos: photos.map((bytes) => addFile(state, { bytes }, 'jpg')),
      alignedPages: [],
      needsReview: false,
    })
    gradeLater(call, exam, card, photos)
    return { scanResultId: card.id }
  }),

  cardRoute('GET', `${path}/exam-configs/:examConfigId/scan-results`, (call) => {
    const exam = findExam(call, call.params.examConfigId)
    const submitted = cardSubmissions(call.state).filter(({ examId }) => examId === exam.id)
    // The index is taken before the list is reversed, so a card keeps its form when newer ones are
    // added.
    return { records: submitted.map((card, index) => recordOf(call, exam, card, index)).reverse() }
  }),

  cardRoute('POST', `${path}/submissions/:submissionId/assign-student`, (call) => {
    const card = cardSubmissions(call.state).get(call.params.submissionId)
    // The path names no exam, so the card's own exam decides whether the teacher may touch it.
    const exam = findExam(call, card?.examId ?? '')
    const pupil = pupils(call.state).get(text(call.body.studentId))
    if (!card || !pupil || !exam.classIds.includes(pupil.classId)) {
      throw new Refusal(400, '该学生不在本次考试中')
    }
    const { id: studentId, name: studentName, studentNo, classId } = pupil
    // Must precede sendIfPublished, which finds the publication by the card's class and sends
    // nothing without a pupil. The pupil's class replaces the one named at submission.
    Object.assign(card, { studentId, studentName, studentNo, classId })
    sendIfPublished(call, card)
    return {}
  }),
]

export function findExam({ state, teacher }: Pick<CardCall, 'state' | 'teacher'>, id: string) {
  const exam = cardExams(state).get(id)
  // Also catches an unknown id, since undefined never equals the teacher's id. Both cases get the
  // same reply.
  if (exam?.teacherId !== teacher.id) throw new Refusal(404, '考试不存在')
  return exam
}

/** What is known of the pupil stands in `result`, beside it, or in both. */
function recordOf(
  { urlOf }: CardCall,
  exam: CardExam,
  card: CardSubmission,
  index: number,
): ExamScanRecord {
  const { id, status, classId, studentId, studentNo, studentName } = card
  const isGraded = status === 'success'
  // The score is already on the card while its status is 'ai_pending', but it is held back until
  // the grading has succeeded.
  const summary = isGraded
    ? { score: card.score, totalScore: fullScore(exam.pages.flat()) }
    : undefined
  const pictures = {
    originalImageUrls: card.photos.map(urlOf),
    alignedImageUrls: card.alignedPages.map(urlOf),
    imagesExpired: !card.photos.length,
  }
  // Odd places get the form with `submissionId` and the pupil's id beside `result`, even ones that
  // with `scanResultId` and everything about the pupil inside it.
  return index % 2
    ? {
        submissionId: id,
        status,
        classId,
        studentId,
        studentNo,
        result: { studentName, summary },
        ...pictures,
      }
    : {
        scanResultId: id,
        status,
        result: { classId, studentId, studentNo, studentName, summary },
        ...pictures,
      }
}
