import { essayHomework, essayHomeworkFields } from '@service/areas/essays/homework'
import { wordHomework, wordHomeworkFields } from '@service/areas/words/homework'
import { Refusal } from '@service/core/http/refusal'
import { classNames } from '@service/school/classes'
import { allHomework, maySeeHomework } from '@service/school/homework/homework'
import { openRoute } from '@service/school/route'
import { sessionOf } from '@service/school/sessions'

export const recordRoutes = [
  /** Anybody may ask, but only the teachers of the class learn more than an invitation tells. */
  openRoute('GET', '/user/homework/manage/:homeworkId', (call) => {
    const { state, params, token } = call
    const homework = allHomework(state).get(params.homeworkId)
    if (!homework) throw new Refusal(1002, '内容不存在或已被删除')
    const { id, name, createTime } = homework
    const signedIn = sessionOf(call, token)
    if (!signedIn || !maySeeHomework({ ...call, ...signedIn }, homework)) {
      return { id, name, createTime }
    }

    const { creatorId, classId, publishTime, deadline, remindTime, settings } = homework
    const shared = {
      id,
      name,
      createTime,
      creatorId,
      classId,
      publishTime,
      deadline,
      remindTime,
      settings,
      ...classNames(state, classId),
    }
    if (homework.kind === essayHomework.name) {
      return { ...shared, ...essayHomeworkFields(essayHomework.find({ ...call, ...signedIn }, id)) }
    }
    return {
      ...shared,
      ...wordHomeworkFields(state, wordHomework.find({ ...call, ...signedIn }, id)),
    }
  }),
]
