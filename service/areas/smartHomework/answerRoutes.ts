import type { ReferenceAnswer } from '@/api/smartGrading/referenceAnswers'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { latestFirst, pageOf } from '@service/core/paging'
import { route } from '@service/school/route'
import { smartHomework } from './homework'
import { gradeWaiting } from './intake'
import {
  findReferenceAnswer,
  referenceAnswers,
  saveReferenceAnswer,
  withAnswerHost,
} from './referenceAnswers'

const path = '/user/smartGrading/question'

export const answerRoutes = [
  route('POST', `${path}/create`, (call) => {
    const answer = saveReferenceAnswer(call, call.body as ReferenceAnswer, undefined, () =>
      gradeWaiting(call, answer.id),
    )
    return answer.id
  }),

  route('POST', `${path}/updateAndAnalysis/:id`, (call) => {
    const stored = findReferenceAnswer(call, call.params.id)
    saveReferenceAnswer(call, call.body as ReferenceAnswer, stored, () =>
      gradeWaiting(call, stored.id),
    )
  }),

  route('GET', `${path}/get/:id`, (call) =>
    withAnswerHost(call, findReferenceAnswer(call, call.params.id)),
  ),

  route('POST', `${path}/page`, (call) => {
    const name = text(call.body.name).trim()
    const own = referenceAnswers(call.state).filter(
      (answer) => answer.userId === call.teacher.id && (answer.name ?? '').includes(name),
    )
    const { records, ...page } = pageOf(own.sort(latestFirst), call.body)
    return { ...page, records: records.map((answer) => withAnswerHost(call, answer)) }
  }),

  route('GET', `${path}/analysisStatus/:id`, (call) => {
    const { id } = call.params
    const isGiven = smartHomework.visibleTo(call).some(({ details }) => details.questionId === id)
    const answer = isGiven ? referenceAnswers(call.state).get(id) : findReferenceAnswer(call, id)
    if (!answer) throw new Refusal(1002, '参考答案不存在或已被删除')
    return answer.analysisStatus ?? ''
  }),
]
