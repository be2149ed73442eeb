import { TaskKind } from '@/api/homework/taskKind'
import type { HomeworkTaskItem } from '@/api/homework/tasks'
import { checkinFace } from './checkin'
import { commentFace } from './comment'
import { commonHomeworkFace } from './commonHomework'
import { homeworkFace } from './homework'
import { scanHomeworkFace } from './scanHomework'
import { scoreSheetFace } from './scoreSheet'
import { smartHomeworkFace } from './smartHomework'

/** What a task card displays, derived from its record. */
export interface TaskFace {
  title: string
  state?: TaskStateTag
  /** How many have submitted or viewed it, out of how many. */
  count: { label: string; done?: number | string; total?: number }
  rate: { label: string; value: string }
  time: string
  type: string
  /** How many works can be exported; undefined for kinds without an export. */
  gradedNum?: number
  /** False hides the menu button. */
  hasMenu?: boolean
}

export interface TaskStateTag {
  value: 'Un_Publish' | 'progress' | 'closed'
  label: string
}

/** Undefined for an entry without its record, and for batches, which have their own card. */
export function faceOf(item: HomeworkTaskItem): TaskFace | undefined {
  const { dataType, homeworkInfo, smartHomeworkInfo } = item
  if (homeworkInfo) return homeworkFace(homeworkInfo)
  if (item.sheetInfo) return scoreSheetFace(item.sheetInfo)
  if (item.commentInfo) return commentFace(item.commentInfo)
  if (item.checkinInfo) return checkinFace(item.checkinInfo)
  if (item.scanHomeworkInfo) return scanHomeworkFace(item.scanHomeworkInfo)
  if (!smartHomeworkInfo) return undefined
  return (dataType === TaskKind.commonHomework ? commonHomeworkFace : smartHomeworkFace)(
    smartHomeworkInfo,
  )
}
