import type { EssayStatus } from '@/api/essays/essays'
import { defineBatchKind } from '@service/school/works/batches'
import type { Exercise, ExerciseWork } from '@service/school/works/exercises'
import type { Grader } from '@service/school/works/grading'
import { defineWorks } from '@service/school/works/works'
import { giveVerdicts, type AskedSheet } from './verdicts'

/** A pupil's sheet of a word exercise. */
export interface WordWork extends ExerciseWork, Pick<AskedSheet, 'words'> {
  status: EssayStatus
  /** The type of word exercise. */
  quesType: string
}

export const wordWorks = defineWorks<WordWork>()

/** Sheets are graded in one of two ways, which have pages and calls of their own. */
export type Generation = 1 | 2

export interface WordBatchDetails extends Exercise {
  generation: Generation
  /** Empty: the default standard. */
  questionId: string
}

export const wordBatches = defineBatchKind<WordBatchDetails>({
  name: 'FreeWord',
  label: '字词自由批改',
  order: 30,
  works: wordWorks,
  // The list opens every sheet in the page of the second generation.
  isListed: ({ generation }) => generation === 2,
  describe: ({ correctType, correctTypeStr, questionName, questionId, subject }) => ({
    correctType,
    correctTypeStr,
    questionName,
    questionId,
    subject,
  }),
})

export const wordGrader: Grader<WordWork> = {
  name: '字词',
  grade: giveVerdicts,
  resultPage: ({ id, batchId, homeworkId }) =>
    `/pages/zc/result/indexV1?id=${id}&${homeworkId ? `homeworkId=${homeworkId}` : `batchId=${batchId}`}`,
}
