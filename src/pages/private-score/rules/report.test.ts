/*
 * Checks both reports on one made-up record, whose sheet settings and totals the tests vary
 * through `detail`. The same data goes through `parentReport`, which obeys the settings, and
 * `teacherReport`, which doesn't, and the resulting texts are compared.
 */
import { expect, it } from 'vitest'
import type { ScoreRecordDetail } from '@/api/scores/records'
import type { SheetHeader } from '@/api/scores/sheets'
import { parentReport, teacherReport } from './report'

const everything = {
  showTotalScore: true,
  showClassRank: true,
  showSubjectScore: true,
  showSubjectAvg: true,
  showSubjectMax: true,
  showSubjectRank: true,
}

/**
 * Has no `totalScore` unless `total` brings one, so the reports add up the items: 90 + 85.5 + 0 =
 * 175.5. The 60 of the absent pupil's 数学 must not count.
 */
const detail = (sheetVO: SheetHeader, total: object = {}): ScoreRecordDetail => ({
  sheetVO: { name: '期中考试', createTime: '2026-03-05 08:00:00', ...sheetVO },
  recordVO: { studentName: '王小明', classRank: 3, totalLevel: 'B', ...total },
  className: '四年级2班',
  items: [
    { subject: '语文', score: 90, level: 'A', avgScore: 85.5, maxScore: 99, subjectRank: 2 },
    { subject: '数学', score: 60, isAbsent: true, level: 'D', avgScore: 0, maxScore: null },
    { subject: '英语', score: 85.5, isAbsent: false },
    { subject: '美术', score: 0, isAbsent: false },
  ],
})

/**
 * Joins the parts of a figure as they are read, such as 第 + 3 + 名.
 */
const figures = ({ figures }: ReturnType<typeof parentReport>) =>
  figures.map(({ before = '', value, after = '' }) => before + value + after)

it.each([
  [{ levelScope: 'NONE', statConfig: everything }, ['175.5分', '第3名']],
  [{ levelScope: 'ALL', statConfig: everything }, ['B', '第3名']],
  [{ levelScope: 'PART', statConfig: everything }, ['第3名']],
  [{ levelScope: 'PART', statConfig: { showTotalScore: true, showClassRank: false } }, []],
  [{ statConfig: null }, ['175.5分', '第3名']],
] satisfies Array<[SheetHeader, string[]]>)(
  'shows parents of %j the figures %j',
  (sheet, shown) => {
    expect(figures(parentReport(detail(sheet)))).toEqual(shown)
    // The same sheet again: neither the level scope nor the switches may change the teacher's
    // figures.
    expect(figures(teacherReport(detail(sheet)))).toEqual(['175.5分', '第3名'])
  },
)

it('shows parents levels instead of scores, and the teacher always scores', () => {
  const sheet = { statConfig: everything }
  // A stored total of 0 is shown as it is and not replaced by the sum, while a rank of 0 means
  // that there is none.
  const forParents = parentReport(detail(sheet, { totalScore: 0, classRank: 0 }))
  expect(figures(forParents)).toEqual(['0分', '第--名'])
  expect(forParents.rows.map(({ cells }) => cells)).toEqual([
    ['A', '85.5', '99', '2'],
    ['缺考', '--', '--', '--'],
    ['85.5', '--', '--', '--'],
    ['0', '--', '--', '--'],
  ])
  const forTeacher = teacherReport(detail({ levelScope: 'ALL', statConfig: {} }))
  expect(forTeacher.rows[0].cells).toEqual(['90', '85.5', '99', '2'])
  expect(forTeacher.rows[1]).toMatchObject({ isAbsent: true, cells: ['缺考', '--', '--', '--'] })
  // Subject columns need a switch that is on, unlike the total and the class rank, which show when
  // theirs is missing.
  expect(parentReport(detail({ statConfig: {} })).columns).toEqual([])
})

it('shows no total for a pupil who missed the whole exam', () => {
  const items = ['语文', '数学'].map((subject) => ({ subject, score: 0, isAbsent: true }))
  // With everything missed, a stored 0 says no more than null, so both must end as `--` without 分.
  for (const totalScore of [null, 0]) {
    const missed = { ...detail({}, { totalScore, classRank: null }), items }
    expect(figures(parentReport(missed))).toEqual(['--', '第--名'])
    expect(figures(teacherReport(missed))).toEqual(['--', '第--名'])
  }
})

it('has a report without any of its data', () => {
  expect(teacherReport({})).toMatchObject({ title: '-- 的成绩单', rows: [] })
  // No items at all isn't the same as all missed: the empty sum gives 0分.
  expect(figures(teacherReport({}))).toEqual(['0分', '第--名'])
})
