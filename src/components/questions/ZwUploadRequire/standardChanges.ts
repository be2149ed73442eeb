import type { EssayQuestion, GradingStandard } from '@/api/questions/questions'
import { StandardType } from '@/api/questions/standardType'

const noQuestion = {
  id: '',
  name: '',
  writingRequest: '',
  score: null,
  wordNum: null,
  wordNumMax: null,
  grade: null,
  gradeStr: '',
}

/** Clears the question, including its full score, which must then be chosen again. */
export function resetToGeneral(standard: GradingStandard) {
  Object.assign(standard, noQuestion, { type: StandardType.general })
}

/**
 * Applies the question returned by the editor. It always becomes the teacher's own, because the
 * service saves an edited official question as a copy. After a deletion `saved` has no question, and
 * the general standard takes its place.
 */
export function applySavedQuestion(standard: GradingStandard, saved: Partial<EssayQuestion>) {
  if (!saved.id) return resetToGeneral(standard)
  const { id, name, writingRequest, score, wordNum, wordNumMax, grade, gradeStr, ...rest } = {
    ...noQuestion,
    ...saved,
  }
  const { isOfficial, correctRequest, questionType, questionTypeName } = rest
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
