import type { ReferenceAnswer } from '@/api/smartGrading/referenceAnswers'
import { localTime } from '@service/core/clock'
import { Refusal } from '@service/core/http/refusal'
import type { Call } from '@service/core/http/router'
import type { JobContext } from '@service/core/service'
import { defineTable } from '@service/core/tables'
import { teachers, type TeacherContext } from '@service/school/teachers'

export interface StoredAnswer extends ReferenceAnswer {
  id: string
  userId: string
  createTime: string
}

export const referenceAnswers = defineTable<StoredAnswer>({ belongsTo: { userId: teachers } })

/** As the app reads it: the samples' pictures are stored without the service's host. */
export function withAnswerHost<T extends ReferenceAnswer>(
  { urlOf }: Pick<Call, 'urlOf'>,
  answer: T,
): T {
  const { contentJson } = answer
  const complete = (json: string) =>
    json.replace(/"(\/cdn\/[^"]+)"/g, (_, path) => JSON.stringify(urlOf(path)))
  const isText = typeof contentJson === 'string'
  return {
    ...answer,
    contentJson: isText
      ? complete(contentJson)
      : JSON.parse(complete(JSON.stringify(contentJson ?? null))),
  }
}

export function findReferenceAnswer({ state, teacher }: TeacherContext, id: string): StoredAnswer {
  const answer = referenceAnswers(state).get(id)
  if (answer?.userId !== teacher.id) throw new Refusal(1002, '参考答案不存在或已被删除')
  return answer
}

const analysisTime = 8000

/** On a name with this text the analysis fails, so that the app can be tried with it. */
const unreadable = '模糊'

/** Stores a reference answer and reads it for some seconds. `done` is told when that is over. */
export function saveReferenceAnswer(
  context: JobContext & TeacherContext,
  fields: ReferenceAnswer,
  stored?: StoredAnswer,
  done?: () => void,
): StoredAnswer {
  const { state, clock, teacher } = context
  const now = localTime(clock.now())
  const changes = {
    ...fields,
    userId: teacher.id,
    analysisStatus: 'Analysis',
    remark: '',
    updateTime: now,
  }
  const answer = stored
    ? // A co-teacher who edits the homework doesn't take it over.
      Object.assign(stored, changes, { id: stored.id, userId: stored.userId })
    : referenceAnswers(state).add({ ...changes, createTime: now })
  clock.after(analysisTime, () => {
    const isReadable = !answer.name?.includes(unreadable)
    answer.analysisStatus = isReadable ? 'Finished' : 'Fail'
    answer.remark = isReadable ? '' : '图片模糊，请重新上传参考答案'
    done?.()
  })
  return answer
}
