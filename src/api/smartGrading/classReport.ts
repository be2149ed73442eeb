import { anySuccess } from '@/api/anySuccess'
import { apiClient } from '@/api/apiClient'

/* What the service has no value for is null or left out. Rates are fractions. */

export type Figure = number | string | null

export interface TierPupil {
  studentId?: string | null
  studentName?: string | null
  studentNo?: string | null
  rate?: Figure
}

/** The pupils whose rates lie within its bounds. */
export interface RateTier {
  level?: string | null
  minRate?: Figure
  maxRate?: Figure
  count?: Figure
  students?: TierPupil[] | null
}

/** One option of a choice question. The second names are those of older reports. */
export interface OptionAnalysis {
  option?: string | null
  selectedStudentCount?: Figure
  selectedCount?: Figure
  /** Of the pupils who answered. */
  selectedRate?: Figure
  correctRate?: Figure
  rightRate?: Figure
  incorrectRate?: Figure
  wrongRate?: Figure
  errorRate?: Figure
}

export interface QuestionPupil {
  answerId?: string | null
  studentId?: string | null
  studentName?: string | null
  studentNo?: string | null
  /** Of a choice question: the options, with or without separators. */
  studentAnswer?: string | null
  verdict?: string | null
}

type SamplePicture = string | Partial<Record<'url' | 'imgUrl' | 'imageUrl', string | null>> | null

export interface QuestionAnalysis {
  aggregateQuestionId?: string | null
  displayQuestionNo?: string | null
  questionType?: string | null
  correctRate?: Figure
  scoreRate?: Figure
  /** Of all counted pupils together, like the next. */
  totalScore?: Figure
  totalMaxScore?: Figure
  matchedStudentCount?: Figure
  questionImages?: SamplePicture[] | null
  optionDistribution?: OptionAnalysis[] | null
  studentResults?: QuestionPupil[] | null
}

export interface ReportStatistics {
  distributionStudentCount?: Figure
  scoreRateDistribution?: RateTier[] | null
  correctRateDistribution?: RateTier[] | null
}

export interface ReportBody {
  homeworkId?: string | null
  assignedStudentCount?: Figure
  submittedStudentCount?: Figure
  submissionRate?: Figure
  scoreRate?: Figure
  averageScoreRate?: Figure
  avgScoreRate?: Figure
  correctRate?: Figure
  averageCorrectRate?: Figure
  avgCorrectRate?: Figure
  fullScore?: Figure
  maxScore?: Figure
  homeworkFullScore?: Figure
  homeworkMaxScore?: Figure
  totalMaxScore?: Figure
  maxTotalScore?: Figure
  statistics?: ReportStatistics | null
  questions?: QuestionAnalysis[] | null
}

/** The report is in `report`, or in `aggregationReport`, or is the reply itself. */
export interface ReportReply extends ReportBody {
  data?: ReportReply | null
  /** "READY", "OUTDATED" or "NOT_GENERATED". */
  reportStatus?: string | null
  status?: string | null
  generatedAt?: string | null
  isScored?: boolean | null
  report?: ReportBody | null
  aggregationReport?: ReportBody | null
}

export interface ScoreRow {
  studentId?: string | null
  studentName?: string | null
  studentNo?: string | null
  className?: string | null
  correctRate?: Figure
  score?: Figure
  classRank?: Figure
  absent?: boolean | null
}

export interface ScoreList {
  /** Scores are shown unless this is false. */
  showScore?: boolean | null
  className?: string | null
  homeworkName?: string | null
  rows?: ScoreRow[] | null
}

/** A file as Base64 text. */
interface NamedFile {
  base64?: string | null
  fileName?: string | null
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/smartGrading/aggregation/homework/:homeworkId': { reply: ReportReply | null }
    'GET /user/smartGrading/aggregation/homework/:homeworkId/scores': {
      reply: (ScoreList & { data?: ScoreList | null }) | null
    }
    'POST /user/smartGrading/aggregation/homework/:homeworkId/refresh': {
      again: 'same'
      reply: unknown
    }
    'POST /user/smartGrading/export/homework/:homeworkId/scoreList/excel/base64': {
      again: 'reads'
      reply: string | (NamedFile & { data?: string | NamedFile | null }) | null
    }
  }
}

export const getClassReport = (homeworkId: string) =>
  anySuccess(
    apiClient.get('/user/smartGrading/aggregation/homework/:homeworkId', { homeworkId }),
    {},
  )

export async function getScoreList(homeworkId: string): Promise<ScoreList> {
  const path = '/user/smartGrading/aggregation/homework/:homeworkId/scores'
  const reply = await anySuccess(apiClient.get(path, { homeworkId }), {})
  return reply?.data ?? reply ?? {}
}

/** Has the service compute the report anew. */
export const refreshClassReport = (homeworkId: string) =>
  anySuccess(
    apiClient.post('/user/smartGrading/aggregation/homework/:homeworkId/refresh', { homeworkId }),
    {},
  )

/** A spreadsheet of the score list. */
export async function getScoreSheet(homeworkId: string): Promise<NamedFile> {
  const path = '/user/smartGrading/export/homework/:homeworkId/scoreList/excel/base64'
  const reply = await anySuccess(apiClient.post(path, { homeworkId }))
  const file = (typeof reply === 'string' ? reply : reply?.data) ?? reply
  return typeof file === 'string' ? { base64: file } : (file ?? {})
}
