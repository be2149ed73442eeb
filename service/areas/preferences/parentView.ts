import type { ParentViewConfig } from '@/api/preferences/parentView'
import { definePreferences } from '@service/school/preferences'

/** What parents see of an essay that this teacher has had graded. */
export const parentView = definePreferences<ParentViewConfig>({
  checkMode: true,
  scoreStyle: 0,
  exportWord: true,
  reSubmit: false,
  score: true,
  answerImg: true,
  overallComment: true,
  comment: true,
  polish: true,
  basePolish: true,
  modelPolish: true,
  compare: true,
  writingGuide: true,
  writingIdea: true,
})
