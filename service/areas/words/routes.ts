/*
 * Serves the teacher's calls on word sheets and their batches: progress, lists, renaming,
 * deletion, grading again and PDF reports. Sheets are found through the calling teacher and leave
 * as records made by `toRecord`, or as one report through `exportWords`. Grading again runs
 * through `regrade`, whether for one sheet or many.
 */
import type { ZcBatchRecord } from '@/api/words/wordWorks'
import { listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { pageOf } from '@service/core/paging'
import { takeGradings } from '@service/school/quota'
import { route, type TeacherCall } from '@service/school/route'
import { gradeOneByOne } from '@service/school/works/grading'
import { withHost } from '@service/school/works/pages'
import { chosenWorks, exportWorks, groupedWorks } from '@service/school/works/workExports'
import {
  checkOwnsWork,
  deleteWork,
  findWork,
  freeWorks,
  isGraded,
  worksIn,
} from '@service/school/works/works'
import { wordBatches, wordGrader, wordWorks, type WordWork } from './records'
import { wordReport } from './report'
import { scoreOf } from './verdicts'

export const wordRoutes = [
  route('GET', '/user/zc/v2/record/batchProgress/:id', (call) =>
    wordBatches.progress(call, call.params.id),
  ),

  route('DELETE', '/user/zc/v2/record/deleteBatch/:id', (call) =>
    wordBatches.delete(call, call.params.id),
  ),

  route('POST', '/user/zc/record/listByBatchId/:id', (call) => listBatch(call, call.params.id)),

  route('GET', '/user/zc/record/listByBatchIdV2/:id', (call) => listBatch(call, call.params.id)),

  route('POST', '/user/zc/v2/record/page', (call) => {
    // The page is cut first, so only its own sheets are turned into records.
    const { records, ...page } = pageOf(freeWorks(call, wordWorks), call.body)
    return { ...page, records: records.map((work) => toRecord(call, work)) }
  }),

  route(
    'POST',
    '/user/zc/record/status/:id',
    (call) => findWork(call, wordWorks, call.params.id).status,
  ),

  route('POST', '/user/zc/record/updateName/:id', (call) => {
    // An empty name is accepted; `toRecord` then answers null for it.
    findWork(call, wordWorks, call.params.id).name = text(call.body.name)
  }),

  route('DELETE', '/user/zc/v2/record/delete/:id', (call) => {
    deleteWork(call, wordWorks, findWork(call, wordWorks, call.params.id))
  }),

  route('POST', '/user/zc/submit/reCorrectZc/:id', (call) => regrade(call, [call.params.id])),

  route('POST', '/user/zc/submit/reCorrectZcAll', (call) =>
    regrade(call, listOf(call.body.zcAnswerIds).map(text)),
  ),

  route('POST', '/user/zc/export/batchByIds', (call) =>
    exportWords(
      call,
      listOf(call.body.zcAnswerIds).map((id) => findWork(call, wordWorks, text(id))),
    ),
  ),

  route('POST', '/user/zc/v2/export/batchByIds', (call) =>
    exportWords(call, chosenWorks(call, wordWorks, call.body)),
  ),

  route('GET', '/user/zc/v2/export/batch/:batchId', (call) =>
    exportWords(call, groupedWorks(call, wordWorks, call.params)),
  ),

  route('GET', '/user/zc/export/class/:homeworkId', (call) =>
    exportWords(call, groupedWorks(call, wordWorks, call.params)),
  ),
]

/**
 * Looks the batch up for this teacher before collecting its sheets. The call for a question's
 * latest batch uses it too, so a change here shows in both.
 */
export function listBatch(call: TeacherCall, id: string) {
  const batchId = wordBatches.find(call, id).id
  return worksIn(call.state, wordWorks, { batchId }).map((work) => toRecord(call, work))
}

function regrade(call: TeacherCall, ids: string[]) {
  // An id sent twice counts once: for a, a, b two sheets are graded and two gradings are taken.
  const works = [...new Set(ids)].map((id) => findWork(call, wordWorks, id))
  if (!works.length) throw new Refusal(400, '请选择需要重批的字词')
  // Every sheet is checked before any grading is taken, so one that fails the check stops the
  // whole request at no cost.
  for (const work of works) checkOwnsWork(call, work)
  // Taken before grading starts: if this throws, no sheet has been touched.
  takeGradings(call, works.length)
  gradeOneByOne(call, works, wordGrader)
}

/**
 * The four export routes differ only in how they pick their sheets; title, format and report are
 * settled here.
 */
const exportWords = (call: TeacherCall, works: WordWork[]) =>
  exportWorks(call, {
    title: '字词批改报告',
    format: 'pdf',
    works,
    // The report is built from the sheets that `exportWorks` hands back, not from `works`
    // directly.
    report: (title, graded) => wordReport(call.state, title, graded),
  })

function toRecord(call: TeacherCall, work: WordWork): ZcBatchRecord {
  const { id, batchId, name, status, createTime, quesType, userImgAnswerList } = work
  const answer = { userImgAnswerList: withHost(call, userImgAnswerList) }
  // A sheet that isn't graded goes out without `correctResult`, so no score is shown for it.
  const correctResult = isGraded(work) ? { userScore: scoreOf(work) } : undefined
  return { id, batchId, name: name || null, status, createTime, quesType, answer, correctResult }
}
