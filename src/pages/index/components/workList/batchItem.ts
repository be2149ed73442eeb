import type { EssayRecord } from '@/api/essays/essays'
import {
  batchKind,
  type ReferenceAnswer,
  type SmartAnswerRecord,
  type ZcBatchRecord,
} from '@/api/home/gradingBatches'
import type { GradingBatch, HomeworkTaskItem } from '@/api/homework/tasks'
import { smartScore } from './smartRecord'

export type WorkRecord = EssayRecord | ZcBatchRecord | SmartAnswerRecord

export interface WorkItem extends HomeworkTaskItem {
  /** Tells it from all others: kinds number their records each on their own. */
  key: string
}

/** A batch in the list, with what the list adds to the service's record. */
export interface BatchItem extends WorkItem {
  batchInfo: GradingBatch
  /** The teacher sees its works. */
  isOpen?: boolean
  /** As they were loaded last. */
  works?: WorkRecord[]
  /** What works that are graded by AI are compared with. */
  question?: ReferenceAnswer | null
}

/** A page of results names the work by it. */
export const answerIdOf = (work: WorkRecord) => ('answerId' in work && work.answerId) || work.id

export const isBatch = (item?: WorkItem): item is BatchItem => Boolean(item?.batchInfo)

export const isComplete = ({ correctedNum, totalNum }: GradingBatch) => correctedNum === totalNum

export const percentOf = ({ correctedNum, totalNum }: GradingBatch) =>
  totalNum ? Math.round((correctedNum / totalNum) * 100) : 0

/** These works went to the service once more: the batch is under way again. */
export function markRegraded({ batchInfo, works = [] }: BatchItem, ids: string[]) {
  const again = new Set(ids.map(String))
  for (const work of works) if (again.has(String(work.id))) work.status = 'Uploaded'
  batchInfo.correctedNum = Math.max(0, batchInfo.correctedNum - again.size)
}

/** A page of results has changed a score. It leads from one work of the batch to the others. */
export function takeScore(
  { batchInfo, works = [] }: BatchItem,
  answerId: string,
  score: number | string,
) {
  const work = works.find((other) => String(answerIdOf(other)) === String(answerId))
  if (!work) return
  if (batchKind(batchInfo) === 'essay') (work as EssayRecord).answer.userScore = Number(score)
  const smart = work as SmartAnswerRecord
  if (batchKind(batchInfo) === 'smart' && smartScore(smart) != null) {
    smart.correctResult!.scoring_summary!.score = score
  }
}
