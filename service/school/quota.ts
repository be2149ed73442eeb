import { localTime } from '@service/core/clock'
import { Refusal, type TeacherCall } from '@service/core/http/router'

const gradingsPerDay = 60

/** What a teacher has used up on one day, by the teacher's id. */
export type UsedGradings = Map<string, { day: string; count: number }>

export function remainingGradings(call: TeacherCall): number {
  return gradingsPerDay - usedToday(call).count
}

/** Every work that is graded, also again, takes one of the day's gradings. */
export function takeGradings(call: TeacherCall, wanted: number) {
  const used = usedToday(call)
  const left = gradingsPerDay - used.count
  if (wanted > left) {
    throw new Refusal(1001, `今日批改次数不足，还可以批改${left}份，本次需要${wanted}份`)
  }
  call.state.usedGradings.set(call.teacher.id, { ...used, count: used.count + wanted })
}

function usedToday({ state, clock, teacher }: TeacherCall) {
  const day = localTime(clock.now()).slice(0, 10)
  const used = state.usedGradings.get(teacher.id)
  return used?.day === day ? used : { day, count: 0 }
}
