/*
 * Brings the service's replies about a class's homework into one shape with its lists in place.
 * readReport looks for the body under data, report or aggregationReport, or takes the reply
 * itself, and passes it to readBody. That takes the statistics from the body, or else from beside
 * it, and readTier completes their tiers. readScores does the like for the list of scores, and
 * classNameOf expects its result.
 */
import type {
  QuestionAnalysis,
  RateTier,
  ReportBody,
  ReportReply,
  ScoreList,
  ScoreRow,
  TierPupil,
} from '@/api/smartGrading/classReport'
import { firstNumber } from '@/components/classReport/figures'

/** The report with its lists in place, whichever way the service sent it. */
export interface ClassReport {
  /** "READY", "OUTDATED", "NOT_GENERATED" or empty; others are shown as they are. */
  status: string
  generatedAt: string
  isScored: boolean
  body?: ClassFigures
}

export interface ClassFigures extends Omit<ReportBody, 'statistics'> {
  questions: QuestionAnalysis[]
  distributionStudentCount: unknown
  scoreTiers: Tier[]
  correctTiers: Tier[]
}

export interface Tier extends RateTier {
  count: number
  students: TierPupil[]
}

export function readReport(reply: ReportReply | null): ClassReport {
  const sent = reply?.data ?? reply ?? {}
  // A reply is its own body if isBody finds one of the keys in it. { reportStatus: 'NOT_GENERATED'
  // } has none, so body stays undefined and its status is kept.
  const body = sent.report ?? sent.aggregationReport ?? (isBody(sent) ? sent : undefined)
  return {
    status: sent.reportStatus || sent.status || (body ? 'READY' : ''),
    generatedAt: sent.generatedAt ?? '',
    isScored: sent.isScored === true,
    body: body && readBody(body, sent),
  }
}

const isBody = (sent: ReportReply) =>
  ['questions', 'statistics', 'homeworkId', 'assignedStudentCount'].some((key) => key in sent)

function readBody(body: ReportBody, sent: ReportReply): ClassFigures {
  const statistics = body.statistics ?? sent.statistics
  return {
    ...body,
    questions: listOf(body.questions),
    distributionStudentCount: statistics?.distributionStudentCount,
    scoreTiers: listOf(statistics?.scoreRateDistribution).map(readTier),
    correctTiers: listOf(statistics?.correctRateDistribution).map(readTier),
  }
}

function readTier(tier: RateTier): Tier {
  const students = listOf(tier.students)
  // count has to follow the spread, or the sent value would replace it. Three pupils without a
  // sent count give 3.
  return { ...tier, students, count: firstNumber(tier.count) ?? students.length }
}

const listOf = <T>(value: T[] | null | undefined): T[] => (Array.isArray(value) ? value : [])

export interface ClassScores {
  showsScore: boolean
  className: string
  homeworkName: string
  rows: ScoreRow[]
}

/**
 * Scores are shown unless showScore is exactly false, so a missing or null flag shows them.
 */
export const readScores = ({
  showScore,
  className,
  homeworkName,
  rows,
}: ScoreList): ClassScores => ({
  showsScore: showScore !== false,
  className: className ?? '',
  homeworkName: homeworkName ?? '',
  rows: listOf(rows),
})

/** Empty where neither the list nor a pupil names a class. */
export const classNameOf = ({ className, rows }: ClassScores): string =>
  className || rows.find((row) => row.className)?.className || ''
