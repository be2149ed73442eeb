/*
 * Turns the service's record of one pupil into texts that are ready to show, once for parents and
 * once for the teacher. Both reports take their figures from `totalScore` and `classRank` and
 * their subject rows from `table`, which applies a list of columns to the items. They differ in
 * which figures and columns they hand over, and in whether a level may stand in for a score.
 * Nothing is changed in the record, and missing parts of it end as empty texts, `--` or empty
 * lists.
 */
import type { ReportItem, ScoreRecordDetail } from '@/api/scores/records'
import { showCell, totalOf } from './scoreCells'
import { timeText } from './timeText'

/** One pupil's report as it is shown. */
export interface Report {
  title: string
  facts: Array<{ label: string; value: string; isHalf?: boolean }>
  /** Over all subjects: 第 3 名. */
  figures: Array<{ before?: string; value: string; after?: string; caption: string }>
  columns: string[]
  /**
   * `cells` has one text per entry of `columns`, in the same order.
   */
  rows: Array<{ subject: string; isAbsent: boolean; cells: string[] }>
}

/**
 * Heading and cell text travel together, so a column that is left out takes both with it.
 */
type Column = [name: string, cellOf: (item: ReportItem) => string]

const absent = '缺考'

/** The service sends 0 for figures that it doesn't have. */
const figure = (value?: number | string | null) => (Number(value) ? String(value) : '--')

const average: Column = ['平均分', ({ avgScore }) => figure(avgScore)]
const highest: Column = ['最高分', ({ maxScore }) => figure(maxScore)]
const rank: Column = ['排名', ({ subjectRank }) => figure(subjectRank)]

/**
 * The result is spread into a `Report`, so its keys have to be those of that type.
 */
function table(items: ReportItem[], columns: Column[]) {
  return {
    columns: columns.map(([name]) => name),
    rows: items.map((item) => ({
      subject: item.subject ?? '',
      isAbsent: item.isAbsent === true,
      cells: columns.map(([, cellOf]) => cellOf(item)),
    })),
  }
}

/** `--` for a pupil who missed the whole exam. */
function totalScore({ recordVO, items }: ScoreRecordDetail) {
  // A missing `isAbsent` counts as present here.
  const present = (items ?? []).filter(({ isAbsent }) => !isAbsent)
  // Without any items this doesn't apply, and the total below is used, 0 if none is stored.
  if (items?.length && !present.length) return { value: '--' }
  // A stored total wins, even 0. Otherwise the scores of the subjects attended are added, so 90,
  // 85.5 and an absent 60 give 175.5.
  const total = recordVO?.totalScore ?? totalOf(present.map(({ score }) => score))
  return { value: showCell(total), after: '分' }
}

const classRank = ({ recordVO }: ScoreRecordDetail) => ({
  before: '第',
  value: figure(recordVO?.classRank),
  after: '名',
  caption: '班级总名次',
})

/** What the pupil's parents see: only what the teacher has chosen when publishing. */
export function parentReport(detail: ScoreRecordDetail): Report {
  const { sheetVO: sheet, recordVO: record, className } = detail
  const items = detail.items ?? []
  // Without settings, the total and the class rank still show, because their switches default to
  // true below. The subject columns have no such default and stay away.
  const config = sheet?.statConfig ?? {}
  const scope = sheet?.levelScope ?? 'NONE'
  const caption = '总分汇总指标'
  // Any scope but NONE replaces the total by the stored level. For PART this value is made too,
  // but `figures` leaves it out.
  const total =
    scope === 'NONE'
      ? { ...totalScore(detail), caption }
      : { value: record?.totalLevel || '--', caption }
  // Absence comes first, since such an item may still carry a score or a level. An item without a
  // level falls back to its score.
  const score: Column = [
    '个人成绩',
    (item) => (item.isAbsent ? absent : item.level || showCell(item.score)),
  ]
  return {
    title: `${record?.studentName ?? ''}的成绩单`,
    facts: [
      { label: '考试名称', value: sheet?.name ?? '' },
      { label: '班级名称', value: className ?? '', isHalf: true },
      { label: '考试科目', value: items.map(({ subject }) => subject).join('/'), isHalf: true },
      { label: '考试时间', value: timeText(sheet?.examTime) },
      { label: '发布时间', value: String(sheet?.createTime ?? '') },
    ],
    figures: [
      ...((config.showTotalScore ?? true) && scope !== 'PART' ? [total] : []),
      ...((config.showClassRank ?? true) ? [classRank(detail)] : []),
    ],
    ...table(items, [
      ...(config.showSubjectScore ? [score] : []),
      ...(config.showSubjectAvg ? [average] : []),
      ...(config.showSubjectMax ? [highest] : []),
      ...(config.showSubjectRank ? [rank] : []),
    ]),
  }
}

/** The teacher always sees every figure, and scores instead of levels. */
export function teacherReport(detail: ScoreRecordDetail): Report {
  // Empty texts become `--` here too, hence `||` instead of `??`. The time of the last update goes
  // before that of creation.
  const { sheetVO: sheet, recordVO: record, className, items } = detail
  return {
    title: `${record?.studentName || '--'} 的成绩单`,
    facts: [
      { label: '考试名称:', value: sheet?.name || '--' },
      { label: '班级名称:', value: className || '--' },
      { label: '考试时间:', value: timeText(sheet?.examTime) },
      { label: '发布时间:', value: timeText(sheet?.updateTime || sheet?.createTime) },
    ],
    figures: [{ ...totalScore(detail), caption: '总分汇总指标' }, classRank(detail)],
    ...table(items ?? [], [
      ['个人成绩', (item) => (item.isAbsent ? absent : showCell(item.score))],
      average,
      highest,
      rank,
    ]),
  }
}
