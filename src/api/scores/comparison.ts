import { apiClient } from '@/api/apiClient'

type Id = string | number

/** A published score sheet, as the comparison of exams names it. */
export interface CompareSheet {
  id: Id
  sheetName?: string | null
  subjects?: string[] | null
  className?: string | null
  /** Text, to be shown as it is. */
  examTime?: string | null
  createTime?: string | null
}

/** A chosen subject for which a sheet has no column of that name. */
export interface MissingColumn {
  sheetId: Id
  sheetName?: string | null
  missingSubject: string
  /** The sheet's columns, one of which can take its place. */
  availableColumns?: string[] | null
}

/** By subject and sheet: the column to use. */
export type ColumnMapping = Record<string, Record<string, string>>

interface CompareChoice {
  classId: Id
  subjects: string[]
  sheetIds: Id[]
}

export interface CompareRequest extends CompareChoice {
  columnMapping: ColumnMapping
}

type Figure = number | string | null

/** A pupil's scores and ranks, by the place of the sheet. */
export interface StudentTrend {
  studentId?: Id | null
  studentName?: string | null
  scores?: Figure[] | null
  ranks?: Figure[] | null
}

export interface SubjectTrend {
  subject?: string | null
  /** In the order of the exams. */
  sheetSequence?: CompareSheet[] | null
  studentTrends?: StudentTrend[] | null
}

export interface CompareResult {
  subjects?: string[] | null
  trendData?: SubjectTrend[] | null
  /** For a trend without a `sheetSequence`. */
  sheets?: CompareSheet[] | null
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/private-score/analysis/sheetList/:classId': { reply: CompareSheet[] }
    'POST /user/private-score/analysis/subject/list': {
      again: 'reads'
      body: { classId: Id; sheetIds: Id[] }
      reply: { subjects?: string[] | null } | null
    }
    'POST /user/private-score/analysis/compare/validate': {
      again: 'reads'
      body: CompareChoice
      reply: { canCompare?: boolean | null; mappingRequired?: MissingColumn[] | null } | null
    }
    'POST /user/private-score/analysis/compare': {
      again: 'reads'
      body: CompareRequest
      reply: CompareResult
    }
  }
}

export const getComparableSheets = (classId: Id) =>
  apiClient.get('/user/private-score/analysis/sheetList/:classId', { classId })

/** The subjects of these sheets. */
export const getComparableSubjects = async (classId: Id, sheetIds: Id[]): Promise<string[]> => {
  const path = '/user/private-score/analysis/subject/list'
  return (await apiClient.post(path, { classId, sheetIds }))?.subjects ?? []
}

export const validateComparison = (choice: CompareChoice) =>
  apiClient.post('/user/private-score/analysis/compare/validate', choice)

export const compareSheets = (request: CompareRequest) =>
  apiClient.post('/user/private-score/analysis/compare', request)
