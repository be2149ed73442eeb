/*
 * Builds the default data step by step in one state: teachers first, then classes, then what was
 * written and assigned. The order matters, because later steps look up what earlier ones stored.
 */
import { hashPassword } from '@service/school/passwords'
import { addTeacher } from '@service/school/teachers'
import type { Clock } from '@service/core/clock'
import type { State } from '@service/state'
import { fillBatches } from './batches'
import { fillChatFiles } from '@service/areas/upload/samples'
import { fillClasses } from './classes'
import { fillClassTasks } from './classTasks'
import { fillEssayHomework } from './essayHomework'
import { fillEssays } from '@service/areas/essays/samples'
import { fillExports } from '@service/areas/exports/samples'
import { fillQuestions } from '@service/areas/questions/samples'

export const sampleTeacher = { phone: '13800000001', password: 'gradwyn123', nickName: '陈晓雨' }
/** Has never chosen what she teaches. */
export const newTeacher = { phone: '13800000002', password: 'gradwyn123', nickName: '林静' }

export function fillDefault(state: State, clock: Clock) {
  // password stands after the spread, so the hash replaces the plain text in what is stored.
  const teacher = addTeacher(state, {
    ...sampleTeacher,
    password: hashPassword(sampleTeacher.password),
    identity: { stage: 'PRIMARY', subject: 'Chinese', role: 'TEACHER' },
  })
  // Gets no identity, and the returned teacher isn't kept, so she has no classes.
  addTeacher(state, { ...newTeacher, password: hashPassword(newTeacher.password) })
  // Has to run before fillEssayHomework and fillClassTasks, which read the classes from the state.
  fillClasses(state, teacher)
  fillQuestions(state, teacher)
  fillEssays(state, clock, teacher)
  fillExports(state, clock, teacher)
  fillEssayHomework(state, clock)
  fillClassTasks(state, clock)
  fillBatches(state, clock, teacher)
  fillChatFiles(state)
}
