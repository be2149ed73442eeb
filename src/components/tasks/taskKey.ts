import type { HomeworkTaskItem } from '@/api/homework/tasks'

/** An entry has exactly one of these records, depending on its kind. */
export const recordOf = (item: HomeworkTaskItem) =>
  (item.homeworkInfo ??
    item.sheetInfo ??
    item.commentInfo ??
    item.smartHomeworkInfo ??
    item.batchInfo ??
    item.checkinInfo ??
    item.scanHomeworkInfo) as { id: string } | undefined

/** A list key made of kind and id, because ids are unique only within a kind. */
export const keyOfTask = (item: HomeworkTaskItem) => `${item.dataType}-${recordOf(item)?.id}`
