import { apiClient } from '@/api/apiClient'
import { requireList } from '@/utils/lists/listReplies'
import { unwrapped, type MayBeWrapped } from './replies'

type Id = string | number

/** A subject of a score sheet; the analysis knows it by its id. */
export interface AnalysisSubject {
  id: Id
  subject: string
  sort?: number | string | null
}

/** Whole points, both ends included. */
export interface ScoreBand {
  min?: number | null
  max?: number | null
}

export type RateKey = 'excellent' | 'good' | 'pass' | 'low'

/** The rate standards of a subject in points, for the full score that they were computed on. */
export type AnalysisRule = { fullScore: number } & Record<RateKey, { min: number; max: number }>

type StoredRule = { fullScore?: number | string | null } & Partial<
  Record<RateKey, ScoreBand | null>
>

export interface RankedPupil {
  studentId?: Id | null
  studentName?: string | null
  studentNo?: string | null
  score?: number | string | null
  level?: string | null
  rank?: number | string | null
  absent?: boolean | null
}

/** All figures are the service's. A rate is a fraction or a percentage. */
export interface SubjectAnalysis {
  subject?: string | null
  fullScore?: number | string | null
  analysisRule?: StoredRule | null
  scoreStat?: {
    averageScore?: number | null
    maxScore?: number | null
    minScore?: number | null
    medianScore?: number | null
  } | null
  rateStat?: Partial<Record<`${RateKey}Rate`, number | string | null>> | null
  /** In the order in which they are shown. */
  scoreSegments?: Array<{ name?: string | null; count?: number | null }> | null
  rankList?: RankedPupil[] | null
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/private-score/analysis/subject/list/:sheetId': {
      reply: MayBeWrapped<Array<Partial<AnalysisSubject>>>
    }
    'GET /user/private-score/analysis/sheet/:sheetId/:subjectId/analysis': {
      reply: SubjectAnalysis | { data?: SubjectAnalysis | null }
    }
    'POST /user/private-score/analysis/update/analysis-rule/:sheetId/:subjectId': {
      again: 'same'
      body: AnalysisRule
      reply: boolean
    }
  }
}

/** The service may deliver what was asked for together with a failure code. */
async function dataOf(call: Promise<unknown>, isUsable: (data: unknown) => boolean) {
  try {
    return await call
  } catch (error) {
    const data = (error as { data?: unknown } | null)?.data
    if (isUsable(data)) return data
    throw error
  }
}

/** In their order on the sheet. */
export async function getAnalysisSubjects(sheetId: string): Promise<AnalysisSubject[]> {
  const call = apiClient.get('/user/private-score/analysis/subject/list/:sheetId', { sheetId })
  const reply = await dataOf(call, Array.isArray)
  const subjects = requireList(unwrapped(reply as MayBeWrapped<AnalysisSubject[]>))
  const placeOf = ({ sort }: AnalysisSubject) => Number(sort) || 0
  return subjects.filter(({ id, subject }) => id && subject).sort((a, b) => placeOf(a) - placeOf(b))
}

const isAnalysis = (data: unknown) =>
  typeof data === 'object' &&
  data !== null &&
  ('subject' in data || 'scoreStat' in data || 'rankList' in data)

export async function getSubjectAnalysis(sheetId: string, subjectId: Id): Promise<SubjectAnalysis> {
  const path = '/user/private-score/analysis/sheet/:sheetId/:subjectId/analysis'
  const reply = await dataOf(apiClient.get(path, { sheetId, subjectId }), isAnalysis)
  const analysis = isAnalysis(reply) ? reply : (reply as { data?: unknown } | null)?.data
  if (!isAnalysis(analysis)) throw new Error('The reply has no analysis')
  return analysis as SubjectAnalysis
}

export async function saveAnalysisRule(sheetId: string, subjectId: Id, rule: AnalysisRule) {
  const path = '/user/private-score/analysis/update/analysis-rule/:sheetId/:subjectId'
  const call = apiClient.post(path, { sheetId, subjectId }, rule, { ifLost: 'reload' })
  const isStored = await dataOf(call, (data) => data === true)
  if (isStored !== true) throw { msg: (isStored as { msg?: string } | null)?.msg }
}
