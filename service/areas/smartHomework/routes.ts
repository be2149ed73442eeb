import type { AnswerStatusAndScore, SmartAnswerRecord } from '@/api/home/gradingBatches'
import { withHost } from '@service/school/works/pages'
import { route, type TeacherCall } from '@service/core/http/router'
import type { SmartWork } from '@service/school/works/exercises'
import { findOwnBatch, findOwnWork, worksIn } from '@service/school/works/works'
import { batchRoutes } from '@service/school/works/batchRoutes'

const record = '/user/smartGrading/record'

/** Homework pages that were handed in without a class, to be graded by AI. */
export const smartWorkRoutes = [
  ...batchRoutes('smartWorks', {
    progress: `${record}/batch/progress`,
    deletion: `${record}/batch`,
  }),

  route('GET', `${record}/listByBatchId/:id`, (call) => {
    const { smartWorks } = call.state
    const { id: batchId, questionName, subject } = findOwnBatch(smartWorks, call, call.params.id)
    return {
      answerList: worksIn(smartWorks, { batchId }).map((work) => toRecord(call, work)),
      questionVO: questionName ? { name: questionName, subject } : null,
    }
  }),

  route('GET', `${record}/statusAndScore/:id`, (call): AnswerStatusAndScore => {
    const { status, correctResult } = findOwnWork(call.state.smartWorks, call, call.params.id)
    return {
      status,
      userScore: correctResult?.scoring_summary?.score,
      failureReason: correctResult?.failure_reason,
    }
  }),
]

function toRecord(call: TeacherCall, work: SmartWork): SmartAnswerRecord {
  const { id, batchId, name, status, createTime, subject, scoreSetting, correctResult } = work
  const userImgAnswerList = withHost(call, work.userImgAnswerList)
  return {
    ...{ id, answerId: id, batchId, name, status, createTime },
    answer: { name, subject, scoreSetting, userImgAnswerList },
    correctResult,
  }
}
