/*
 * Fetches how one homework's essays spread over the score levels, which pupils are in a level, and
 * the class's report. The declaration merges the paths into `Calls`, with their request and reply
 * types. Nothing is kept between calls, so a caller passes the homework's id each time. The report
 * takes separate calls: one asks for its generation, one reads its status as a number, and one
 * fetches the PDF.
 */
import { apiClient } from '@/api/apiClient'
import { requireList } from '@/utils/lists/listReplies'

/** A level of the teacher's rating scheme. */
export interface ScoreLevelShare {
  levelName: string
  /** Of the graded essays, in percent. */
  percentage?: number | null
  num: number
}

export interface ScoreLevelTab {
  name: string
  count: number
}

export interface ScoreLevelStudent {
  studentNo?: string | null
  name?: string | null
  score?: number | null
}

/** The class's report is generated once for each homework. */
export const ReportStatus = { none: 0, generating: 1, ready: 2 } as const

declare module '@/api/calls' {
  interface Calls {
    'GET /user/homework/statistic/scoreChart/v2/:homeworkId': { reply: ScoreLevelShare[] }
    'GET /user/homework/statistic/scoreLevelNum/v2/:homeworkId': { reply: ScoreLevelTab[] }
    'POST /user/homework/statistic/scoreData/v2/:homeworkId': {
      again: 'reads'
      body: { level: string }
      reply: { students?: ScoreLevelStudent[] | null }
    }
    /** One of `ReportStatus`. */
    'GET /user/homework/manage/report/status/:homeworkId': { reply: number }
    'GET /user/homework/manage/report/generate/:homeworkId': { again: 'same'; reply: unknown }
    /** A PDF as Base64 text. */
    'POST /user/homework/manage/renderReport/base64/:homeworkId': { again: 'reads'; reply: string }
  }
}

export const getScoreLevelShares = async (homeworkId: string) =>
  requireList(
    await apiClient.get('/user/homework/statistic/scoreChart/v2/:homeworkId', { homeworkId }),
  )

export const getScoreLevels = async (homeworkId: string) =>
  requireList(
    await apiClient.get('/user/homework/statistic/scoreLevelNum/v2/:homeworkId', { homeworkId }),
  )

/** The pupils whose essays have reached a level. */
export async function getPupilsOfLevel(homeworkId: string, level: string) {
  const path = '/user/homework/statistic/scoreData/v2/:homeworkId'
  // A missing or null `students` becomes an empty list, so callers can loop without a check. The
  // reply itself has to be an object.
  return (await apiClient.post(path, { homeworkId }, { level })).students ?? []
}

/**
 * `??` replaces only null and undefined: a 2 stays 2, and an empty reply counts as 0, `none`.
 */
export const getReportStatus = async (homeworkId: string) =>
  (await apiClient.get('/user/homework/manage/report/status/:homeworkId', { homeworkId })) ??
  ReportStatus.none

/**
 * The reply is typed `unknown`; progress is read with `getReportStatus`.
 */
export const generateReport = (homeworkId: string) =>
  apiClient.get('/user/homework/manage/report/generate/:homeworkId', { homeworkId })

export const getReportPdf = (homeworkId: string) =>
  apiClient.post('/user/homework/manage/renderReport/base64/:homeworkId', { homeworkId })
