/*
 * Answers a batch of handed-in works item by item. Each item passes through `take`, which checks
 * it against the stored data and against the items taken before it in the same batch, then files
 * it in `taken` under its homework. Grading begins only after the last item has been checked, once
 * for each homework.
 */
import type { BatchSubmitResult } from '@/api/homework/batchSubmission'
import type { PupilPages } from '@/api/homework/homework'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { findHomework, type Homework } from '@service/school/homework/homework'
import { takeGradings } from '@service/school/quota'
import { route, type TeacherCall } from '@service/school/route'
import { begin, obstacleFor, readHandIn, type HandIn } from '@service/school/works/intake'
import { gradedKinds, intakeOf } from './intakes'

export const batchRoutes = [
  /** Takes in what it can, and says of each other work why it was refused. */
  route('POST', '/user/homework/submit/batch', (call) => {
    const { zwList, zcList, smartList } = call.body
    const taken = new Map<Homework, HandIn[]>()
    // The index runs on through the three lists in this order: after two items in `zwList`, the
    // first of `zcList` gets index 2.
    const results = [zwList, zcList, smartList]
      .flatMap(listOf)
      .map((item, index): BatchSubmitResult => {
        try {
          take(call, fieldsOf<PupilPages>(item), taken)
          return { index, success: true }
        } catch (error) {
          // Only a refusal belongs to its item; any other error ends the whole request before
          // `begin` has run.
          if (!(error instanceof Refusal)) throw error
          return { index, success: false, errorMsg: error.message }
        }
      })
    // Begun together, they are graded one after the other and announced once.
    for (const [homework, handIns] of taken) begin(call, intakeOf(homework), homework, handIns)
    return results
  }),
]

function take(
  call: TeacherCall,
  item: Partial<Record<keyof PupilPages, unknown>>,
  taken: Map<Homework, HandIn[]>,
) {
  const homework = findHomework(call, text(item.homeworkId), gradedKinds)
  const handIn = readHandIn(call, homework, item)
  const others = taken.get(homework) ?? []
  // Works taken earlier in this batch are begun later, so a repeated pupil has to be looked for in
  // the map as well as in the state.
  const isTwice = others.some(({ pupil }) => pupil === handIn.pupil)
  const obstacle = obstacleFor(call.state, intakeOf(homework), homework, handIn.pupil)
  if (isTwice || obstacle) throw new Refusal(400, obstacle?.message ?? '该学生重复提交')
  // Comes after the checks, so that a refused work uses up none of the quota, and before the
  // filing, so that a work without quota is never begun.
  takeGradings(call, 1)
  taken.set(homework, [...others, handIn])
}
