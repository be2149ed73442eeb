import { apiClient } from '@/api/apiClient'

/* Whatever the service has no value for is null or left out; rates are fractions. */

export interface ReportPupil {
  studentId?: string
  studentName?: string | null
  studentNo?: string | null
  /** The wrong answers, or the score. */
  value?: number | string | null
}

export interface ReportBand {
  /** By the number of wrong answers. */
  label?: string | null
  /** By grade level. */
  level?: string | null
  count?: number | null
  percentage?: number | null
  students?: ReportPupil[] | null
}

export interface ReportRow {
  answerId?: string | null
  studentName?: string | null
  correctNum?: number | null
  wrongNum?: number | null
  correctRate?: number | null
  score?: number | null
  classRank?: number | null
}

export interface ReportWord {
  word: string
  wrongCount?: number | null
  errorRate?: number | null
  students?: ReportPupil[] | null
}

export interface WordReport {
  /** Begins with "En" for English exercises. */
  questionType?: string | null
  questionTypeStr?: string | null
  homeworkName?: string | null
  className?: string | null
  generatedAt?: string | null
  /** It was graded the first way, for which there is no report. */
  legacyResult?: boolean | null
  overview?: {
    assignedCount?: number | null
    correctedCount?: number | null
    unsubmittedCount?: number | null
    totalScore?: number | null
    averageScore?: number | null
    averageCorrectRate?: number | null
    allCorrectCount?: number | null
    wordCount?: number | null
  } | null
  errorCountDist?: ReportBand[] | null
  levelDist?: ReportBand[] | null
  studentRows?: ReportRow[] | null
  wordStats?: ReportWord[] | null
  unsubmittedStudents?: ReportPupil[] | null
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/zc/v2/statistic/hasCorrected/:homeworkId': { reply: boolean }
    'POST /user/zc/v2/statistic/report': {
      again: 'reads'
      body: { homeworkId: string }
      reply: WordReport | null
    }
    /* Spreadsheets as Base64 text. */
    'POST /user/zc/v2/export/statistic/excel/base64': {
      again: 'reads'
      body: { homeworkId: string }
      reply: string
    }
    'POST /user/zc/v2/export/wrongWord/excel/base64': {
      again: 'reads'
      body: { homeworkId: string }
      reply: string
    }
  }
}

export const hasGradedWords = (homeworkId: string) =>
  apiClient.get('/user/zc/v2/statistic/hasCorrected/:homeworkId', { homeworkId })

export const getWordReport = (homeworkId: string) =>
  apiClient.post('/user/zc/v2/statistic/report', { homeworkId })

export const getResultsSheet = (homeworkId: string) =>
  apiClient.post('/user/zc/v2/export/statistic/excel/base64', { homeworkId })

export const getWrongWordsSheet = (homeworkId: string) =>
  apiClient.post('/user/zc/v2/export/wrongWord/excel/base64', { homeworkId })
