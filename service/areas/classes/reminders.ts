import { localTime } from '@service/core/clock'
import type { Context } from '@service/core/service'
import { defineTable } from '@service/core/tables'
import { pupils, type Pupil } from '@service/school/classes'
import { allHomework } from '@service/school/homework/homework'
import { parentsOf } from './parents'

/** The messages that parents would get: their mini program doesn't run here. */
export const sentReminders = defineTable<{
  id: string
  homeworkId: string
  pupilId: string
  time: string
}>({ belongsTo: { homeworkId: allHomework, pupilId: pupils } })

/** Only pupils whose parents are bound can be reminded. */
export function remindPupils({ state, clock }: Context, homeworkId: string, missing: Pupil[]) {
  const reached = missing.filter(({ id }) => parentsOf(state, id).length)
  for (const { id: pupilId } of reached) {
    sentReminders(state).add({ homeworkId, pupilId, time: localTime(clock.now()) })
  }
  return { remindCount: reached.length, unfollowCount: missing.length - reached.length }
}
