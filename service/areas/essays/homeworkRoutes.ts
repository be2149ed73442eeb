import type { NewEssayHomework, PupilFilter } from '@/api/homework/homework'
import type { EssayQuestion } from '@/api/questions/questions'
import { checkFullScore, checkLanguage } from '@service/areas/questions/validation'
import { fieldsOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { findClass } from '@service/school/classes'
import { allHomework } from '@service/school/homework/homework'
import { readClasses, readPublishParams } from '@service/school/homework/publishing'
import { openRoute, route } from '@service/school/route'
import { worksIn } from '@service/school/works/works'
import { essayHomework } from './homework'
import { essays } from './records'

const submitted: typeof PupilFilter.submitted = 2

export const essayHomeworkRoutes = [
  /** Creates one homework for each class and returns the first. */
  route('POST', '/user/homework/manage/createV2', (call) => {
    const chosen = readClasses(call, call.body.classIds)
    const fields = readHomework(call.body.homeworkInfo)
    const [first] = chosen.map(({ id: classId }) =>
      essayHomework.add(call, { ...structuredClone(fields), classId, creatorId: call.teacher.id }),
    )
    return { homeworkId: first.id, classId: first.classId }
  }),

  route('POST', '/user/homework/manage/list/:classId', (call) => {
    const { id: classId } = findClass(call, call.params.classId)
    return essayHomework
      .visibleTo(call)
      .filter((homework) => homework.classId === classId)
      .map(({ id, name, createTime, details: { subject, questionInfo } }) => ({
        id,
        name,
        subject,
        questionInfo: questionInfo && { writingRequest: questionInfo.writingRequest },
        createTime,
      }))
  }),

  /** Anybody may ask, so it tells no more than an invitation does. */
  openRoute('GET', '/user/homework/manage/:homeworkId', ({ state, params }) => {
    const homework = allHomework(state).get(params.homeworkId)
    if (!homework) throw new Refusal(1002, '内容不存在或已被删除')
    const { id, name, createTime } = homework
    return { id, name, createTime }
  }),

  /** Serves only the filter that the app uses. */
  route('POST', '/user/homework/manage/submitInfo/:homeworkId', (call) => {
    const { id: homeworkId } = essayHomework.find(call, call.params.homeworkId)
    if (call.body.type !== submitted) throw new Refusal(400, '查询类型不正确')
    return worksIn(call.state, essays, { homeworkId })
      .filter(({ name }) => name.includes(text(call.body.studentName)))
      .map(({ id, name, status }) => ({ answerId: id, name, status }))
  }),
]

function readHomework(value: unknown) {
  const info = fieldsOf<NewEssayHomework['homeworkInfo']>(value)
  const questionInfo = info.questionInfo as EssayQuestion | null
  const name = text(info.name).trim() || questionInfo?.name
  if (!name) throw new Refusal(400, '请输入作业名称')
  checkFullScore(questionInfo?.score)
  const subject = checkLanguage(info.subject ?? questionInfo?.subject)
  return { ...readPublishParams(info), name, details: { subject, questionInfo } }
}
