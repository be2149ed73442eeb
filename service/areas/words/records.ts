import type { EssayStatus } from '@/api/essays/essays'
import { defineBatchKind } from '@service/school/works/batches'
import type { Exercise, ExerciseWork } from '@service/school/works/exercises'
import type { Grader } from '@service/school/works/grading'
import { defineWorks } from '@service/school/works/works'

/** A pupil's sheet of a word exercise. */
export interface WordWork extends ExerciseWork {
  status: EssayStatus
  /** The type of word exercise. */
  quesType: string
}

export const wordWorks = defineWorks<WordWork>()

export const wordBatches = defineBatchKind<Exercise>({
  name: 'FreeWord',
  label: '字词自由批改',
  order: 30,
  works: wordWorks,
  describe: (exercise) => exercise,
})

export const wordGrader: Grader<WordWork> = {
  name: '字词',
  grade: () => {},
  resultPage: ({ id, batchId }) => `/pages/zc/result/indexV1?id=${id}&batchId=${batchId}`,
}
