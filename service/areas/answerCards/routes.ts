/*
 * Serves the answer card tool: it issues the token, shows exams, reads photos and files results.
 * `recognize` only proposes a reading and stores its pictures; a result is filed by `save-result`
 * and can be corrected by `update-result`. Scores are worked out here from the exam's key whenever
 * answers arrive. Every exam route passes `findExam` first, which keeps a teacher to her own
 * exams.
 */
import type { Answers, AnswerSheetExam, StoredScan } from '@/api/answerCards/answerSheets'
import { localTime } from '@service/core/clock'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { storeFile } from '@service/core/storage'
import { cards, photoOf } from '@service/school/answerCards/cards'
import { CardRefusal, cardRoute, type CardCall } from '@service/school/answerCards/cardRoute'
import { issueCardToken } from '@service/school/answerCards/token'
import { route } from '@service/school/route'
import { readingOf } from './reading'
import { sheetExams, sheetResults, type SheetExam, type SheetResult } from './records'
import { storeTemplate } from './testCards'
import { countDifferences, fullScore, lettersOf, score } from './scoring'

export const tokenRoutes = [
  route('POST', '/user/auth/fc/jwt/token', (call) => issueCardToken(call, call.teacher)),
]

export const answerSheetRoutes = [
  cardRoute('GET', '/answer-sheet/api/exam/detail/:examId', (call) => ({
    code: 200,
    data: examRecord(findExam(call, call.params.examId)),
  })),

  cardRoute('POST', '/answer-sheet/api/exam/update/:examId', (call) => {
    // `findExam` returns the exam that the table holds, so setting the field is the whole update.
    const exam = findExam(call, call.params.examId)
    exam.templatePicture = text(call.body.template_image_url)
    return { code: 200, data: null }
  }),

  cardRoute('GET', '/answer-sheet/api/scan/results', (call) => {
    const exam = findExam(call, text(call.query.examId))
    return { code: 200, data: resultsOf(call, exam).map(storedScan) }
  }),

  cardRoute('POST', '/answer-sheet/api/scan/save-result', (call) => {
    const { body } = call
    const exam = findExam(call, text(body.examId))
    const studentNo = text(body.studentNo)
    if (!studentNo) throw new Refusal(400, '缺少考号')
    const answers = answersOf(body.answers)
    // The score in the body isn't read. Empty ids become null, which is how `SheetResult` marks a
    // pupil or class that isn't known.
    const incoming = {
      examId: exam.id,
      studentNo,
      studentName: text(body.studentName),
      classId: text(body.classId) || null,
      studentId: text(body.studentId) || null,
      answers,
      score: score(exam.blocks, exam.key, answers).score,
      imageUrl: text(body.imageUrl),
      originalImageUrl: text(body.originalImageUrl),
      scanTime: localTime(call.clock.now()),
    }
    const existing = resultsOf(call, exam).find((result) => isSamePupil(result, incoming))
    // Counts questions whose answers differ, not points: two sets of answers with equal scores can
    // still be in conflict.
    const diffCount = existing ? countDifferences(existing.answers, answers) : 0
    // A repeated save of the same answers succeeds, so that a lost reply does no harm.
    if (existing && diffCount && body.conflictCheck === true) {
      // Only an explicit `conflictCheck: true` gets here; if it is false or absent, the stored
      // result is overwritten. The refusal carries both scores, so that the teacher can choose.
      const { studentName, scanTime } = existing
      const stored = { studentNo, studentName, score: existing.score, scanTime }
      const data = { existing: stored, incomingScore: incoming.score, diffCount }
      throw new CardRefusal(409, { code: 409, message: '该考号已有成绩', data })
    }
    // `incoming` has no id, so an overwritten result keeps its own, and a pupil still has one
    // result in the exam.
    const { id } = existing
      ? Object.assign(existing, incoming)
      : sheetResults(call.state).add(incoming)
    return {
      code: 200,
      data: {
        id,
        student_no: studentNo,
        student_name: incoming.studentName,
        class_id: incoming.classId,
        student_id: incoming.studentId,
        score: incoming.score,
      },
    }
  }),

  cardRoute('POST', '/answer-sheet/api/scan/update-result', (call) => {
    const exam = findExam(call, text(call.body.examId))
    const result = sheetResults(call.state).get(text(call.body.id))
    // Covers a missing result and one that belongs to another exam; otherwise the id alone would
    // reach results outside the exam that was checked.
    if (result?.examId !== exam.id) throw new Refusal(404, '成绩不存在')
    result.answers = answersOf(call.body.answers)
    // Follows the new answers, so that the two never disagree. Pupil, pictures and `scanTime` stay
    // as they were.
    result.score = score(exam.blocks, exam.key, result.answers).score
    return { code: 200, data: { score: result.score } }
  }),

  cardRoute('POST', '/answer-sheet-scan/api/scan/recognize', async (call) => {
    const started = performance.now()
    const exam = findExam(call, text(call.body.examId))
    // An empty picture comes ahead of the first card, to wake the service.
    const photo = photoOf(text(call.body.image))
    // An empty photo skips the reader and ends in the same 422 as a photo without a card.
    const card = photo.length ? await cards.readCard(photo) : undefined
    if (!card) return { code: 422, message: '未识别' }
    const result = readingOf(exam, card)
    // Both pictures are stored, the one turned upright and the one received. A template is stored
    // and its address sent only while the exam has none; the update route is where an exam gets
    // its address.
    return {
      code: 200,
      data: {
        ...result,
        imageUrl: storeFile(call, card.upright, 'jpg'),
        originalImageUrl: storeFile(call, photo, 'jpg'),
        templateImageUrl: exam.templatePicture ? null : storeTemplate(call, exam),
        processTime: Math.round(performance.now() - started),
      },
    }
  }),
]

/**
 * A missing exam and another teacher's exam give the same 404, so the reply doesn't tell which ids
 * exist.
 */
function findExam({ state, teacher }: CardCall, id: string): SheetExam {
  const exam = sheetExams(state).get(id)
  if (exam?.teacherId !== teacher.id) throw new Refusal(404, '考试不存在')
  return exam
}

/**
 * Reverses the order of the table. The list depends on it, and so does `save-result`, which takes
 * the first match.
 */
const resultsOf = ({ state }: CardCall, { id }: SheetExam) =>
  sheetResults(state)
    .filter(({ examId }) => examId === id)
    .reverse()

type Filed = Pick<SheetResult, 'studentId' | 'studentNo' | 'classId'>

/**
 * Ids decide if both sides have one: the same id with different numbers is still one pupil.
 * Otherwise number and class must both agree, and two results without a class count as the same
 * class.
 */
const isSamePupil = (a: Filed, b: Filed) =>
  a.studentId && b.studentId
    ? a.studentId === b.studentId
    : a.studentNo === b.studentNo && a.classId === b.classId

/**
 * Missing answers become an empty record. Each answer passes `lettersOf`, so that scoring and the
 * count of differences compare like with like.
 */
const answersOf = (value: unknown): Answers =>
  Object.fromEntries(
    Object.entries(value ?? {}).map(([number, answer]) => [number, lettersOf(answer)]),
  )

/**
 * Renames the fields for the tool and adds the full score. An empty template address is sent as
 * null.
 */
const examRecord = (exam: SheetExam): AnswerSheetExam => ({
  id: exam.id,
  title: exam.title,
  class_ids: exam.classIds,
  blocks: exam.blocks,
  total_score: fullScore(exam.blocks),
  answers: exam.key,
  template_image_url: exam.templatePicture || null,
  student_id_length: 2,
})

/** The names of the fields differ from record to record, as in the service's own records. */
function storedScan(result: SheetResult, index: number): StoredScan {
  // The place in the list decides the names: the first record has `classId`, the second
  // `class_id`. A client must take both, and one record may change its names when another is filed
  // ahead of it.
  const { id, studentNo, studentName: name, classId, studentId, answers } = result
  const common = { id, studentNo, name, score: result.score, answers }
  return index % 2
    ? { ...common, class_id: classId, student_id: studentId, image_url: result.imageUrl }
    : { ...common, classId, studentId, imageUrl: result.imageUrl, imageRetentionDays: 30 }
}
