import { TaskKind } from '@/api/homework/taskKind'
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

/**
 * Made of kind and id, because ids are unique only within a kind. Essay and word homework share
 * theirs, and the lists don't always agree on which of the two a homework is.
 */
export const taskKey = (kind: TaskKind, id?: string) =>
  `${kind === TaskKind.wordHomework ? TaskKind.essayHomework : kind}-${id}`

export const keyOfTask = (item: HomeworkTaskItem) => taskKey(item.dataType, recordOf(item)?.id)
