import { apiClient } from '@/api/apiClient'
import { isRecord } from './replies'

/** What the parents see of a graded essay, and what they may do with it. */
export interface ParentViewConfig {
  /** Parents see a result only after the teacher has checked it. */
  checkMode?: boolean
  /** 0: the rating level; else the score. */
  scoreStyle?: number
  exportWord?: boolean
  reSubmit?: boolean
  score?: boolean
  answerImg?: boolean
  overallComment?: boolean
  comment?: boolean
  polish?: boolean
  basePolish?: boolean
  modelPolish?: boolean
  compare?: boolean
  writingGuide?: boolean
  writingIdea?: boolean
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/config/student': { reply: ParentViewConfig | null }
    'POST /user/config/student': { again: 'same'; body: ParentViewConfig }
  }
}

const defaults: ParentViewConfig = {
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
}

export async function getParentView(): Promise<ParentViewConfig> {
  const reply = await apiClient.get('/user/config/student')
  return isRecord(reply) ? reply : { ...defaults }
}

export const saveParentView = (config: ParentViewConfig) =>
  apiClient.post('/user/config/student', config)
