/*
 * Limits how many gradings a teacher can use per local day. One record per teacher holds a day and
 * a count, and both exported functions read it through `usedToday`. A record of another day counts
 * as zero, so nothing has to reset it at midnight.
 */
import { localDate } from '@service/core/clock'
import { Refusal } from '@service/core/http/refusal'
import type { Context } from '@service/core/service'
import { defineTable } from '@service/core/tables'
import { teachers, type TeacherContext } from './teachers'

export const gradingsPerDay = 60

type QuotaContext = Context & TeacherContext

interface UsedGradings {
  teacherId: string
  day: string
  count: number
}

/** By the teacher's id. */
export const usedGradings = defineTable<UsedGradings>({ belongsTo: { teacherId: teachers } })

export function remainingGradings(call: QuotaContext): number {
  return gradingsPerDay - usedToday(call).count
}

/** Each graded or regraded work uses one of the day's gradings. */
export function takeGradings(call: QuotaContext, wanted: number) {
  const used = usedToday(call)
  const left = gradingsPerDay - used.count
  // All or nothing: with 58 used, a request for 3 throws and leaves the count at 58, while 2 still
  // pass.
  if (wanted > left) {
    throw new Refusal(1001, `今日批改次数不足，还可以批改${left}份，本次需要${wanted}份`)
  }
  usedGradings(call.state).set(call.teacher.id, { ...used, count: used.count + wanted })
}

function usedToday({ state, clock, teacher }: QuotaContext) {
  const day = localDate(clock.now())
  const used = usedGradings(state).get(teacher.id)
  return used?.day === day ? used : { teacherId: teacher.id, day, count: 0 }
}
