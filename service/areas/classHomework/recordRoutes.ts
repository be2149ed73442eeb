/*
 * Changes and shows a single homework. A change lays the sent fields over the stored ones, and is
 * open to essay and word homework only. Reading works for other kinds too and has two levels: a
 * few fields for everybody, and the full record, with the fields of its kind, for a signed-in
 * teacher who may see the homework.
 */
import { changeQuestion, essayHomework, essayHomeworkFields } from '@service/areas/essays/homework'
import { wordHomework, wordHomeworkFields } from '@service/areas/words/homework'
import { fieldsOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { classNames } from '@service/school/classes'
import { allHomework, findHomework, maySeeHomework } from '@service/school/homework/homework'
import { readPublishParams } from '@service/school/homework/publishing'
import { openRoute, route } from '@service/school/route'
import { sessionOf } from '@service/school/sessions'

export const recordRoutes = [
  /** Whatever the app doesn't send stays as it is. */
  route('PUT', '/user/homework/manage/:homeworkId', (call) => {
    const { body, params } = call
    const kinds = [essayHomework.name, wordHomework.name]
    const homework = findHomework(call, params.homeworkId, kinds)
    const name = text(body.name).trim()
    if (!name) throw new Refusal(400, '请输入作业名称')
    // Merged one level deep: a key that is sent replaces its stored value whole, and the other
    // keys stay.
    const settings = { ...homework.settings, ...fieldsOf<object>(body.settings) }
    // Worked out before anything is written, so that an error here leaves both the question and
    // the homework as they were.
    const changes = { name, ...readPublishParams({ ...homework, ...body, settings }) }
    if (homework.kind === essayHomework.name) {
      changeQuestion(essayHomework.find(call, homework.id), body.questionInfo)
    }
    // Writes into the stored row itself, and takes over only the name and the publishing fields,
    // not whatever else the body holds.
    Object.assign(homework, changes)
    return { id: homework.id, name }
  }),

  /** Anybody may ask, but only the teachers of the class learn more than an invitation tells. */
  openRoute('GET', '/user/homework/manage/:homeworkId', (call) => {
    const { state, params, token } = call
    const homework = allHomework(state).get(params.homeworkId)
    if (!homework) throw new Refusal(1002, '内容不存在或已被删除')
    const { id, name, createTime } = homework
    const signedIn = sessionOf(call, token)
    // An open route has no signed-in teacher in its `call`, so the session's data is spread in
    // here and for the `find` calls below.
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
    if (homework.kind === wordHomework.name) {
      const fields = wordHomeworkFields(state, wordHomework.find({ ...call, ...signedIn }, id))
      return { ...shared, ...fields }
    }
    // Homework of any other kind is answered with the common fields alone.
    return shared
  }),
]
