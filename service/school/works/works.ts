import { localTime, type Clock } from '@service/core/clock'
import { Refusal } from '@service/core/http/refusal'
import { latestFirst } from '@service/core/paging'
import type { State } from '@service/core/state'
import { defineTable, type Table } from '@service/core/tables'
import { pupils, type Pupil } from '@service/school/classes'
import {
  allHomework,
  checkOwnsHomework,
  maySeeHomework,
  type Homework,
} from '@service/school/homework/homework'
import { teachers, type TeacherContext } from '@service/school/teachers'

/** Works that a teacher handed in together to be graded, without a class. */
export interface Batch<Details = unknown> {
  id: string
  /** The `name` of its `BatchKind`. */
  kind: string
  teacherId: string
  createTime: string
  /** What only this kind has. */
  details: Details
}

export const allBatches = defineTable<Batch>({ belongsTo: { teacherId: teachers } })

/** What one pupil handed in: for a homework, or as a free work in a batch. */
export interface Work {
  id: string
  /** The teacher of the batch, or the creator of the homework. */
  userId: string
  /** Empty unless it is a free work. */
  batchId: string
  /** A free work has neither. */
  homeworkId?: string
  pupilId?: string
  /** The pupil's name. Of a free work: the teacher's remark, which usually is a name. */
  name: string
  status: string
  createTime: string
  correctResult?: unknown
  /** The grading run that may write its result: see grading.ts. */
  gradingRun?: object
}

/** The works of every kind, for changes to what they copy of their pupil and their homework. */
const workTables: Array<Table<Work>> = []

/** Declares the table of one kind of work, such as essays. */
export function defineWorks<Item extends Work = Work>() {
  const table = defineTable<Work>({
    belongsTo: { userId: teachers, batchId: allBatches, homeworkId: allHomework, pupilId: pupils },
    onDelete: (work) => delete work.gradingRun,
  })
  workTables.push(table)
  return table as Table<Item>
}

/** Gives the pupil another name, also on the works handed in so far. */
export function renamePupil(state: State, pupil: Pupil, name: string) {
  pupil.name = name
  for (const work of worksOfAllKinds(state)) if (work.pupilId === pupil.id) work.name = name
}

/** Makes another teacher the creator of a homework, and so the owner of its works. */
export function giveHomeworkTo(state: State, homework: Homework, teacherId: string) {
  homework.creatorId = teacherId
  for (const work of worksOfAllKinds(state)) {
    if (work.homeworkId === homework.id) work.userId = teacherId
  }
}

const worksOfAllKinds = (state: State) => workTables.flatMap((table) => table(state).all())

/** The fields that say whose a work is and where it belongs: see `inBatch` and `forHomework`. */
export type WorkPlace = Omit<Work, 'id' | 'status' | 'correctResult' | 'gradingRun'>

export const inBatch = ({ id, teacherId, createTime }: Batch, name: string): WorkPlace => ({
  userId: teacherId,
  batchId: id,
  name,
  createTime,
})

export const forHomework = (clock: Clock, homework: Homework, pupil: Pupil): WorkPlace => ({
  userId: homework.creatorId,
  batchId: '',
  homeworkId: homework.id,
  pupilId: pupil.id,
  name: pupil.name,
  createTime: localTime(clock.now()),
})

export type WorkGroup = { batchId: string } | { homeworkId: string }

export const worksIn = <Item extends Work>(state: State, table: Table<Item>, group: WorkGroup) =>
  table(state).filter((work) =>
    'batchId' in group ? work.batchId === group.batchId : work.homeworkId === group.homeworkId,
  )

/** The works of all the teacher's batches, the latest first. */
export const freeWorks = <Item extends Work>(call: TeacherContext, table: Table<Item>) =>
  table(call.state)
    .filter(({ userId, batchId }) => userId === call.teacher.id && batchId)
    .sort(latestFirst)

export function maySeeWork(call: TeacherContext, work: Work): boolean {
  const homework = allHomework(call.state).get(work.homeworkId)
  return homework ? maySeeHomework(call, homework) : work.userId === call.teacher.id
}

/** A free work of the teacher, or one of a class that the teacher owns or has joined. */
export function findWork<Item extends Work>(call: TeacherContext, table: Table<Item>, id: string) {
  const work = table(call.state).get(id)
  if (!work || !maySeeWork(call, work)) throw new Refusal(1002, '批改记录不存在或已被删除')
  return work
}

/** For deleting or regrading a work that the teacher may see. */
export function checkOwnsWork(call: TeacherContext, work: Work) {
  const homework = allHomework(call.state).get(work.homeworkId)
  if (homework) checkOwnsHomework(call, homework)
}

/** A batch is deleted with its last work. */
export function deleteWork(call: TeacherContext, table: Table<Work>, work: Work) {
  const { state } = call
  const { id, batchId } = work
  checkOwnsWork(call, work)
  table(state).delete(id)
  if (!worksIn(state, table, { batchId }).length) allBatches(state).delete(batchId)
}

export const isGraded = ({ status }: Work) => ['Corrected', 'Checked', 'Commented'].includes(status)
