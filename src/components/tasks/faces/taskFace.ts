import { TaskKind } from '@/api/homework/taskKind'
import type { HomeworkTaskItem } from '@/api/homework/tasks'
import { checkinFace } from './checkin'
import { commentFace } from './comment'
import { commonHomeworkFace } from './commonHomework'
import { homeworkFace } from './homework'
import { scanHomeworkFace } from './scanHomework'
import { scoreSheetFace } from './scoreSheet'
import { smartHomeworkFace } from './smartHomework'

/** What a card shows of its record. */
export interface TaskFace {
  title: string
  state?: TaskStateTag
  /** How many have done it, and how many there are. */
  count: { label: string; done?: number | string; total?: number }
  rate: { label: string; value: string }
  time: string
  type: string
  /** How many works can be exported; none where nothing ever can. */
  gradedNum?: number
  /** False as long as nothing can be done with it. */
  hasMenu?: boolean
}

export interface TaskStateTag {
  value: 'Un_Publish' | 'progress' | 'closed'
  label: string
}

/** Nothing for an entry without its record, and for batches, which have a card of their own. */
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
