import type { GradingProgress } from '@/api/homework/tasks'
import { Refusal, type TeacherCall } from '@service/core/http/router'
import { stopGrading } from './grading'

/** One kind of what is handed in to be graded: essays, sheets of word exercises, homework pages. */
export interface Works<Batch extends WorkBatch = WorkBatch, Item extends Work = Work> {
  batches: Map<string, Batch>
  records: Map<string, Item>
}

/** Works that a teacher handed in together, without a class. */
export interface WorkBatch {
  id: string
  teacherId: string
  createTime: string
}

export interface Work {
  id: string
  /** Empty when it was handed in as homework. */
  batchId: string
  homeworkId?: string
  /** The teacher. */
  userId: string
  /** The teacher's remark, usually the pupil's name. */
  name: string
  status: string
  createTime: string
  /** What grading found. */
  correctResult?: unknown
}

/** What was handed in together. */
export type WorkGroup = { batchId: string } | { homeworkId: string }

type Asker = Pick<TeacherCall, 'teacher'>

export function findOwnBatch<Batch extends WorkBatch>(
  { batches }: Works<Batch>,
  { teacher }: Asker,
  id: string,
): Batch {
  const batch = batches.get(id)
  if (batch?.teacherId !== teacher.id) throw new Refusal(1002, '批改记录不存在或已被删除')
  return batch
}

export function findOwnWork<Item extends Work>(
  { records }: Works<WorkBatch, Item>,
  { teacher }: Asker,
  id: string,
): Item {
  const work = records.get(id)
  if (work?.userId !== teacher.id) throw new Refusal(1002, '批改记录不存在或已被删除')
  return work
}

export const worksIn = <Item extends Work>(
  { records }: Works<WorkBatch, Item>,
  group: WorkGroup,
): Item[] =>
  [...records.values()].filter((work) =>
    'batchId' in group ? work.batchId === group.batchId : work.homeworkId === group.homeworkId,
  )

/** Works of all batches, the latest first. */
export const freeWorks = <Item extends Work>(
  { records }: Works<WorkBatch, Item>,
  { teacher }: Asker,
): Item[] =>
  [...records.values()]
    .filter(({ userId, batchId }) => userId === teacher.id && batchId)
    .sort(latestFirst)

/** Ids grow, and tell apart what was made in the same second. */
export const latestFirst = (a: Dated, b: Dated) =>
  b.createTime.localeCompare(a.createTime) || b.id.localeCompare(a.id)

type Dated = Pick<Work, 'id' | 'createTime'>

const isBeingGraded = ({ status }: Work) => status === 'Uploaded' || status === 'WaitingTemplate'

export const isGraded = ({ status }: Work) => ['Corrected', 'Checked', 'Commented'].includes(status)

/** A work that could not be graded is done as well: otherwise a batch might never end. */
export const progressOf = (works: Work[]): GradingProgress => ({
  correctedNum: works.filter((work) => !isBeingGraded(work)).length,
  totalNum: works.length,
})

export function removeWork(works: Works, work: Work) {
  const { id, batchId } = work
  stopGrading(work)
  works.records.delete(id)
  // Nobody has any use for an empty batch.
  if (!worksIn(works, { batchId }).length) works.batches.delete(batchId)
}

export function removeGroup(works: Works, group: WorkGroup) {
  for (const work of worksIn(works, group)) removeWork(works, work)
  if ('batchId' in group) works.batches.delete(group.batchId)
}
