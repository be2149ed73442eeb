import { essayHomeworkType, TaskKind } from '@/api/homework/taskKind'
import type { HomeworkTaskItem } from '@/api/homework/tasks'

const kinds: unknown[] = Object.values(TaskKind)

/** An entry of the home list. Without a known kind it is what its record says. */
export const asHomeTask = (item: HomeworkTaskItem) =>
  kinds.includes(item.dataType) ? item : asClassTask(item)

/**
 * An entry of a class's list. There the record's type, not the entry's kind, tells essay from word
 * homework, and one without a type is essay homework.
 */
export function asClassTask(item: HomeworkTaskItem): HomeworkTaskItem {
  if (!item.homeworkInfo) {
    return kinds.includes(item.dataType) ? item : { ...item, dataType: kindOfRecord(item) }
  }
  const type = item.homeworkInfo.type ?? essayHomeworkType
  const dataType = type === essayHomeworkType ? TaskKind.essayHomework : TaskKind.wordHomework
  return { ...item, dataType, homeworkInfo: { ...item.homeworkInfo, type } }
}

function kindOfRecord(item: HomeworkTaskItem): TaskKind {
  if (item.sheetInfo) return TaskKind.scoreSheet
  if (item.commentInfo) return TaskKind.classComment
  if (item.batchInfo) return TaskKind.gradingBatch
  if (item.checkinInfo) return TaskKind.checkin
  if (item.scanHomeworkInfo) return TaskKind.scanHomework
  const isCommon = item.smartHomeworkInfo?.correctType === 'NormalHomework'
  return isCommon ? TaskKind.commonHomework : TaskKind.smartHomework
}
