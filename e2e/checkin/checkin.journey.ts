/*
 * Follows one check-in task across several days, with work handed in on the server while the
 * teacher watches, comments and exports in the browser. The server's clock is moved on by a day
 * midway, so steps before and after that point see a different today. Comments, scores and
 * exported files are finally compared with the pupils who took part, in class order.
 */
import JSZip from 'jszip'
import { expect, it } from 'vitest'
import { checkIn } from '@service/areas/checkin/handIns'
import { worksOn } from '@service/areas/checkin/homework'
import { sampleCheckins } from '@service/areas/checkin/samples'
import { day } from '@service/core/clock'
import { pupilsOf } from '@service/school/classes'
import { sampleClasses, sampleTeacher } from '@service/school/samples'
import { answerTo } from '@service/school/simulatedPupils'
import { openApp } from '@e2e/support/harness'
import { readOpenedTable, saveOpenedFile } from '@e2e/support/openedTable'

it('follows a task from day to day: who is late, comments, check-ins for pupils, exports', async () => {
  const { page, server, tap, type, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/homework/index',
  })
  const { running } = sampleCheckins(server)
  const { sunflowers } = sampleClasses(server)
  const pupils = pupilsOf(server.state, sunflowers.id)
  // Skips the first day; the sample task must have at least four.
  const [, yesterday, today, tomorrow] = running.details.days
  // Matches the end of the button's name: slice(5) cuts the year off a date such as 2030-05-07 and
  // leaves 05-07. Without `pressed`, the button is found in either state.
  const dayOf = ({ date }: { date: string }, pressed?: boolean) =>
    page.getByRole('button', { name: new RegExp(`${date.slice(5)}$`), pressed })
  const row = ({ name }: { name: string }) => page.locator('.pupil', { hasText: name })

  // Finds a pupil who handed in nothing for yesterday, so that the check-in below is a late one.
  const late = pupils.find(({ id }) =>
    worksOn(server.state, yesterday).every(({ pupilId }) => pupilId !== id),
  )!
  checkIn(server, running, yesterday, late)
  await type('搜索作业名称', running.name)
  await page.getByRole('article').filter({ hasText: running.name }).first().click()
  await page.getByRole('tab', { name: sunflowers.name }).click()
  await page.getByRole('tab', { name: sunflowers.name, selected: true }).waitFor()
  await dayOf(today, true).waitFor()
  await dayOf(yesterday).click()
  await page.getByRole('button', { name: /^补交/ }).click()
  await row(late).getByText('补交').waitFor()

  await dayOf(today).click()

  // Night falls, and three pupils are early.
  const { now } = server.clock
  // Calls the saved function, because server.clock.now() would by then be this very function and
  // recurse without end.
  server.clock.now = () => now() + day
  const early = pupils.slice(0, 3)
  for (const pupil of early) {
    checkIn(server, running, tomorrow, pupil, answerTo(server.state, 'VIDEO', 0))
  }
  await tap('排行榜')
  await see('打卡排行')
  await tap('返回')
  // Coming back from the ranking, the page must have moved on to the new day by itself.
  await dayOf(tomorrow, true).waitFor()
  await page.getByRole('button', { name: /^全部/ }).click()
  await see('已打卡（3人）')

  await tap('批量点评')
  await page.getByRole('checkbox', { name: '全选' }).click()
  await tap('批量点评')
  await tap('A')
  await type('这段点评会发给所选的每一位学生', '起得真早！')
  await tap('确认点评 3 人')
  await row(early[2]).getByText('已点评').waitFor()
  await row(early[2]).click()
  await see('起得真早！')
  await type('写下你的点评', '读得也好。')
  await page.getByRole('switch', { name: '标记为优秀打卡' }).click()
  await tap('提交点评')
  await page.getByRole('article').getByText('读得也好。').waitFor()
  await tap('返回')
  await row(early[2]).getByText('优秀').waitFor()
  const works = worksOn(server.state, tomorrow)
  // The comment for all three gave each an A and one comment. The last pupil received another one
  // individually, hence 2.
  expect(works.map(({ score, comments }) => [score, comments.length])).toEqual([
    ['A', 1],
    ['A', 1],
    ['A', 2],
  ])

  await page.getByRole('tab', { name: '未打卡' }).click()
  await tap('代打卡')
  // The next two in class order have not checked in; with the three early ones they make the 5
  // expected below.
  const absent = pupils.slice(3, 5)
  for (const { name } of absent) await page.getByRole('checkbox', { name }).click()
  await tap('代打卡')
  await see(`学生：${absent.map(({ name }) => name).join('、')}`)
  await tap('确定')
  await see('已打卡（5人）')

  await page.getByRole('tab', { name: '已打卡' }).click()
  await row(absent[1]).getByText('教师代打卡').waitFor()
  await tap('导出')
  await tap('导出明细（Excel）')
  // Drops the header row of the table.
  const [, ...rows] = await readOpenedTable(page, /打卡明细\.xlsx$/)
  // An empty row ends the list.
  const listed = rows.slice(0, 6).map(([name]) => name)
  // Three early pupils and the two checked in by the teacher, in class order; the sixth name must
  // be missing.
  expect(listed).toEqual([...pupils.slice(0, 5).map(({ name }) => name), undefined])
  await tap('导出')
  await tap('导出图片和视频（zip）')
  const { files } = await JSZip.loadAsync(await saveOpenedFile(page, /图片和视频\.zip$/))
  for (const { name } of early) {
    // It is enough that some path in the archive contains the pupil's name.
    expect(Object.keys(files)).toContainEqual(expect.stringContaining(name))
  }
})
