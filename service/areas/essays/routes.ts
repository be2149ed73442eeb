/*
 * Answers the calls on essays and their batches, from submission through progress and lists to
 * results and regrading. A submission is checked first, then takes gradings from the teacher's
 * quota, and only then is a batch stored with its essays and handed to startGrading. The reply
 * doesn't wait for the grading, so clients ask again for status and results. Regrading keeps the
 * same order: checks, quota, grading.
 */
import { checkLanguage } from '@service/areas/questions/validation'
import { listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { pageOf } from '@service/core/paging'
import { remainingGradings, takeGradings } from '@service/school/quota'
import { route } from '@service/school/route'
import { fingerprintOf, readUploads } from '@service/school/works/uploads'
import { checkOwnsWork, deleteWork, freeWorks, inBatch, worksIn } from '@service/school/works/works'
import { startGrading } from './grading'
import { essayBatches, essays, findEssay, newEssay, readEssay } from './records'
import { toFullEssay, toListEssay } from './replies'
import { readStandard } from './standard'

const record = '/user/record/info'

export const essayRoutes = [
  route('GET', `${record}/batch/:id`, (call) => essayBatches.progress(call, call.params.id)),

  route('DELETE', `${record}/batch/:id`, (call) => essayBatches.delete(call, call.params.id)),

  route('GET', `${record}/today/submit`, (call) => ({
    remainNum: remainingGradings(call),
  })),

  route('POST', '/user/zw/info/batch/submit', (call) => {
    const { state, teacher, body } = call
    const subject = checkLanguage(body.zwType)
    const standard = readStandard(call)
    const uploads = readUploads(call, body.zwList, '作文')
    const fingerprint = fingerprintOf(body.zwList)
    // Compared only with the teacher's own batches, and before takeGradings, so that a refused
    // repeat costs nothing.
    if (essayBatches.ownedBy(call).some(({ details }) => details.fingerprint === fingerprint)) {
      throw new Refusal(2027, '这些作文已经提交过了，请勿重复提交')
    }
    // The last step that can refuse for lack of quota, so it stands before anything is stored:
    // with 5 gradings left and 6 uploads, no batch is left behind.
    takeGradings(call, uploads.length)
    const batch = essayBatches.add(call, teacher.id, { subject, standard, fingerprint })
    const added = uploads.map(({ name, pages }) =>
      essays(state).add(newEssay(inBatch(batch, name), subject, pages)),
    )
    startGrading(call, added, standard)
  }),

  route('GET', `${record}/page/:batchId`, (call) => {
    const batchId = essayBatches.find(call, call.params.batchId).id
    return worksIn(call.state, essays, { batchId }).map((essay) => toListEssay(call, essay))
  }),

  route('POST', `${record}/page`, (call) => {
    const name = text(call.body.name).trim().toLowerCase()
    // An empty name finds every free essay, since includes('') is true.
    const found = freeWorks(call, essays).filter((essay) => essay.name.toLowerCase().includes(name))
    const { records, ...page } = pageOf(found, call.body)
    return { ...page, records: records.map((essay) => toListEssay(call, essay)) }
  }),

  route('GET', `${record}/scoreStatus/:id`, (call) => {
    const { status, correctResult } = findEssay(call, call.params.id)
    return { status, userScore: correctResult?.userScore ?? null }
  }),

  route('POST', `${record}/updateName/:id`, (call) => {
    const essay = findEssay(call, call.params.id)
    // The name is held on the essay and again in its answer, and both have to change together.
    essay.name = essay.answer.name = text(call.body.name)
  }),

  route('DELETE', `${record}/:id`, (call) => {
    deleteWork(call, essays, findEssay(call, call.params.id))
  }),

  ...([`${record}/result/v2/:id`, `${record}/result/:id`] as const).map((path) =>
    route('GET', path, (call) => toFullEssay(call, readEssay(call, call.params.id))),
  ),

  route('POST', '/user/zw/info/reCorrectByQuestion', (call) => {
    const { body } = call
    const batch = text(body.batchId) ? essayBatches.find(call, text(body.batchId)) : undefined
    // The set drops repeated ids, so a, a, b takes two gradings and no essay is graded twice in
    // one run.
    const ids = new Set(listOf(body.answerIds).map(text))
    const chosen = [...ids].map((id) => findEssay(call, id))
    if (!chosen.length) throw new Refusal(400, '请选择需要重批的作文')
    // Finding an essay is not enough to regrade it. All the chosen ones must pass before the quota
    // or the batch is touched.
    for (const essay of chosen) checkOwnsWork(call, essay)
    const standard = readStandard(call)
    takeGradings(call, chosen.length)
    // Replaced only once the quota has allowed the run, so a refusal leaves the batch with its old
    // standard.
    if (batch) batch.details.standard = standard
    startGrading(call, chosen, standard)
  }),
]
