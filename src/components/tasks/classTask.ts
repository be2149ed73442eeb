import { essayHomeworkType, TaskKind } from '@/api/homework/taskKind'
import type { HomeworkTaskItem } from '@/api/homework/tasks'

/**
 * An entry of a class's list. There the record's type, not the entry's kind, tells essay from word
 * homework, and one without a type is essay homework.
 */
export function asClassTask(item: HomeworkTaskItem): HomeworkTaskItem {
  if (!item.homeworkInfo) return item
  const type = item.homeworkInfo.type ?? essayHomeworkType
  const dataType = type === essayHomeworkType ? TaskKind.essayHomework : TaskKind.wordHomework
  return { ...item, dataType, homeworkInfo: { ...item.homeworkInfo, type } }
}
