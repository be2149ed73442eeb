/*
 * Gives out the records of works, one by one or for a whole batch, and exports many works at a
 * time. `toRecord` shapes a work for the batch list here and for the detail page in
 * resultRoutes.ts, so a change to it shows in both. For an export, `namedWorks` turns the request
 * into works, and `exportSmart` hands them to `exportWorks` with callbacks for the report and its
 * topic.
 */
import type { AnswerStatusAndScore, SmartAnswerRecord } from '@/api/smartGrading/smartWorks'
import { listOf, text } from '@service/core/http/fields'
import { allHomework } from '@service/school/homework/homework'
import { route, type TeacherCall } from '@service/school/route'
import { withHost } from '@service/school/works/pages'
import { exportWorks, groupedWorks, type ExportFormat } from '@service/school/works/workExports'
import { findWork, isGraded, worksIn } from '@service/school/works/works'
import { homeworkExportPreferences } from './exportPreferences'
import { smartBatches, smartWorks, type SmartWork } from './records'
import { referenceAnswers, withAnswerHost } from './referenceAnswers'
import { scoreOf, smartReport } from './report'
import { picturesOf } from './sheetPictures'

export const smartRoutes = [
  route('GET', '/user/smartGrading/record/batch/progress/:id', (call) =>
    smartBatches.progress(call, call.params.id),
  ),

  route('DELETE', '/user/smartGrading/record/batch/:id', (call) =>
    smartBatches.delete(call, call.params.id),
  ),

  route('GET', '/user/smartGrading/record/listByBatchId/:id', (call) => {
    const batch = smartBatches.find(call, call.params.id)
    // A batch without a reference answer is answered with null below, while the detail page of a
    // single work leaves `questionVO` undefined.
    const answer = referenceAnswers(call.state).get(batch.details.questionId)
    const works = worksIn(call.state, smartWorks, { batchId: batch.id })
    return {
      answerList: works.map((work) => toRecord(call, work)),
      questionVO: answer ? withAnswerHost(call, answer) : null,
    }
  }),

  route('GET', '/user/smartGrading/record/statusAndScore/:id', (call): AnswerStatusAndScore => {
    // Sends only the status, the score and the reason for a failure, without the pages or the
    // feedback.
    const work = findWork(call, smartWorks, call.params.id)
    return {
      status: work.status,
      userScore: scoreOf(work),
      failureReason: work.correctResult?.failure_reason,
    }
  }),

  route('POST', '/user/smartGrading/export/word/batch', (call) =>
    exportSmart(call, namedWorks(call), 'docx'),
  ),

  route('POST', '/user/smartGrading/export/pdf/batch', (call) =>
    exportSmart(call, namedWorks(call), 'pdf'),
  ),
]

/**
 * The fields come straight from the request and may hold anything, so they are unknown until
 * `namedWorks` converts them.
 */
type Target = { answerIds?: unknown; batchId?: unknown; homeworkId?: unknown }

/** The works that a request names, one by one or as a whole batch or homework. */
function namedWorks(call: TeacherCall & { body: Target }): SmartWork[] {
  const { answerIds } = call.body
  // An empty array is truthy, so `[]` names no works at all and doesn't fall through to the batch
  // or homework. Each id is looked up for the calling teacher, and a single refusal stops the
  // whole export.
  return answerIds
    ? listOf(answerIds).map((id) => findWork(call, smartWorks, text(id)))
    : groupedWorks(call, smartWorks, call.body)
}

function exportSmart(call: TeacherCall, works: SmartWork[], format: ExportFormat) {
  const { state, teacher } = call
  // Read once, so that the report and the arrangement follow the same preferences.
  const config = homeworkExportPreferences.of(state, teacher.id)
  exportWorks(call, {
    title: '作业批改报告',
    format,
    works,
    report: (title, graded) => smartReport(state, title, graded, config.score),
    arrangement: {
      config,
      // Homework gives its name as the topic. A free work takes the `questionName` of its batch,
      // which is searched among the caller's own batches; if none matches, the topic is undefined.
      topicOf: ({ batchId, homeworkId }) =>
        homeworkId
          ? allHomework(state).get(homeworkId)?.name
          : smartBatches.ownedBy(call).find(({ id }) => id === batchId)?.details.questionName,
    },
  })
}

/** What the lists say of a work; its result page reads more: see resultRoutes.ts. */
export function toRecord(call: TeacherCall, work: SmartWork): SmartAnswerRecord {
  const { id, batchId, name, status, createTime, subject, scoreSetting } = work
  const userImgAnswerList = withHost(call, work.userImgAnswerList)
  const answer = { name, subject, scoreSetting, userImgAnswerList, score: scoreOf(work) }
  // Stays undefined while the work has no result. The marked pages are added only once it is
  // graded; until then the spread of `false` adds nothing.
  const correctResult = work.correctResult && {
    ...work.correctResult,
    ...(isGraded(work) && {
      userImgAnswerList: withHost(call, picturesOf(call.state, work).marked),
    }),
  }
  // `id` and `answerId` are the same value under two names. An empty `questionId` is sent as
  // undefined.
  return {
    id,
    answerId: id,
    batchId,
    name,
    status,
    createTime,
    userId: work.userId,
    homeworkId: work.homeworkId,
    studentId: work.pupilId,
    isExcellent: work.isExcellent,
    smartGradingQuestionId: work.questionId || undefined,
    answer,
    correctResult,
  }
}
