/*
 * Puts a small exam with known scores into the midterm sheet, then checks the rates, the ranking
 * and two report cards against figures worked out from the table. publish runs while the page's
 * address is being built, so the records are in place before the analysis loads. The rates are
 * read twice, first with a full score of 100 and then with 120 set on the page.
 */
import { expect, it } from 'vitest'
import { sampleScoreSheets } from '@service/areas/scoreSheets/samples'
import { recordsOf, scoreRecords } from '@service/areas/scoreSheets/sheets'
import type { LocalServer } from '@service/server'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

/** The Chinese paper has 120 points, the other one 100; null: absent. */
const exam: Array<[name: string, chinese: number | null, maths: number | null]> = [
  ['赵一', 118.5, 80],
  ['钱二', 110, 80],
  ['孙三', 108, 80],
  ['李四', 98, 80],
  ['周五', 98, 80],
  ['吴六', 98, 80.5],
  ['郑七', 90.5, 80],
  ['冯八', 84, null],
  ['陈九', 72, 80],
  ['卫十', 71.5, 80],
  ['蒋平', null, null],
]

/** As the teacher publishes it who doesn't think of the full score: it stays 100. */
function publish(server: LocalServer) {
  const sheet = sampleScoreSheets(server).midterm
  const [chinese, maths] = sheet.details.subjects
  chinese.scoreLevel.fullScore = 100
  sheet.details.subjects = [chinese, maths]
  // Clears the sheet's sample records, so that the pupils in the table are the whole exam.
  scoreRecords(server.state).deleteWhere(({ sheetId }) => sheetId === sheet.id)
  for (const [studentName, ...scores] of exam) {
    // An absent pupil is stored with a score of 0, so isAbsent has to be looked at before the
    // score. 冯八 is absent in maths alone, 蒋平 in both subjects.
    const items = sheet.details.subjects.map(({ subject }, index) => ({
      subject,
      score: scores[index] ?? 0,
      isAbsent: scores[index] === null,
      remark: '',
    }))
    scoreRecords(server.state).add({ sheetId: sheet.id, studentName, studentNo: '', items })
  }
  return sheet.id
}

it('shows the figures of an exam as they can be worked out by hand', async () => {
  const { page, server, tap, see, type } = await openApp({
    teacher: sampleTeacher,
    path: (server) => `/pages/private-score/gradeAnalysis/index?sheetId=${publish(server)}`,
  })
  const rates = async () => {
    const cards = await page.locator('.rate').allInnerTexts()
    return cards.map((card) => card.split(/\s+/).join(' '))
  }
  await see('最高分118.5分超过了满分100分')
  // Ten pupils were present in Chinese. 118.5, 110, 108, three times 98 and 90.5 reach 90, which
  // makes 7 of 10; 84, 72 and 71.5 lie between 70 and 89.
  expect(await rates()).toEqual([
    '优秀率 >=90分 7人 70%',
    '良好率 70-89分 3人 30%',
    '及格率 60-69分 0人 0%',
    '低分率 <=59分 0人 0%',
  ])
  await tap('设置标准')
  await type('本卷满分值 分', '120')
  await tap('完成')
  await see('>=108分')
  // Of 120 points the limits are 108, 84 and 72. Three pupils reach the first, the three with 98
  // as well as 90.5 and 84 the second, and 72 the third. 71.5 is more than the 71 on the card but
  // less than 72, and must count as low.
  expect(await rates()).toEqual([
    '优秀率 >=108分 3人 30%',
    '良好率 84-107分 5人 50%',
    '及格率 72-83分 1人 10%',
    '低分率 <=71分 1人 10%',
  ])
  expect(await page.getByText('超过了满分').count()).toBe(0)

  const rows = await page.getByRole('row').allInnerTexts()
  // Equal scores share a rank and the following ranks are skipped: three pupils are 4th, so 90.5
  // is 7th. The absent pupil comes last without a rank, and slice(1) drops the heading.
  expect(rows.slice(1).map((row) => row.split(/\s+/).join(' '))).toEqual([
    '1 赵一 118.5',
    '2 钱二 110',
    '3 孙三 108',
    '4 李四 98',
    '4 周五 98',
    '4 吴六 98',
    '7 郑七 90.5',
    '8 冯八 84',
    '9 陈九 72',
    '10 卫十 71.5',
    '-- 蒋平 缺考',
  ])

  const sheetId = sampleScoreSheets(server).midterm.id
  // 吴六 has 98 + 80.5 = 178.5 points, behind 198.5, 190 and 188, hence 4th. Being absent in both
  // subjects gives dashes instead of a total of 0.
  const reports = [
    ['吴六', '178.5分', '第4名'],
    ['蒋平', '--', '第--名'],
  ]
  for (const [name, total, rank] of reports) {
    const record = recordsOf(server.state, sheetId).find(({ studentName }) => studentName === name)!
    const query = `sheetId=${sheetId}&recordId=${record.id}`
    await page.goto(`${server.url}/pages/private-score/studentReportCard/index?${query}`)
    await see(`${name} 的成绩单`)
    expect(await page.locator('.figures span').allInnerTexts()).toEqual([total, rank])
  }
})
