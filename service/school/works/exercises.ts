import type { AnswerImage, EssayStatus } from '@/api/essays/essays'
import type { SmartAnswerRecord, SmartAnswerStatus } from '@/api/home/gradingBatches'
import type { EssayLanguage } from '@/api/questions/questions'
import type { Grader } from './grading'
import type { Work, WorkBatch, Works } from './works'

export interface ExerciseBatch extends WorkBatch {
  /** "SmartHomework", or the type of word exercise. */
  correctType: string
  correctTypeStr: string
  questionName: string
  subject: EssayLanguage
}

/** A pupil's sheet of a word exercise. */
export interface WordWork extends Work {
  status: EssayStatus
  /** The type of word exercise. */
  quesType: string
  userImgAnswerList: AnswerImage[]
}

/** A pupil's homework pages, graded by AI. */
export interface SmartWork extends Work {
  status: SmartAnswerStatus
  subject: EssayLanguage
  scoreSetting: string
  userImgAnswerList: AnswerImage[]
  correctResult?: SmartAnswerRecord['correctResult']
}

export type WordWorks = Works<ExerciseBatch, WordWork>
export type SmartWorks = Works<ExerciseBatch, SmartWork>

export const createWorks = <Batch extends WorkBatch, Item extends Work>(): Works<Batch, Item> => ({
  batches: new Map(),
  records: new Map(),
})

/** The app offers to have such pages graded as an essay. */
export const isAnEssay = '检测到这是作文，请使用作文批改功能'

export const wordGrader: Grader<WordWork> = {
  name: '字词',
  grade: () => {},
  resultPage: ({ id, batchId }) => `/pages/zc/result/indexV1?id=${id}&batchId=${batchId}`,
}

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
