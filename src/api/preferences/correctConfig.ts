import { apiClient } from '@/api/apiClient'
import { isRecord, withDefaults } from './replies'

/** How the teacher's essays are graded, and which texts the service generates. */
export interface CorrectConfig {
  /** 1: strict, 2: moderate, 3: lenient. */
  correctLevel?: number
  /** One of the service's styles, by its text. */
  commentStyle?: string
  /** Margin notes. 1: short, 2: detailed. */
  commentDetailLevel?: number
  /** 1: short, 2: medium, 3: long. */
  overallCommentLengthType?: number
  /** 1: cursive, 2: printed, 3: handwritten. */
  commentFont?: number
  /** Margin notes by paragraph (1), by sentence (2), or both (3). */
  commentType?: number
  /** 1: highlighter, 2: wavy line. */
  sentenceMarkStyle?: number
  /** How much a polished version may change. 1: little, 2: some, 3: much. */
  polishRange?: number
  /** Whether a polished version must keep to the word limit. 0: roughly, 1: strictly. */
  polishLimitLevel?: number

  /** The overall comment stands below the pupil's pages. */
  isImgOverallComment?: boolean
  overallComment?: boolean
  /** The detailed comment, with its parts. */
  comment?: boolean
  rewriteTitle?: boolean
  rewriteOpening?: boolean
  rewriteEnding?: boolean
  correctError?: boolean
  analysis?: boolean
  highlight?: boolean
  advice?: boolean
  question?: boolean
  /** The three polished versions. */
  polish?: boolean
  basePolish?: boolean
  modelPolish?: boolean
  secondDraftPolish?: boolean
  /** Comparison of the pupil's text with the polished versions. */
  compare?: boolean
  practice?: boolean
  writingIdea?: boolean

  /* Not on the form. */
  rewriteStartEnd?: boolean
  score?: boolean
  scoreStandard?: number
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/config/correct': { reply: CorrectConfig | null }
    'POST /user/config/correct': { again: 'same'; body: CorrectConfig }
    'GET /system/correct/commentStyle': { reply: Array<{ styleStr: string }> | null }
  }
}

const defaults: CorrectConfig = {
  correctLevel: 2,
  commentStyle: '',
  commentDetailLevel: 2,
  overallCommentLengthType: 2,
  commentFont: 2,
  sentenceMarkStyle: 1,
  polishRange: 2,
  polishLimitLevel: 0,
  isImgOverallComment: true,
  overallComment: true,
  comment: true,
  rewriteTitle: true,
  rewriteOpening: true,
  rewriteEnding: true,
  correctError: true,
  analysis: true,
  highlight: true,
  advice: true,
  question: true,
  polish: true,
  basePolish: true,
  modelPolish: true,
  secondDraftPolish: true,
  compare: true,
  practice: true,
  writingIdea: false,
  rewriteStartEnd: true,
  score: true,
  scoreStandard: 30,
}

export async function getCorrectConfig(): Promise<CorrectConfig> {
  const reply = await apiClient.get('/user/config/correct')
  if (!isRecord(reply)) return { ...defaults }
  const config = withDefaults(defaults, reply)
  return { ...config, overallCommentLengthType: config.overallCommentLengthType || 2 }
}

export const saveCorrectConfig = (config: CorrectConfig) =>
  apiClient.post('/user/config/correct', config)

export const getCommentStyles = () => apiClient.get('/system/correct/commentStyle')
