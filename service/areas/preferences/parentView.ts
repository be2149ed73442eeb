import type { ParentViewConfig } from '@/api/preferences/parentView'
import { definePreferences } from '@service/school/preferences'
import { route } from '@service/school/route'

const parentViews = definePreferences<ParentViewConfig>({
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

export const parentViewRoutes = [
  route('GET', '/user/config/student', ({ state, teacher }) => parentViews.of(state, teacher.id)),
  route('POST', '/user/config/student', (call) => parentViews.save(call, call.body)),
]
