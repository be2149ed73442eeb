import { apiClient } from '@/api/apiClient'

/** HIGH: from 60 % similarity. SUSPECT: from 30 %. */
export type DupLevel = 'HIGH' | 'SUSPECT'

export interface DupAuthor {
  answerId: string
  name: string
}

/** Two essays that resemble each other. Ratios and similarities are whole or decimal percentages. */
export interface DupPair {
  a: DupAuthor
  b: DupAuthor
  /** How much of the first essay repeats the second, and the other way round. */
  ratioA: number
  ratioB: number
  similarity: number
  level: DupLevel
}

/** Several essays that all resemble each other. */
export interface DupGroup {
  members: DupAuthor[]
  maxSimilarity: number
}

export interface DupCheckResult {
  checkedCount: number
  highCount?: number | null
  suspectCount?: number | null
  /** Left out: not graded yet, archived, without enough text. */
  unCorrectedCount?: number | null
  archivedCount?: number | null
  invalidCount?: number | null
  /** One of the two essays may be missing. */
  pairs?: Array<Omit<DupPair, 'a' | 'b'> & { a?: DupAuthor | null; b?: DupAuthor | null }> | null
  groups?: DupGroup[] | null
}

/** A repeated passage, in UTF-16 code units; `end` is exclusive. */
export interface DupRange {
  start: number
  end: number
  /** DUP: also in the other essay. COMMON: in the whole class's, and not counted. */
  type: 'DUP' | 'COMMON'
}

export interface DupCompareSide extends DupAuthor {
  ratio: number
  fullText: string
  /** In ascending order. */
  ranges?: DupRange[] | null
}

export interface DupCompareDetail {
  similarity: number
  level: DupLevel
  a?: DupCompareSide | null
  b?: DupCompareSide | null
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/homework/dupCheck/check/:homeworkId': { reply: DupCheckResult }
    'GET /user/homework/dupCheck/detail/:homeworkId': {
      query: { answerIdA: string; answerIdB: string }
      reply: DupCompareDetail
    }
  }
}

/** Compares all graded essays of a class, which takes a while. */
export const checkDuplicates = (homeworkId: string) =>
  apiClient.get('/user/homework/dupCheck/check/:homeworkId', { homeworkId })

export const compareEssays = (homeworkId: string, answerIdA: string, answerIdB: string) =>
  apiClient.get(
    '/user/homework/dupCheck/detail/:homeworkId',
    { homeworkId },
    { params: { answerIdA, answerIdB } },
  )
