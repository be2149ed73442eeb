/*
 * Lets teachers create essay homework, list it by class, see who has handed in, and hand in an
 * essay for a pupil. Handlers look up the class or homework through the call, so the lookup is
 * made for the teacher who asks. Both routes that create homework read the fields with
 * readHomework before adding any, so input that it refuses leaves nothing half created. The lists
 * of submissions share submitInfo, and handed-in essays go through the common intake.
 */
import type { NewEssayHomework } from '@/api/homework/essayHomework'
import type { EssayQuestion } from '@/api/questions/questions'
import { checkFullScore, checkLanguage } from '@service/areas/questions/validation'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { classNames, findClass, visibleClasses } from '@service/school/classes'
import { readClasses, readPublishParams } from '@service/school/homework/publishing'
import { route, type TeacherCall } from '@service/school/route'
import { readHandIn, submitInfoOf, takeIn } from '@service/school/works/intake'
import { essayHomework } from './homework'
import { essayIntake } from './intake'
import { essays, type StoredEssay } from './records'

export const essayHomeworkRoutes = [
  /** Creates one homework for each class and returns the first. */
  route('POST', '/user/homework/manage/createV2', (call) => {
    const chosen = readClasses(call, call.body.classIds)
    const fields = readHomework(call.body.homeworkInfo)
    // Each class gets its own clone of the fields. With a shared object, a change to the details
    // of one homework would show in the others.
    const [first] = chosen.map(({ id: classId }) =>
      essayHomework.add(call, { ...structuredClone(fields), classId, creatorId: call.teacher.id }),
    )
    return { homeworkId: first.id, classId: first.classId }
  }),

  /** The app names no class here; the first one gets it, so that it is to be seen somewhere. */
  route('POST', '/user/homework/manage/create', (call) => {
    const { homeworkInfo, classIds } = call.body
    const named = listOf(classIds)
    // Named classes are used if there are any. Otherwise slice gives at most one class, and a
    // teacher who sees none gets no homework and no error.
    const chosen = named.length ? readClasses(call, named) : visibleClasses(call).slice(0, 1)
    const fields = readHomework(homeworkInfo)
    for (const { id: classId } of chosen) {
      essayHomework.add(call, { ...structuredClone(fields), classId, creatorId: call.teacher.id })
    }
  }),

  route('POST', '/user/homework/manage/list/:classId', (call) => {
    // The class is looked up first, so an unknown one is refused instead of giving an empty list.
    const { id: classId } = findClass(call, call.params.classId)
    // Only the writing request of a question is sent; a homework without a question keeps its
    // null.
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

  route('GET', '/user/zw/info/submitInfo/:homeworkId', (call) => {
    const homework = essayHomework.find(call, call.params.homeworkId)
    const { name, classId, publishTime, createTime, details } = homework
    // A homework without a publish time shows when it was created instead.
    return {
      homeworkName: name,
      ...classNames(call.state, classId),
      classId,
      homeworkCreateTime: publishTime ?? createTime,
      questionInfo: details.questionInfo,
    }
  }),

  route(
    'POST',
    '/user/homework/manage/submitInfo/:homeworkId',
    (call) => submitInfo(call, call.params.homeworkId, call.body).students,
  ),

  route('POST', '/user/homework/manage/submitInfoV2/:homeworkId', (call) =>
    submitInfo(call, call.params.homeworkId, call.body),
  ),

  route('POST', '/user/zw/info/submit', (call) => {
    const homework = essayHomework.find(call, text(call.body.homeworkId))
    // The intake takes a list of hand-ins; this route passes a single one.
    takeIn(call, essayIntake, homework, [readHandIn(call, homework, call.body)])
  }),
]

/**
 * Gives the pupils together with the counts. The older address returns only the students from it,
 * the V2 address the whole object.
 */
const submitInfo = (
  call: TeacherCall,
  homeworkId: string,
  search: Parameters<typeof submitInfoOf>[3],
) => submitInfoOf(call.state, essayHomework.find(call, homeworkId), essays, search, scoreOf)

/**
 * Null means that there is no score yet, which differs from a score of 0.
 */
const scoreOf = ({ correctResult }: StoredEssay) => correctResult?.userScore ?? null

function readHomework(value: unknown) {
  const info = fieldsOf<NewEssayHomework['homeworkInfo']>(value)
  const questionInfo = info.questionInfo as EssayQuestion | null
  // A name of spaces counts as empty. The question's name then takes its place, and the request is
  // refused only if that is missing too.
  const name = text(info.name).trim() || questionInfo?.name
  if (!name) throw new Refusal(400, '请输入作业名称')
  checkFullScore(questionInfo?.score)
  // The language sent with the homework comes before that of the question, which is used only if
  // the first is missing.
  const subject = checkLanguage(info.subject ?? questionInfo?.subject)
  return { ...readPublishParams(info), name, details: { subject, questionInfo } }
}
