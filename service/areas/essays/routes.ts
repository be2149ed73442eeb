import type { AnswerImage } from '@/api/essays/essays'
import { startGrading } from './grading'
import { findPage } from '@service/school/works/pages'
import { addBatch, findEssay, readEssay, type NewEssay } from './records'
import { sentEssay, sentRecord } from './replies'
import { checkLanguage, readStandard } from './standard'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal, route, type TeacherCall } from '@service/core/http/router'
import { findOwnBatch, freeWorks, removeWork, worksIn } from '@service/school/works/works'
import { batchRoutes } from '@service/school/works/batchRoutes'
import { pageOf } from '@service/core/paging'
import { remainingGradings, takeGradings } from '@service/school/quota'

const record = '/user/record/info'

export const essayRoutes = [
  ...batchRoutes('essays', {
    progress: `${record}/batch`,
    deletion: `${record}/batch`,
  }),

  route('GET', `${record}/today/submit`, (call) => ({
    remainNum: remainingGradings(call),
  })),

  route('POST', '/user/zw/info/batch/submit', (call) => {
    const { state, clock, teacher, body } = call
    const subject = checkLanguage(body.zwType)
    const standard = readStandard(call)
    const essays = listOf(body.zwList).map((work, index) => readWork(call, work, index + 1))
    if (!essays.length) throw new Refusal(400, '请上传作文图片')
    // A remark that was changed in between makes no new works of them.
    const fingerprint = JSON.stringify(body.zwList, ['_id', 'userImgAnswerList', 'imgUrl'])
    const isKnown = [...state.essays.batches.values()].some(
      (batch) => batch.teacherId === teacher.id && batch.fingerprint === fingerprint,
    )
    if (isKnown) throw new Refusal(2027, '这些作文已经提交过了，请勿重复提交')
    takeGradings(call, essays.length)
    const batch = { teacherId: teacher.id, subject, standard, fingerprint }
    startGrading(call, addBatch(call, clock.now(), batch, essays), standard)
  }),

  route('GET', `${record}/page/:batchId`, (call) => {
    const { essays } = call.state
    const { id: batchId } = findOwnBatch(essays, call, call.params.batchId)
    return worksIn(essays, { batchId }).map((essay) => sentRecord(call, essay))
  }),

  route('POST', `${record}/page`, (call) => {
    const { records, ...page } = pageOf(freeWorks(call.state.essays, call), call.body)
    return { ...page, records: records.map((essay) => sentRecord(call, essay)) }
  }),

  route('GET', `${record}/scoreStatus/:id`, (call) => {
    const { status, correctResult } = findEssay(call, call.params.id)
    return { status, userScore: correctResult?.userScore ?? null }
  }),

  route('POST', `${record}/updateName/:id`, (call) => {
    const essay = findEssay(call, call.params.id)
    essay.name = essay.answer.name = text(call.body.name)
  }),

  route('DELETE', `${record}/:id`, (call) => {
    removeWork(call.state.essays, findEssay(call, call.params.id))
  }),

  ...([`${record}/result/v2/:id`, `${record}/result/:id`] as const).map((path) =>
    route('GET', path, (call) => sentEssay(call, readEssay(call, call.params.id))),
  ),

  route('POST', '/user/zw/info/reCorrectByQuestion', (call) => {
    const { body } = call
    const batch = text(body.batchId)
      ? findOwnBatch(call.state.essays, call, text(body.batchId))
      : undefined
    const ids = new Set(listOf(body.answerIds).map(text))
    const essays = [...ids].map((id) => findEssay(call, id))
    if (!essays.length) throw new Refusal(400, '请选择需要重批的作文')
    const standard = readStandard(call)
    takeGradings(call, essays.length)
    if (batch) batch.standard = standard
    startGrading(call, essays, standard)
  }),
]

function readWork(call: TeacherCall, value: unknown, position: number): NewEssay {
  const work = fieldsOf(value)
  const pages = listOf(work.userImgAnswerList).map((page) => {
    const found = findPage(call, text((page as AnswerImage | null)?.imgUrl))
    if (!found) throw new Refusal(400, `第${position}篇作文的图片无法读取，请重新上传`)
    return found
  })
  if (!pages.length) throw new Refusal(400, `第${position}篇作文未上传图片`)
  return { name: text(work.name), userImgAnswerList: pages }
}
