import { TaskKind } from '@/api/homework/taskKind'
import type { ScanHomeworkInfo } from '@/api/homework/tasks'
import { taskKinds } from '@/config/taskKinds'
import { handedIn, whenCreated } from './parts'
import type { TaskFace } from './taskFace'

/** Exercise books, counted by scanning each pupil's code. */
export const scanHomeworkFace = (homework: ScanHomeworkInfo): TaskFace => ({
  title: homework.title || taskKinds[TaskKind.scanHomework].name,
  ...handedIn(homework.submittedCount ?? '', homework.totalNum, homework.submitRate),
  time: whenCreated(homework),
  type: taskKinds[TaskKind.scanHomework].name,
  hasMenu: homework.submitNum === homework.correctedNum,
})
