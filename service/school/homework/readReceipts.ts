import { localTime } from '@service/core/clock'
import type { Context } from '@service/core/service'
import { defineTable } from '@service/core/tables'
import { pupils } from '@service/school/classes'
import { allHomework } from './homework'

/** A pupil's parents have opened a score sheet or comments. */
export interface ReadReceipt {
  id: string
  homeworkId: string
  pupilId: string
  /** Local time. May lie ahead: parents read what they get over the next hours. */
  time: string
}

export const readReceipts = defineTable<ReadReceipt>({
  belongsTo: { homeworkId: allHomework, pupilId: pupils },
})

/** The parents who have read it by now. */
export const receiptsFor = ({ state, clock }: Context, homeworkId: string) =>
  readReceipts(state).filter(
    (receipt) => receipt.homeworkId === homeworkId && receipt.time <= localTime(clock.now()),
  )
