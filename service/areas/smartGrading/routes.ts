/*
 * Answers the requests about a homework or a single answer that are the same for both kinds in
 * `kinds`. Each route first finds its subject, through `find` for a homework id or `findAnswer`
 * for an answer id, and then hands over to the functions or the table of that kind. What differs
 * between the kinds stays out of the routes.
 */
import { remindPupils } from '@service/areas/classes/reminders'
import type { WithParams } from '@service/core/http/declaredCalls'
import { Refusal } from '@service/core/http/refusal'
import { findHomework } from '@service/school/homework/homework'
import { route, type TeacherCall } from '@service/school/route'
import { worksByPupil } from '@service/school/works/intake'
import { deleteWork, findWork, isGraded, worksIn } from '@service/school/works/works'
import { kinds } from './kinds'

const path = '/user/smartGrading/homework'

export const gradingRoutes = [
  route('GET', `${path}/detail/:homeworkId`, (call) => {
    const { homework, kind } = find(call)
    return kind.toRecord(call, homework)
  }),

  route('PUT', `${path}/update/:homeworkId`, (call) => {
    const { homework, kind } = find(call)
    kind.update(call, homework)
  }),

  route('POST', `${path}/submitInfo/:homeworkId`, (call) => {
    const { homework, kind } = find(call)
    return kind.submitInfo(call, homework)
  }),

  route('POST', `${path}/remind/:homeworkId`, (call) => {
    const { homework, kind } = find(call)
    // A work that waits for grading counts as handed in, so its pupil gets no reminder.
    const missing = worksByPupil(call.state, homework, kind.works).filter(({ work }) => !work)
    return remindPupils(
      call,
      homework.id,
      missing.map(({ pupil }) => pupil),
    )
  }),

  route('GET', `${path}/excellent/:homeworkId`, (call) => {
    const { homework, kind } = find(call)
    return worksIn(call.state, kind.works, { homeworkId: homework.id })
      .filter(({ isExcellent }) => isExcellent)
      .map((work) => kind.toExcellentRecord(call, work))
  }),

  route('PUT', `${path}/setExcellent/:answerId`, (call) => {
    const { work } = findAnswer(call)
    // Only setting the mark asks for a graded work; taking it back has no such condition.
    if (!isGraded(work)) throw new Refusal(1002, '作业不存在或还没有批改完成')
    work.isExcellent = true
    return true
  }),

  route('PUT', `${path}/removeExcellent/:answerId`, (call) => {
    findAnswer(call).work.isExcellent = false
  }),

  route('DELETE', '/user/smartGrading/record/:answerId', (call) => {
    const { work, works } = findAnswer(call)
    deleteWork(call, works, work)
  }),
]

function find(call: TeacherCall & WithParams<'homeworkId'>) {
  // The lookup below relies on getting a homework of one of the names passed here.
  const homework = findHomework(call, call.params.homeworkId, Object.keys(kinds))
  return { homework, kind: kinds[homework.kind] }
}

function findAnswer(call: TeacherCall & WithParams<'answerId'>) {
  const { answerId } = call.params
  // An answer id doesn't say which kind it belongs to, so the tables are tried in turn.
  const holder = Object.values(kinds).find(({ works }) => works(call.state).has(answerId))
  // With an id that no table has, the first table stands in, so that `findWork` still decides what
  // an unknown id leads to.
  const { works } = holder ?? Object.values(kinds)[0]
  return { works, work: findWork(call, works, answerId) }
}
