/*
 * Turns a teacher's form into smart homework, either as new homework for several classes or as a
 * change to one that exists. Both paths pass the body through `readHomework`, which checks and
 * normalises the fields, and then through `readAnswer`, which settles the id of the reference
 * answer. That order matters: a blank name is refused before `readAnswer` can store a new answer.
 * When a stored answer has been analysed, its callback grades the works that waited for it.
 */
import type { ReferenceAnswer } from '@/api/smartGrading/referenceAnswers'
import type { NewSmartHomework, SmartGradingHomework } from '@/api/smartGrading/smartHomework'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import type { Fields, WithBody } from '@service/core/http/declaredCalls'
import { Refusal } from '@service/core/http/refusal'
import { classes, labelOfClass } from '@service/school/classes'
import type { Homework } from '@service/school/homework/homework'
import { readClasses, readPublishParams } from '@service/school/homework/publishing'
import { route, type TeacherCall } from '@service/school/route'
import { smartHomework, type SmartDetails } from './homework'
import { gradeWaiting } from './intake'
import { findReferenceAnswer, referenceAnswers, saveReferenceAnswer } from './referenceAnswers'

export const smartHomeworkRoutes = [
  /** Creates one homework for each class. */
  route('POST', '/user/smartGrading/homework/create/smart', (call) => {
    const chosen = readClasses(call, call.body.classIds)
    const dto = fieldsOf<NewSmartHomework['dto']>(call.body.dto)
    const fields = readHomework(dto)
    // Runs once, outside the loop over the classes, so all the new homework shares one reference
    // answer: a `questionDTO` sent for two classes is stored and analysed once, not twice.
    const questionId = readAnswer(call, dto)
    // The clones give each class its own settings and attachments; otherwise a change made inside
    // one homework's objects would show in the others.
    const created = chosen.map(({ id: classId }) =>
      smartHomework.add(call, {
        ...structuredClone(fields),
        details: { ...structuredClone(fields.details), questionId },
        classId,
        creatorId: call.teacher.id,
      }),
    )
    return {
      homeworkList: created.map(({ id, classId }) => ({
        classId,
        homeworkId: id,
        className: labelOfClass(classes(call.state).get(classId)!),
      })),
    }
  }),
]

export function updateSmartHomework(
  call: TeacherCall & WithBody<SmartGradingHomework & NewSmartHomework['dto']>,
  homework: Homework<SmartDetails>,
) {
  // Throws on a blank name before anything is assigned, so that the stored homework keeps its old
  // fields.
  const { details, ...fields } = readHomework(call.body)
  Object.assign(homework, fields)
  // The right side is evaluated before the assignment, so `readAnswer` still sees the old
  // `questionId`.
  homework.details = { ...details, questionId: readAnswer(call, call.body, homework.details) }
}

type Body = Fields<Omit<SmartGradingHomework, 'id' | 'classId'>>

function readHomework(body: Body) {
  const name = text(body.name).trim()
  if (!name) throw new Refusal(400, '请输入作业标题')
  const withBlank = (time: unknown) => text(time).replace('T', ' ')
  const times = readPublishParams({
    publishTime: withBlank(body.publishTime),
    deadline: withBlank(body.deadline),
    remindTime: withBlank(body.remindTime),
    settings: body.settings,
  })
  const details: Omit<SmartDetails, 'questionId'> = {
    subject: text(body.subject),
    description: text(body.description),
    attachFiles: listOf(body.attachFiles) as SmartDetails['attachFiles'],
    answers: (body.answers as SmartDetails['answers']) ?? { content: '', attachFiles: [] },
  }
  return { ...times, name, details }
}

/**
 * The id of the reference answer that the homework is graded against: a saved one, or one that came
 * with the homework. A `subject` that isn't sent stays as it was.
 */
function readAnswer(
  call: TeacherCall & WithBody<object>,
  { questionId, questionDTO }: Fields<{ questionId: string; questionDTO: ReferenceAnswer }>,
  stored?: SmartDetails,
): string {
  const sent = questionDTO as ReferenceAnswer | undefined
  const id = text(questionId)
  if (id) {
    // An unchanged id skips the ownership check, so a co-teacher can save homework whose answer
    // belongs to a colleague. A new id must be the caller's own.
    if (id !== stored?.questionId) findReferenceAnswer(call, id)
    return id
  }
  if (!sent) return ''
  // On an update the old answer is overwritten under its own id; on creation `stored` is undefined
  // and a new one is added.
  const old = stored && referenceAnswers(call.state).get(stored.questionId)
  // The callback names `answer` inside its own initialiser. That works because the clock calls it
  // later, when the constant has its value.
  const answer = saveReferenceAnswer(call, sent, old, () => gradeWaiting(call, answer.id))
  return answer.id
}
