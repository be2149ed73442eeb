/*
 * Lets a teacher create, change, read and list reference answers. Saving takes a callback that has
 * `gradeWaiting` grade the works waiting for that answer. Routes with an id go through
 * `findUsable`, which is wider than the list: the list has only answers of the teacher herself.
 */
import type { ReferenceAnswer } from '@/api/smartGrading/referenceAnswers'
import type { WithParams } from '@service/core/http/declaredCalls'
import { text } from '@service/core/http/fields'
import { latestFirst, pageOf } from '@service/core/paging'
import { route, type TeacherCall } from '@service/school/route'
import { smartHomework } from './homework'
import { gradeWaiting } from './intake'
import {
  findReferenceAnswer,
  referenceAnswers,
  saveReferenceAnswer,
  withAnswerHost,
  type StoredAnswer,
} from './referenceAnswers'

const path = '/user/smartGrading/question'

export const answerRoutes = [
  route('POST', `${path}/create`, (call) => {
    // The callback reads `answer`, which is assigned only when `saveReferenceAnswer` returns. It
    // must therefore run later; called during the save it would throw.
    const answer = saveReferenceAnswer(call, call.body as ReferenceAnswer, undefined, () =>
      gradeWaiting(call, answer.id),
    )
    return answer.id
  }),

  route('POST', `${path}/updateAndAnalysis/:id`, (call) => {
    const stored = findUsable(call)
    saveReferenceAnswer(call, call.body as ReferenceAnswer, stored, () =>
      gradeWaiting(call, stored.id),
    )
  }),

  route('GET', `${path}/get/:id`, (call) => withAnswerHost(call, findUsable(call))),

  route('POST', `${path}/page`, (call) => {
    // An empty search matches every name, also a missing one, which is taken as empty text.
    const name = text(call.body.name).trim()
    const own = referenceAnswers(call.state).filter(
      (answer) => answer.userId === call.teacher.id && (answer.name ?? '').includes(name),
    )
    const { records, ...page } = pageOf(own.sort(latestFirst), call.body)
    return { ...page, records: records.map((answer) => withAnswerHost(call, answer)) }
  }),

  route('GET', `${path}/analysisStatus/:id`, (call) => findUsable(call).analysisStatus ?? ''),
]

/** The teacher's own, or that of a homework in one of her classes. */
function findUsable(call: TeacherCall & WithParams<'id'>): StoredAnswer {
  const { id } = call.params
  // An answer used by a homework that the teacher can see is read straight from the table, whoever
  // owns it. In other cases, or if the table no longer has it, `findReferenceAnswer` decides.
  const isGiven = smartHomework.visibleTo(call).some(({ details }) => details.questionId === id)
  return (isGiven && referenceAnswers(call.state).get(id)) || findReferenceAnswer(call, id)
}
