/*
 * Two journeys over score sheets. The first changes the limit of a rate, then picks exams, a
 * subject and a pupil, and reads the comparison from the table and the chart before going back to
 * its choices. The second lets the lists of two classes arrive in the wrong order, and expects the
 * one of the class chosen last.
 */
import { expect, it } from 'vitest'
import { sampleScoreSheets } from '@service/areas/scoreSheets/samples'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it('sets the standards of a subject, and compares three exams', async () => {
  const { page, server, tap, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/homework/index',
  })
  const { midterm } = sampleScoreSheets(server)
  await tap('筛选')
  await page.getByRole('tab', { name: '成绩单', exact: true }).click()
  await tap(midterm.name)
  await tap('成绩分析 去查看')

  // 39 of 42 pupils were there. 10 have at least 108 of 120 points, and 9 more at least 96.
  const excellent = page.locator('.rate', { hasText: '优秀率' })
  // 10 / 39 is 25.6%. The absent pupils are not in the divisor, as 10 / 42 would give 23.8%.
  await excellent.getByText('25.6%').waitFor()
  await tap('设置标准')
  const slider = page.getByRole('slider', { name: '优秀率' })
  // The slider counts in percent of the full score: 80% of 120 points is 96. That brings in the 9
  // further pupils, and 19 / 39 gives 48.7%.
  await slider.fill('80')
  await see('80% (96分及以上)')
  await tap('完成')
  await see('四率标准已更新')
  await excellent.getByText('48.7%').waitFor()
  expect(await excellent.innerText()).toContain('19人')
  await tap('设置标准')
  // Opened anew, the slider has to start from the saved limit and not from the former one.
  expect(await slider.inputValue()).toBe('80')
  await tap('取消')

  await tap('学生历次成绩对比分析 对比分析')
  await page.getByRole('checkbox', { name: '第一单元测验' }).click()
  await page.getByRole('checkbox', { name: '九月月考成绩' }).click()
  await tap('选择分析学科：点击选择学科')
  // The subject that all exams have is marked already.
  await page.getByRole('button', { name: '英语', pressed: false }).click()
  await tap('完成')
  await tap('开始对比')
  await see('手动选择对比列')
  await tap('外语')
  await page.getByRole('button', { name: '数学' }).first().click()
  await page.getByRole('dialog').getByRole('button', { name: '完成' }).click()

  await page.getByRole('radio', { name: '唐欣怡' }).click()
  const rows = page.getByRole('row')
  await rows.nth(3).waitFor()
  // Each difference is to the row above and is written without a sign: 120 - 62 = 58 going up, 120
  // - 80.5 = 39.5 going down. The first exam has nothing to compare with.
  expect((await rows.allInnerTexts()).map((text) => text.trim())).toEqual([
    '考试名称\t分数\t同上次相比',
    '第一单元测验\t62\t--',
    '九月月考成绩\t120\t58',
    '期中考试成绩\t80.5\t39.5',
  ])
  const chart = page.getByRole('img', { name: '唐欣怡、班级平均' })
  await chart.tap()
  await see('唐欣怡: 120')
  await page.getByRole('tab', { name: '英语' }).click()
  await see('向日葵中队-四年级2班 · 英语')
  // A change of subject must leave the chosen pupil as it was.
  expect(await page.getByRole('radio', { name: '唐欣怡', checked: true }).count()).toBe(1)

  // Back, with everything as it was chosen.
  await page.goBack()
  await see('语文、英语')
  expect(await page.getByRole('checkbox', { checked: true }).count()).toBe(3)
})

it('never compares a class on the exams of another', async () => {
  const { page, server, tap, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/private-score/compareAnalysis/index',
  })
  // Holds back one reply, the list of the class chosen first. The list of the second class gets
  // through, which the wait for its midterm below depends on.
  const release = server.faults.hold('/sheetList/', 1)
  let replies = 0
  // Counts the replies with a list, since nothing on the page tells when a late one has been
  // ignored. Number turns a match into 1 and anything else into 0.
  page.on('response', (reply) => void (replies += Number(reply.url().includes('/sheetList/'))))
  const choose = async (name: string) => {
    await page.getByRole('radio', { name }).click()
    await tap('确定')
  }
  await choose('小白杨中队-四年级5班')
  await tap('选择班级：小白杨中队-四年级5班')
  await choose('向日葵中队-四年级2班')
  await see('期中考试成绩')
  release()
  // Both replies must be in before the page is judged. Without this wait, the other class's exam
  // could be missing simply because its list had not arrived yet.
  await expect.poll(() => replies).toBe(2)
  await see('九月月考成绩')
  expect(await page.getByText('第三单元测验').count()).toBe(0)
})
