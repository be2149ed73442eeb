import { TaskKind } from '@/api/homework/taskKind'
import type { SheetInfo } from '@/api/homework/tasks'
import { taskKinds } from '@/config/taskKinds'
import { getHomeworkTypeName } from '@/utils/text/homeworkTypeName'
import { viewStats, createdTime } from './shared'
import type { TaskCardContent } from './cardContent'

/** The scores of an exam, and how many parents have seen them. */
export const scoreSheetContent = (sheet: SheetInfo): TaskCardContent => ({
  title: sheet.name || '成绩单',
  ...viewStats(sheet.viewed, sheet.unviewed, sheet.viewedRate),
  time: createdTime(sheet),
  type: getHomeworkTypeName(
    sheet.correctType || 'PrivateScore',
    taskKinds[TaskKind.scoreSheet].name,
  ),
})
