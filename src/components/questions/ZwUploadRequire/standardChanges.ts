import type { EssayQuestion, GradingStandard } from '@/api/questions/questions'
import { StandardType } from '@/api/questions/standardType'

const noQuestion = {
  id: '',
  name: '',
  writingRequest: '',
  score: null,
  wordNum: null,
  wordNumMax: null,
  gradeStr: '',
}

/** Nothing of the question stays, its full score included: a scale is to be picked anew. */
export function becomeGeneral(standard: GradingStandard) {
  Object.assign(standard, noQuestion, { type: StandardType.general })
}

/**
 * The question has been edited. What is saved is always the teacher's own: of an official question
 * the service keeps a copy. Nothing is saved of one that was deleted.
 */
export function takeSaved(standard: GradingStandard, saved: Partial<EssayQuestion>) {
  const { id, name, writingRequest, score, wordNum, wordNumMax, gradeStr, ...rest } = {
    ...noQuestion,
    ...saved,
  }
  const { isOfficial, correctRequest, questionType, questionTypeName, grade = null } = rest
  Object.assign(standard, {
    type: StandardType.ownQuestion,
    id,
    name,
    writingRequest,
    score,
    wordNum,
    wordNumMax,
    gradeStr,
    grade,
    isOfficial,
    correctRequest,
    questionType,
    questionTypeName,
  })
}
