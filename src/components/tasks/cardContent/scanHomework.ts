import { TaskKind } from '@/api/homework/taskKind'
import type { ScanHomeworkInfo } from '@/api/homework/tasks'
import { taskKinds } from '@/config/taskKinds'
import { submissionStats, createdTime } from './shared'
import type { TaskCardContent } from './cardContent'

/** Exercise books, counted by scanning each pupil's code. */
export const scanHomeworkContent = (homework: ScanHomeworkInfo): TaskCardContent => ({
  title: homework.title || taskKinds[TaskKind.scanHomework].name,
  ...submissionStats(homework.submittedCount ?? '', homework.totalNum, homework.submitRate),
  time: createdTime(homework),
  type: taskKinds[TaskKind.scanHomework].name,
  hasMenu: (homework.submitNum ?? null) === (homework.correctedNum ?? null),
})
