/*
 * Answers the calls that hand in smart homework, grade it again, mark works as checked or
 * excellent, and export results. The handlers that start a grading themselves keep one order: they
 * read and check the whole request, then take the gradings from the quota, and only then change or
 * add works. After that, gradeWhenReady grades free works with their optional reference answer,
 * and gradeAgain repeats a grading with what the works or their homework now hold. Calls that name
 * several works resolve them through chosen, before the first of them is changed.
 */
import type { ScoreSetting } from '@/api/smartGrading/smartHomework'
import type {
  SmartHomeworkSubmitInfo,
  SmartSubmitInfoQuery,
  SubmitStatus,
} from '@/api/smartGrading/smartSubmissions'
import type { WithBody } from '@service/core/http/declaredCalls'
import { listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import type { Homework } from '@service/school/homework/homework'
import { takeGradings } from '@service/school/quota'
import { route, type TeacherCall } from '@service/school/route'
import { gradeOneByOne } from '@service/school/works/grading'
import { readHandIn, submitInfoOf, takeIn } from '@service/school/works/intake'
import { tableInBase64 } from '@service/school/works/workExports'
import { readUploads } from '@service/school/works/uploads'
import { checkOwnsWork, findWork, inBatch, isGraded, worksIn } from '@service/school/works/works'
import { smartHomework, type SmartDetails } from './homework'
import { gradeWhenReady, gradingOf, smartIntake } from './intake'
import { smartBatches, smartGrader, smartWorks, type SmartWork } from './records'
import { findReferenceAnswer } from './referenceAnswers'
import { resultRows } from './resultTable'
import { toRecord } from './routes'

const homework = '/user/smartGrading/homework'
const record = '/user/smartGrading/record'

/** The numbers of the shared list, which counts the other way round. */
const types: Record<SubmitStatus, number> = { 0: 0, 1: 2, 2: 1 }

export const submissionRoutes = [
  route('POST', '/user/smartGrading/submit/smart', (call) => {
    const given = smartHomework.find(call, text(call.body.homeworkId))
    // takeIn expects a list of hand-ins; here it has just one.
    takeIn(call, smartIntake, given, [readHandIn(call, given, call.body)])
  }),

  route('POST', '/user/smartGrading/submit/batch', (call) => {
    const { state, teacher, body } = call
    const uploads = readUploads(call, body.list, '作业')
    const questionId = text(body.questionId)
    // Looked up before any grading is taken, so an error here costs the teacher nothing. Without
    // an id the works are graded with no answer.
    const answer = questionId ? findReferenceAnswer(call, questionId) : undefined
    // One grading for each upload. It comes before the batch is added, so that a refusal leaves no
    // batch or works behind.
    takeGradings(call, uploads.length)
    // Only an answer whose subject is '英语' makes the batch English; any other subject, or no
    // answer at all, makes it Chinese.
    const subject = answer?.subject === '英语' ? 'English' : 'Chinese'
    const batch = smartBatches.add(call, teacher.id, {
      correctType: 'SmartHomework',
      correctTypeStr: 'AI批改作业',
      questionName: answer?.name ?? '',
      subject,
      questionId,
    })
    const added = uploads.map(({ name, pages }) =>
      smartWorks(state).add({
        ...inBatch(batch, name),
        status: 'Uploaded',
        subject,
        scoreSetting: text(body.scoreSetting) as ScoreSetting,
        questionId,
        userImgAnswerList: pages,
      }),
    )
    gradeWhenReady(call, answer, added)
  }),

  /** Other pages for a work whose grading has failed. */
  route('POST', '/user/smartGrading/submit/reUpload/:answerId', (call) => {
    const work = findWork(call, smartWorks, call.params.answerId)
    // The new pages are read by the rules of the homework, so a free work, which has none, is
    // refused.
    if (!work.homeworkId) throw new Refusal(400, '该作业不支持重新提交')
    const given = smartHomework.find(call, work.homeworkId)
    const { userImgAnswerList } = call.body
    // The pupil is taken from the work and not from the request, so the new pages stay with the
    // pupil who handed it in.
    const { pages } = readHandIn(call, given, { studentId: work.pupilId, userImgAnswerList })
    takeGradings(call, 1)
    // Replaced only after the quota has been charged, and before the grading that has to read the
    // new pages.
    work.userImgAnswerList = pages
    gradeAgain(call, [work])
  }),

  route('POST', '/user/smartGrading/submit/reCorrectAll', (call) => {
    const works = chosen(call)
    // Checks every work before the charge: one that fails the check stops the whole request, and
    // none is graded.
    for (const work of works) checkOwnsWork(call, work)
    takeGradings(call, works.length)
    gradeAgain(call, works)
  }),

  /** Grades free works again: against another reference answer, or against none. */
  route('POST', '/user/smartGrading/submit/reCorrectByQuestion', (call) => {
    const batch = smartBatches.find(call, text(call.body.batchId))
    const works = chosen(call)
    // A single work from elsewhere refuses the whole call, since the batch and its works must end
    // up with the same answer.
    if (works.some(({ batchId }) => batchId !== batch.id))
      throw new Refusal(400, '作业不在该批次中')
    const questionId = text(call.body.questionId)
    const answer = questionId ? findReferenceAnswer(call, questionId) : undefined
    const scoreSetting = text(call.body.scoreSetting) as ScoreSetting
    takeGradings(call, works.length)
    batch.details.questionId = questionId
    // Object.assign copies undefined values too, so choosing no reference answer also removes the
    // earlier one from the works.
    for (const work of works) Object.assign(work, { questionId, scoreSetting })
    gradeWhenReady(call, answer, works)
  }),

  route('POST', `${record}/batchCheck`, (call) => {
    // Works in another status are passed over without an error, so a mixed selection is fine.
    for (const work of chosen(call)) if (work.status === 'Corrected') work.status = 'Checked'
  }),

  route('POST', `${record}/batchCancelCheck`, (call) => {
    // Goes back only from 'Checked', so a failed or waiting work can't become 'Corrected' this
    // way.
    for (const work of chosen(call)) if (work.status === 'Checked') work.status = 'Corrected'
  }),

  route('POST', `${homework}/batchSetExcellent`, (call) => {
    for (const work of chosen(call)) if (isGraded(work)) work.isExcellent = true
  }),

  route('GET', '/user/smartGrading/aggregation/hasCorrected/:homeworkId', (call) => {
    const { id: homeworkId } = smartHomework.find(call, call.params.homeworkId)
    return worksIn(call.state, smartWorks, { homeworkId }).some(isGraded)
  }),

  route('POST', '/user/smartGrading/export/homework/:homeworkId/excel/base64', (call) => {
    const rows = resultRows(call.state, smartHomework.find(call, call.params.homeworkId))
    // A table with a single row counts as empty; two rows are the least that is exported.
    if (rows.length < 2) throw new Refusal(1002, '没有可导出的批改记录')
    return tableInBase64('成绩明细', rows)
  }),
]

export function smartSubmitInfo(
  call: TeacherCall & WithBody<SmartSubmitInfoQuery>,
  given: Homework<SmartDetails>,
): SmartHomeworkSubmitInfo {
  const { studentName, status, sortType } = call.body
  // Translates the status to the numbers of the shared list: 1 becomes 2 and 2 becomes 1. A
  // missing status gives NaN, which finds no entry, so type stays undefined.
  const search = { studentName, sortType, type: types[Number(status) as SubmitStatus] }
  const { students, ...counts } = submitInfoOf(call.state, given, smartWorks, search, () => null)
  return {
    ...counts,
    submittedList: students.map(({ id: studentId, name: studentName, studentNo, answerId }) => {
      const pupil = { studentId, studentName, studentNo }
      const work = smartWorks(call.state).get(answerId ?? undefined)
      // The pupil's fields are spread last, so the name and number from the list of students win
      // over those in the work's record.
      return work ? { ...toRecord(call, work), ...pupil } : { ...pupil, status: 'UnSubmit' }
    }),
  }
}

/** The settings of their homework may have changed since the works were handed in. */
function gradeAgain(call: TeacherCall, works: SmartWork[]) {
  for (const work of works) {
    // A free work has no homework to ask and keeps the settings it was given.
    if (work.homeworkId) Object.assign(work, gradingOf(smartHomework.find(call, work.homeworkId)))
  }
  gradeOneByOne(call, works, smartGrader)
}

function chosen(call: TeacherCall & { body: { answerIds: unknown } }): SmartWork[] {
  // The set drops repeated ids, so a work is charged and graded once: 'a', 'a', 'b' gives two
  // works, in the order of their first mention.
  const ids = new Set(listOf(call.body.answerIds).map(text))
  if (!ids.size) throw new Refusal(400, '请选择作业')
  return [...ids].map((id) => findWork(call, smartWorks, id))
}
