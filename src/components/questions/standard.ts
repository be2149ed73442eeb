import { isNothingFound } from '@/api/failure'
import type { EssayQuestion, GradingStandard } from '@/api/questions/questions'
import { StandardType } from '@/api/questions/standardType'

/** The default standard: no grade yet, and a full score of 30. */
export const generalStandard = (): GradingStandard => ({
  id: '',
  name: '',
  writingRequest: '',
  score: 30,
  style: 'Other',
  subject: 'Chinese',
  type: StandardType.general,
  wordNum: 0,
  wordNumMax: null,
  grade: null,
  gradeStr: '',
})

export const questionStandard = (question: EssayQuestion): GradingStandard => ({
  ...question,
  type: question.isOfficial ? StandardType.officialQuestion : StandardType.ownQuestion,
})

/** What essays lack that are to get a score. A question takes its full score along when it goes. */
export const problemOfStandard = ({ type, score }: GradingStandard) =>
  type === StandardType.general && !score ? '请选择分制' : undefined

/** Why essays can't be graded by the question that they were to be graded by. */
export const problemOfLoading = (error: unknown) =>
  isNothingFound(error)
    ? '作文题目已删除，请重新选择批改标准'
    : '作文题目加载失败，请重新选择批改标准'
