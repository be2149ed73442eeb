import type { EssayLanguage } from '@/api/questions/questions'
import type { ScoreSetting } from '@/api/smartGrading/smartHomework'
import type { SmartAnswerRecord, SmartAnswerStatus } from '@/api/smartGrading/smartWorks'
import { defineBatchKind } from '@service/school/works/batches'
import type { Exercise, ExerciseWork } from '@service/school/works/exercises'
import type { Grader } from '@service/school/works/grading'
import { defineWorks } from '@service/school/works/works'
import { feedbackOn } from './feedback'
import { gradeQuestions, isAllRight, totalOf, type GradedQuestion } from './questions'

/** A pupil's homework pages, graded by AI. */
export interface SmartWork extends ExerciseWork {
  status: SmartAnswerStatus
  subject: EssayLanguage
  scoreSetting: ScoreSetting
  /** The reference answer of a free work; the others have that of their homework. */
  questionId?: string
  /** A full score makes it an excellent work. */
  isExcellentWhenFull?: boolean
  isExcellent?: boolean
  /** Missing until it is graded. */
  questions?: GradedQuestion[]
  correctResult?: SmartAnswerRecord['correctResult']
}

export const smartWorks = defineWorks<SmartWork>()

interface SmartExercise extends Exercise {
  /** The reference answer that the works were last graded against. */
  questionId?: string
}

export const smartBatches = defineBatchKind<SmartExercise>({
  name: 'FreeSmart',
  label: '作业自由批改',
  order: 20,
  works: smartWorks,
  describe: (exercise) => exercise,
})

export const smartGrader: Grader<SmartWork> = {
  name: '作业',
  grade(work, position) {
    work.questions = gradeQuestions(position)
    const total = totalOf(work.questions, work.scoreSetting)
    work.correctResult = {
      scoring_summary: total ?? {},
      overall_feedback: JSON.stringify(feedbackOn(work.questions)),
    }
    if (work.isExcellentWhenFull && isAllRight(work.questions)) work.isExcellent = true
  },
  fail(work) {
    work.correctResult = { failure_reason: { teacher_message: '图片模糊，请重新拍照上传' } }
  },
  resultPage: ({ id, batchId, homeworkId }) =>
    `/pages/homework/smart/correctResult/index?answerId=${id}&${
      homeworkId ? `homeworkId=${homeworkId}` : `batchId=${batchId}`
    }`,
}
