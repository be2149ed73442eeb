import { defineTable } from '@service/core/tables'
import { pupils } from '@service/school/classes'
import { allHomework } from './homework'

/** A pupil's parents have opened a score sheet or comments. */
export interface ReadReceipt {
  id: string
  homeworkId: string
  pupilId: string
}

export const readReceipts = defineTable<ReadReceipt>({
  belongsTo: { homeworkId: allHomework, pupilId: pupils },
})
