import { localTime } from '@service/core/clock'
import { Refusal } from '@service/core/http/refusal'
import type { Route } from '@service/core/http/router'
import type { Context } from '@service/core/service'
import { scoreRecords } from './sheets'

/** Parents open their child's scores in the companion mini program, and may sign them. */
export function readScoresAsParent({ state, clock }: Context, recordId: string, signs = false) {
  const record = scoreRecords(state).get(recordId)
  if (!record) throw new Refusal(1002, '该学生的成绩不存在或已被删除')
  const time = localTime(clock.now())
  record.viewTime ??= time
  if (signs) record.signature ??= { url: '/cdn/inReplies/signature.svg', time }
}

/** No call of the app: it stands in for the mini program, which doesn't run here. */
export const familyRoute: Route = {
  method: 'POST',
  path: '/family/score-record/:recordId/read',
  handle: (call) => readScoresAsParent(call, call.params.recordId, call.body.signs === true),
}
