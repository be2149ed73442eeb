import { TaskKind } from '@/api/homework/taskKind'
import type { SheetInfo } from '@/api/homework/tasks'
import { taskKinds } from '@/config/taskKinds'
import { getHomeworkTypeName } from '@/utils/app/appUtils'
import { seen, whenCreated } from './parts'
import type { TaskFace } from './taskFace'

/** The scores of an exam. It counts parents who have seen them against those who have not. */
export const scoreSheetFace = (sheet: SheetInfo): TaskFace => ({
  title: sheet.name || '成绩单',
  ...seen(sheet.viewed, sheet.unviewed, sheet.viewedRate),
  time: whenCreated(sheet),
  type: getHomeworkTypeName(
    sheet.correctType || 'PrivateScore',
    taskKinds[TaskKind.scoreSheet].name,
  ),
})
