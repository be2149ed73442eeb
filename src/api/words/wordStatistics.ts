import { apiClient } from '@/api/apiClient'
import type { ExportTarget } from '@/api/exports/batchExports'
import { requireList } from '@/utils/lists/listReplies'
import type { QuestionZcType } from './zcType'

/* What became of the sheets of one batch or one homework. Rates are percentages. */

/** A word that pupils got wrong. */
export interface FrequentError {
  id: string
  word: string
  errorRate: number | string | null
}

export interface ScoreLevel {
  level: string
  /** Of the pupils. */
  percentage?: number | null
  count?: number | null
}

export interface ZcLevelScoreRow {
  answerId: string
  studentName?: string | null
  userScore?: number | null
  level: string
}

/** One word homework of a class. */
export interface ZcHomeworkStat {
  homeworkId: string
  name: string
  questionType: QuestionZcType
  questionTypeStr: string
  /** Empty when it is about no question. */
  zcQuestionId?: string | null
  passRate: number
  rateColor?: string | null
  createTime: string
}

/** How the service sorts the homework of a class. */
export const HomeworkOrder = { passRate: 1, time: 2 } as const

export type HomeworkOrder = (typeof HomeworkOrder)[keyof typeof HomeworkOrder]

interface Sorting {
  sortBy: HomeworkOrder
  isAsc: boolean
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/zc/statistic/wrongWord': {
      again: 'reads'
      body: ExportTarget
      reply: FrequentError[]
    }
    'POST /user/zc/statistic/writingErrors': {
      again: 'reads'
      body: ExportTarget
      reply: FrequentError[]
    }
    'POST /user/zc/statistic/scoreLevel': {
      again: 'reads'
      body: { batchId?: string; homeworkId?: string }
      reply: ScoreLevel[]
    }
    'POST /user/zc/statistic/studentScoresByLevel': {
      again: 'reads'
      /** "全部" for all pupils. */
      body: { level: string; homeworkId: string }
      reply: ZcLevelScoreRow[]
    }
    'POST /user/zc/statistic/homeworkByClass/:classId': {
      again: 'reads'
      body: Sorting
      reply: ZcHomeworkStat[]
    }
    /** A spreadsheet as Base64 text. */
    'POST /user/zc/export/statistic/excel/base64': {
      again: 'reads'
      body: { batchId: string }
      reply: string
    }
  }
}

/** Passages that are written from memory have their own. */
export const getFrequentErrors = async (quesType: string, target: ExportTarget) =>
  requireList(
    await apiClient.post(
      quesType === 'TextWriting'
        ? '/user/zc/statistic/writingErrors'
        : '/user/zc/statistic/wrongWord',
      target,
    ),
  )

export const getScoreLevels = async (target: { batchId?: string; homeworkId?: string }) =>
  requireList(await apiClient.post('/user/zc/statistic/scoreLevel', target))

export const getScoresOfLevel = async (homeworkId: string, level: string) =>
  requireList(
    await apiClient.post('/user/zc/statistic/studentScoresByLevel', { level, homeworkId }),
  )

export const getHomeworkStats = async (classId: string, sorting: Sorting) =>
  requireList(
    await apiClient.post('/user/zc/statistic/homeworkByClass/:classId', { classId }, sorting),
  )

export const getBatchScoreTable = (batchId: string) =>
  apiClient.post('/user/zc/export/statistic/excel/base64', { batchId })
