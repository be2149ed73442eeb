import { apiClient } from '@/api/apiClient'

/** A range of an essay's full score, in percent. */
export interface ScoreLevel {
  name: string
  min: number
  max: number
}

/** The teacher's names for ranges of the full score, the highest first. */
export interface ScoreLevelScheme {
  schemeName: string
  sort: number
  items: ScoreLevel[]
}

declare module '@/api/calls' {
  interface Calls {
    /** Null: the teacher has none of her own. */
    'GET /user/config/scoreLevel': { reply: ScoreLevelScheme | null }
    'GET /user/config/scoreLevel/default': { reply: ScoreLevelScheme[] | null }
    'POST /user/config/scoreLevel': { again: 'same'; body: ScoreLevelScheme; reply: unknown }
  }
}

export const getScoreLevels = () => apiClient.get('/user/config/scoreLevel')

/** Schemes to start from. */
export const getPresetSchemes = () => apiClient.get('/user/config/scoreLevel/default')

export const saveScoreLevels = (scheme: ScoreLevelScheme) =>
  apiClient.post('/user/config/scoreLevel', scheme)
