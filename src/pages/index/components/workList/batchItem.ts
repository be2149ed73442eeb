import type { EssayRecord } from '@/api/essays/essays'
import { batchKind } from '@/api/home/gradingBatches'
import type { ReferenceAnswer } from '@/api/smartGrading/referenceAnswers'
import type { SmartAnswerRecord } from '@/api/smartGrading/smartWorks'
import type { ZcBatchRecord } from '@/api/words/wordWorks'
import type { GradingBatch, HomeworkTaskItem } from '@/api/homework/tasks'
import { recordState } from '@/components/records/recordState'
import { smartScore } from './smartRecord'

export type WorkRecord = EssayRecord | ZcBatchRecord | SmartAnswerRecord

export interface WorkItem extends HomeworkTaskItem {
  /** Unique across kinds, unlike the record's id. */
  key: string
}

/** A batch in the list: the service's record plus view state. */
export interface BatchItem extends WorkItem {
  batchInfo: GradingBatch
  /** Whether it is expanded to show its works. */
  isOpen?: boolean
  /** The works from the last load. */
  works?: WorkRecord[]
  /** The reference answer, for AI-graded homework. */
  question?: ReferenceAnswer | null
  /** Counts deletions and regrades. After each, progress and works are requested again. */
  changes?: number
  /** Counts the remarks and scores that were saved here: an older reply lacks them. */
  edits?: number
}

/** The id by which result pages refer to a work. */
export const answerIdOf = (work: WorkRecord) => ('answerId' in work && work.answerId) || work.id

export const isBatch = (item?: WorkItem): item is BatchItem => Boolean(item?.batchInfo)

/** A batch without progress is still to be asked for it. */
export const isComplete = ({ correctedNum, totalNum }: GradingBatch) =>
  totalNum != null && correctedNum === totalNum

export const percentOf = ({ correctedNum, totalNum }: GradingBatch) =>
  totalNum ? Math.round(((correctedNum ?? 0) / totalNum) * 100) : 0

/**
 * How many works could not be graded. Undefined until that is known: a closed batch doesn't follow
 * its works.
 */
export function failedNumOf({ batchInfo, works }: BatchItem) {
  const tones = works?.map(({ status }) => recordState(batchKind(batchInfo), status).tone)
  const failed = tones?.filter((tone) => tone === 'failed').length
  return failed || !tones?.includes('running') ? failed : undefined
}

/** Marks works as resubmitted, which puts the batch back in progress. */
export function markRegraded(batch: BatchItem, ids: string[]) {
  const { batchInfo, works = [], changes = 0 } = batch
  const again = new Set(ids.map(String))
  for (const work of works) if (again.has(String(work.id))) work.status = 'Uploaded'
  batchInfo.correctedNum = Math.max(0, batchInfo.correctedNum - again.size)
  batch.changes = changes + 1
}

export function removeWork(batch: BatchItem, { id }: WorkRecord) {
  const { works = [], changes = 0 } = batch
  batch.works = works.filter((work) => work.id !== id)
  batch.changes = changes + 1
}

export function applyRemark(batch: BatchItem, id: string, name: string) {
  const { works = [], edits = 0 } = batch
  batch.edits = edits + 1
  const work = works.find((other) => other.id === id)
  if (!work) return
  work.name = name
  if (work.answer) work.answer.name = name
}

/**
 * Applies a score changed on a result page, which may have moved on to another work of the batch.
 */
export function applyScore(batch: BatchItem, answerId: string, score: number | string) {
  const { batchInfo, works = [], edits = 0 } = batch
  batch.edits = edits + 1
  const work = works.find((other) => String(answerIdOf(other)) === String(answerId))
  if (!work) return
  if (batchKind(batchInfo) === 'essay') (work as EssayRecord).answer.userScore = Number(score)
  const smart = work as SmartAnswerRecord
  if (batchKind(batchInfo) === 'smart' && smartScore(smart) != null) {
    smart.correctResult!.scoring_summary!.score = score
  }
}
