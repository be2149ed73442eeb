import type { PublishParams } from '@/api/homework/homework'
import type { EssayLanguage, EssayQuestion } from '@/api/questions/questions'
import { localTime } from '@service/core/clock'
import { checkFullScore, checkLanguage } from './standard'
import { text } from '@service/core/http/fields'
import { Refusal, route } from '@service/core/http/router'
import { classesOf } from '@service/areas/classes/routes'

/** An essay that the pupils of one class are to write. */
export interface EssayHomework extends PublishParams {
  id: string
  creatorId: string
  classId: string
  name: string
  subject: EssayLanguage
  /** None: graded by the general standard, without a score. */
  questionInfo: EssayQuestion | null
  createTime: string
}

export const homeworkRoutes = [
  /** Makes one homework for each class and gives back the first. */
  route('POST', '/user/homework/manage/createV2', (call) => {
    const { state, clock, teacher, body } = call
    const classIds = new Set(Array.isArray(body.classIds) ? body.classIds.map(text) : [])
    const classes = classesOf(call).filter(({ id }) => classIds.has(id))
    if (!classes.length) throw new Refusal(400, '请选择班级')
    if (classes.length < classIds.size) throw new Refusal(1002, '班级不存在或已解散')
    const info = readHomework((body.homeworkInfo ?? {}) as Record<string, unknown>)
    const created = classes.map((schoolClass): EssayHomework => ({
      ...structuredClone(info),
      id: state.newId(),
      creatorId: teacher.id,
      classId: schoolClass.id,
      createTime: localTime(clock.now()),
    }))
    for (const homework of created) state.homework.set(homework.id, homework)
    return { homeworkId: created[0].id, classId: created[0].classId }
  }),
]

const closedSettings = { enableHomeworkReward: false, allowResubmit: false }

function readHomework(info: Record<string, unknown>) {
  const questionInfo = info.questionInfo as EssayQuestion | null
  const name = text(info.name).trim() || questionInfo?.name
  if (!name) throw new Refusal(400, '请输入作业名称')
  checkFullScore(questionInfo?.score)
  return {
    name,
    subject: checkLanguage(info.subject ?? questionInfo?.subject),
    questionInfo,
    publishTime: readTime(info.publishTime),
    deadline: readTime(info.deadline),
    remindTime: readTime(info.remindTime),
    settings: { ...closedSettings, ...(info.settings as object) },
  }
}

function readTime(value: unknown): string | null {
  const time = text(value)
  if (time && !/^\d{4}(-\d\d){2} \d\d(:\d\d){2}$/.test(time))
    throw new Refusal(400, '时间格式不正确')
  return time || null
}
