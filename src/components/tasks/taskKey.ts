import type { HomeworkTaskItem } from '@/api/homework/tasks'

/** The record of its kind, which is the only one that an entry has. */
export const recordOf = (item: HomeworkTaskItem) =>
  (item.homeworkInfo ??
    item.sheetInfo ??
    item.commentInfo ??
    item.smartHomeworkInfo ??
    item.batchInfo ??
    item.checkinInfo ??
    item.scanHomeworkInfo) as { id: string } | undefined

/** Names the record by its kind and its id: each kind has ids of its own. */
export const keyOfTask = (item: HomeworkTaskItem) => `${item.dataType}-${recordOf(item)?.id}`
