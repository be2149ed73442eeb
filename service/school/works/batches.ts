/*
 * Builds, for one kind of graded work, the operations on its batches: adding, finding, progress,
 * deletion and the entries of the task list. All kinds share the table `allBatches`, where a row's
 * `kind` tells them apart, while the works lie in a table that each kind passes in. Lookups by id
 * go through `find`, which searches only what `ownedBy` returns, so ownership is checked in one
 * place.
 */
import type { GradingBatch, GradingProgress } from '@/api/homework/tasks'
import { localTime } from '@service/core/clock'
import { Refusal } from '@service/core/http/refusal'
import type { Context } from '@service/core/service'
import type { State } from '@service/core/state'
import type { Table } from '@service/core/tables'
import { taskKind, type Task, type TaskFilter, type TaskType } from '@service/school/taskTypes'
import type { TeacherContext } from '@service/school/teachers'
import { allBatches, worksIn, type Batch, type Work } from './works'

/** The part of a batch's card that depends on its kind. */
export type BatchDescription = Omit<GradingBatch, 'id' | 'createTime' | keyof GradingProgress>

interface KindOptions<Details> extends Omit<TaskFilter, 'dataType'> {
  works: Table<Work>
  /**
   * Runs anew for each search text and each card, so it should have no side effects.
   */
  describe(details: Details): BatchDescription
}

/** The rows of `allBatches` that are of one kind, with typed details. */
export interface BatchKind<Details = unknown> extends TaskType {
  add(context: Context, teacherId: string, details: Details): Batch<Details>
  ownedBy(call: TeacherContext): Array<Batch<Details>>
  /** These three refuse unless the batch is the teacher's. */
  find(call: TeacherContext, id: string): Batch<Details>
  progress(call: TeacherContext, id: string): GradingProgress
  delete(call: TeacherContext, id: string): void
}

/**
 * The kind's `name` is stored in every row that `add` writes and is compared in `ownedBy`. Two
 * kinds with the same name would see each other's batches, and the casts to `Details` would no
 * longer hold.
 */
export function defineBatchKind<Details>(options: KindOptions<Details>): BatchKind<Details> {
  const { works, describe, ...filter } = options
  const kind = filter.name
  const dataType = taskKind.gradingBatch
  const worksOf = (state: State, { id }: Batch) => worksIn(state, works, { batchId: id })

  const ownedBy = ({ state, teacher }: TeacherContext) =>
    allBatches(state).filter(
      (batch) => batch.kind === kind && batch.teacherId === teacher.id,
    ) as Array<Batch<Details>>

  // A batch of another teacher or another kind is refused just like an id that doesn't exist.
  function find(call: TeacherContext, id: string) {
    const batch = ownedBy(call).find((own) => own.id === id)
    if (!batch) throw new Refusal(1002, '批改记录不存在或已被删除')
    return batch
  }

  function toTask(state: State, batch: Batch<Details>): Task {
    const { id, createTime, details } = batch
    return {
      id,
      createTime,
      // Both members are functions, so names and progress are read from the works when called, not
      // when the list is built.
      searchTexts: () => [
        describe(details).questionName,
        ...worksOf(state, batch).map(({ name }) => name),
      ],
      toCard: () => ({
        dataType,
        batchInfo: { id, createTime, ...describe(details), ...progressOf(worksOf(state, batch)) },
      }),
    }
  }

  return {
    ...filter,
    dataType,
    ownedBy,
    find,
    add({ state, clock }, teacherId, details) {
      const createTime = localTime(clock.now())
      return allBatches(state).add({ kind, teacherId, createTime, details }) as Batch<Details>
    },
    progress: (call, id) => progressOf(worksOf(call.state, find(call, id))),
    // `find` throws before anything is deleted if the batch isn't the teacher's.
    delete: (call, id) => allBatches(call.state).delete(find(call, id).id),
    listTasks: (call) => ownedBy(call).map((batch) => toTask(call.state, batch)),
  }
}

/**
 * Of five works that are Uploaded, WaitingTemplate, Corrected, CorrectFailed and Checked,
 * `progressOf` reports 3 of 5.
 */
const isBeingGraded = ({ status }: Work) => status === 'Uploaded' || status === 'WaitingTemplate'

/** A work that could not be graded counts as done: otherwise a batch might never finish. */
const progressOf = (works: Work[]): GradingProgress => ({
  correctedNum: works.filter((work) => !isBeingGraded(work)).length,
  totalNum: works.length,
})
