import type { EssayLanguage } from '@/api/questions/questions'
import type { SmartAnswerRecord, SmartAnswerStatus } from '@/api/smartGrading/smartWorks'
import { defineBatchKind } from '@service/school/works/batches'
import type { Exercise, ExerciseWork } from '@service/school/works/exercises'
import type { Grader } from '@service/school/works/grading'
import { defineWorks } from '@service/school/works/works'

/** A pupil's homework pages, graded by AI. */
export interface SmartWork extends ExerciseWork {
  status: SmartAnswerStatus
  subject: EssayLanguage
  scoreSetting: string
  correctResult?: SmartAnswerRecord['correctResult']
}

export const smartWorks = defineWorks<SmartWork>()

export const smartBatches = defineBatchKind<Exercise>({
  name: 'FreeSmart',
  label: '作业自由批改',
  order: 20,
  works: smartWorks,
  describe: (exercise) => exercise,
})

export const smartGrader: Grader<SmartWork> = {
  name: '作业',
  grade(work, position) {
    const score = work.scoreSetting === 'NO_SCORE' ? undefined : 100 - ((position * 7 + 4) % 31)
    work.correctResult = { scoring_summary: { score, max_score: 100 } }
  },
  fail(work) {
    work.correctResult = { failure_reason: { teacher_message: '图片模糊，请重新拍照上传' } }
  },
  resultPage: ({ id, batchId }) =>
    `/pages/homework/smart/correctResult/index?answerId=${id}&batchId=${batchId}`,
}
