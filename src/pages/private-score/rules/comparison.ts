import type {
  CompareResult,
  CompareSheet,
  MissingColumn,
  StudentTrend,
  SubjectTrend,
} from '@/api/scores/comparison'
import type { ChartData, YAxisConfig } from '@/pages/private-score/components/chart/chartConfig'
import { scoreAxis } from '@/pages/private-score/components/chart/valueAxis'
import { scoreOf } from './scoreCells'

/** What the chart and the table show of a pupil. */
export type Figure = 'score' | 'rank'

const figuresOf = (pupil: StudentTrend, figure: Figure, sheets: CompareSheet[]) => {
  if (figure === 'score') return sheets.map((_, place) => scoreOf(pupil.scores?.[place]))
  // 0 is no rank.
  return sheets.map((_, place) => scoreOf(pupil.ranks?.[place]) || undefined)
}

const rounded = (value: number) => Math.round(value * 10) / 10

export function subjectNames({ subjects, trendData }: CompareResult, requested: string[]) {
  const named = (trendData ?? []).flatMap(({ subject }) => subject || [])
  return [subjects ?? [], named, requested].find((names) => names.length) ?? []
}

export const trendOf = ({ trendData }: CompareResult, subject?: string): SubjectTrend =>
  trendData?.find((trend) => trend.subject === subject) ?? trendData?.[0] ?? {}

export const sheetsOf = ({ sheets }: CompareResult, { sheetSequence }: SubjectTrend) =>
  sheetSequence ?? sheets ?? []

/** Finds a pupil in the list of another subject. One whom the teacher typed in has no id. */
export function findPupil(pupils: StudentTrend[], wanted?: StudentTrend) {
  if (!wanted || pupils.includes(wanted)) return wanted
  const { studentId, studentName } = wanted
  return pupils.find((other) =>
    studentId
      ? String(other.studentId) === String(studentId)
      : !other.studentId && other.studentName === studentName,
  )
}

/** The class average at each exam, of the pupils who were there. */
function averages(pupils: StudentTrend[], sheets: CompareSheet[]) {
  const rows = pupils.map((pupil) => figuresOf(pupil, 'score', sheets))
  return sheets.map((_, place) => {
    const scores = rows.flatMap((row) => row[place] ?? [])
    const sum = scores.reduce((total, score) => total + score, 0)
    return scores.length ? rounded(sum / scores.length) : null
  })
}

interface Chart {
  chartData: ChartData
  yAxisConfig: Partial<YAxisConfig>
}

const dataset = (label: string, data: Array<number | null>, color: string) => ({
  label,
  data,
  color,
  gradientStart: color,
  gradientEnd: color,
})

const shortened = ({ sheetName }: CompareSheet) => `${(sheetName || '考试').slice(0, 2)}...`

/** The last one has little room beside it, and many have little room between them. */
const labelsOf = (sheets: CompareSheet[]) =>
  sheets.map((sheet, place) =>
    sheets.length > 5 || place === sheets.length - 1
      ? shortened(sheet)
      : sheet.sheetName || '考试成绩',
  )

export const colors = { pupil: '#2BD9A7', average: '#1EA7FF' }

/** A pupil over several exams: the scores beside the class average, or the ranks. */
export function comparisonChart(
  pupil: StudentTrend,
  pupils: StudentTrend[],
  sheets: CompareSheet[],
  figure: Figure,
): Chart {
  const labels = labelsOf(sheets)
  const values = figuresOf(pupil, figure, sheets).map((value) => value ?? null)
  const own = dataset(pupil.studentName || '学生本人', values, colors.pupil)
  if (figure === 'rank') {
    const largest = Math.max(1, ...values.map(Number))
    return {
      chartData: { labels, datasets: [own] },
      yAxisConfig: { autoRange: false, min: 0, max: largest, steps: largest, allowNegative: false },
    }
  }
  const average = averages(pupils, sheets)
  return {
    chartData: { labels, datasets: [own, dataset('班级平均', average, colors.average)] },
    yAxisConfig: scoreAxis([...values, ...average].map(Number)),
  }
}

export interface ComparisonRow {
  name: string
  value: string
  /** Without its sign. */
  change: string
  /** Better is a rank nearer to the first, and a higher score. */
  trend: 'better' | 'worse' | 'same'
}

const show = (value?: number) => (value === undefined ? '--' : String(rounded(value)))

/** Each exam with its change against the one before. */
export function comparisonRows(
  pupil: StudentTrend,
  sheets: CompareSheet[],
  figure: Figure,
): ComparisonRow[] {
  const values = figuresOf(pupil, figure, sheets)
  return sheets.map(({ sheetName }, place) => {
    const [now, before] = [values[place], values[place - 1]]
    const change = figure === 'score' ? difference(now, before) : difference(before, now)
    return {
      name: sheetName || `成绩${place + 1}`,
      value: show(now),
      change: change === undefined ? '--' : String(Math.abs(change)),
      trend: !change ? 'same' : change > 0 ? 'better' : 'worse',
    }
  })
}

const difference = (from?: number, less?: number) =>
  from === undefined || less === undefined ? undefined : rounded(from - less)

/** The missing columns of each subject, in the order of the reply. */
export function missingBySubject(missing: MissingColumn[]): Array<[string, MissingColumn[]]> {
  const groups = new Map<string, MissingColumn[]>()
  for (const column of missing) {
    const group = groups.get(column.missingSubject) ?? []
    groups.set(column.missingSubject, [...group, column])
  }
  return [...groups]
}
