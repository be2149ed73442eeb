/*
 * Works out what homework cards show: common fields, publishing status and counts of pupils.
 * Submissions, graded works and read receipts all go through `countPupils`, which compares them
 * with the roster of the class. Nothing is stored, so the numbers follow the roster and the works
 * at each call.
 */
import type { Clock } from '@service/core/clock'
import type { Context } from '@service/core/service'
import type { State } from '@service/core/state'
import type { Table } from '@service/core/tables'
import { classes, labelOfClass, pupilsOf } from '@service/school/classes'
import { isGraded, worksIn, type Work } from '@service/school/works/works'
import { isPublished, type Homework } from './homework'
import { receiptsFor } from './readReceipts'

/** What the cards of all kinds have in common. */
export const cardFields = (state: State, { id, classId, createTime }: Homework) => ({
  id,
  classId,
  createTime,
  className: labelOfClass(classes(state).get(classId)!),
})

export const publishStatusOf = (clock: Clock, homework: Homework) =>
  isPublished(clock, homework) ? 'Published' : 'Un_Publish'

/** How many pupils of the current roster have one of the rows. Each pupil counts once. */
export function countPupils(state: State, classId: string, rows: Array<{ pupilId?: string }>) {
  // Rows without a pupil add `undefined`, which matches nobody on the roster.
  const ids = new Set(rows.map(({ pupilId }) => pupilId))
  const roster = pupilsOf(state, classId)
  // Counts roster entries, not rows, so works of pupils who have left don't count and the count
  // can't exceed the total.
  const count = roster.filter(({ id }) => ids.has(id)).length
  // Two of three pupils give 67%. An empty roster gives 0% instead of dividing by zero.
  const rate = `${roster.length ? Math.round((count / roster.length) * 100) : 0}%`
  return { count, total: roster.length, rate }
}

export function submissionCounts(state: State, { id, classId }: Homework, table: Table<Work>) {
  const works = worksIn(state, table, { homeworkId: id })
  const { count, total, rate } = countPupils(state, classId, works)
  return { submitNum: count, unSubmitNum: total - count, totalNum: total, submitRate: rate }
}

/**
 * One graded work is enough for a pupil to count, even if others of theirs are ungraded.
 */
export function gradedCount(state: State, { id, classId }: Homework, table: Table<Work>) {
  const graded = worksIn(state, table, { homeworkId: id }).filter(isGraded)
  return countPupils(state, classId, graded).count
}

/** For homework that the service grades. Cards read the graded count under either name. */
export function gradingCounts(state: State, homework: Homework, table: Table<Work>) {
  const graded = gradedCount(state, homework, table)
  return { ...submissionCounts(state, homework, table), correctedNum: graded, correctNum: graded }
}

/**
 * Receipts dated ahead are left out, so this number can grow as the clock moves on.
 */
export const readCounts = (context: Context, { id, classId }: Homework) =>
  countPupils(context.state, classId, receiptsFor(context, id))
