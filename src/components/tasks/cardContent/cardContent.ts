import { TaskKind } from '@/api/homework/taskKind'
import type { HomeworkTaskItem } from '@/api/homework/tasks'
import { checkinContent } from './checkin'
import { commentContent } from './comment'
import { commonHomeworkContent } from './commonHomework'
import { homeworkContent } from './homework'
import { scanHomeworkContent } from './scanHomework'
import { scoreSheetContent } from './scoreSheet'
import { smartHomeworkContent } from './smartHomework'

/** What a task card displays, derived from its record. */
export interface TaskCardContent {
  title: string
  state?: TaskStateTag
  /** How many have submitted or viewed it, out of how many. */
  count: { label: string; done?: number | string; total?: number }
  rate: { label: string; value: string }
  time: string
  type: string
  /** Whether works have been graded; undefined for kinds without an export. */
  exportable?: boolean
  /** False hides the menu button. */
  hasMenu?: boolean
}

export interface TaskStateTag {
  value: 'Un_Publish' | 'progress' | 'closed'
  label: string
}

/** Undefined for an entry without its record, and for batches, which have their own card. */
export function cardContentOf(item: HomeworkTaskItem): TaskCardContent | undefined {
  const { dataType, homeworkInfo, smartHomeworkInfo } = item
  if (homeworkInfo) return homeworkContent(homeworkInfo)
  if (item.sheetInfo) return scoreSheetContent(item.sheetInfo)
  if (item.commentInfo) return commentContent(item.commentInfo)
  if (item.checkinInfo) return checkinContent(item.checkinInfo)
  if (item.scanHomeworkInfo) return scanHomeworkContent(item.scanHomeworkInfo)
  if (!smartHomeworkInfo) return undefined
  return (dataType === TaskKind.commonHomework ? commonHomeworkContent : smartHomeworkContent)(
    smartHomeworkInfo,
  )
}
