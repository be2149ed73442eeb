import type { EssayQuestion } from '@/api/questions/questions'
import { checkFullScore, checkLanguage } from '@service/areas/questions/validation'
import { fieldsOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { readClasses, readPublishParams } from '@service/school/homework/publishing'
import { route } from '@service/school/route'
import { essayHomework } from './homework'

export const essayHomeworkRoutes = [
  /** Creates one homework for each class and returns the first. */
  route('POST', '/user/homework/manage/createV2', (call) => {
    const chosen = readClasses(call, call.body.classIds)
    const fields = readHomework(fieldsOf(call.body.homeworkInfo))
    const [first] = chosen.map(({ id: classId }) =>
      essayHomework.add(call, { ...structuredClone(fields), classId, creatorId: call.teacher.id }),
    )
    return { homeworkId: first.id, classId: first.classId }
  }),
]

function readHomework(info: Record<string, unknown>) {
  const questionInfo = info.questionInfo as EssayQuestion | null
  const name = text(info.name).trim() || questionInfo?.name
  if (!name) throw new Refusal(400, '请输入作业名称')
  checkFullScore(questionInfo?.score)
  const subject = checkLanguage(info.subject ?? questionInfo?.subject)
  return { ...readPublishParams(info), name, details: { subject, questionInfo } }
}
