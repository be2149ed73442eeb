import type { ZcBatchRecord } from '@/api/home/gradingBatches'
import { withHost } from '@service/school/works/pages'
import { listOf, text } from '@service/core/http/fields'
import { Refusal, route, type TeacherCall } from '@service/core/http/router'
import { wordGrader, type WordWork } from '@service/school/works/exercises'
import { gradeInTurn } from '@service/school/works/grading'
import {
  findOwnBatch,
  findOwnWork,
  freeWorks,
  removeWork,
  worksIn,
} from '@service/school/works/works'
import { batchRoutes } from '@service/school/works/batchRoutes'
import { pageOf } from '@service/core/paging'
import { takeGradings } from '@service/school/quota'

/** Sheets of word exercises that were handed in without a class. */
export const wordWorkRoutes = [
  ...batchRoutes('wordWorks', {
    progress: '/user/zc/v2/record/batchProgress',
    deletion: '/user/zc/v2/record/deleteBatch',
  }),

  route('POST', '/user/zc/record/listByBatchId/:id', (call) => worksOfBatch(call)),

  route('GET', '/user/zc/record/listByBatchIdV2/:id', (call) => worksOfBatch(call)),

  route('POST', '/user/zc/v2/record/page', (call) => {
    const { records, ...page } = pageOf(freeWorks(call.state.wordWorks, call), call.body)
    return { ...page, records: records.map((work) => toRecord(call, work)) }
  }),

  route('POST', '/user/zc/record/status/:id', (call) => findWork(call).status),

  route('POST', '/user/zc/record/updateName/:id', (call) => {
    findWork(call).name = text(call.body.name)
  }),

  route('DELETE', '/user/zc/v2/record/delete/:id', (call) => {
    removeWork(call.state.wordWorks, findWork(call))
  }),

  route('POST', '/user/zc/submit/reCorrectZc/:id', (call) => regrade(call, [call.params.id])),

  route('POST', '/user/zc/submit/reCorrectZcAll', (call) =>
    regrade(call, listOf(call.body.zcAnswerIds).map(text)),
  ),
]

const findWork = (call: TeacherCall, id = call.params.id) =>
  findOwnWork(call.state.wordWorks, call, id)

function worksOfBatch(call: TeacherCall) {
  const { wordWorks } = call.state
  const { id: batchId } = findOwnBatch(wordWorks, call, call.params.id)
  return worksIn(wordWorks, { batchId }).map((work) => toRecord(call, work))
}

function regrade(call: TeacherCall, ids: string[]) {
  const works = [...new Set(ids)].map((id) => findWork(call, id))
  if (!works.length) throw new Refusal(400, '请选择需要重批的字词')
  takeGradings(call, works.length)
  gradeInTurn(call, works, wordGrader)
}

const toRecord = (call: TeacherCall, work: WordWork): ZcBatchRecord => {
  const { id, batchId, name, status, createTime, quesType, userImgAnswerList } = work
  const answer = { userImgAnswerList: withHost(call, userImgAnswerList) }
  return { id, batchId, name, status, createTime, quesType, answer }
}
