/*
 * Fills in the check-in form for two classes at once and checks the tasks the service stores, one
 * for each class. The first class's task is then reopened a few days later and lengthened, while
 * the second must stay equal to the copy read before. The order matters: the dates already open
 * are worked out after the clock is moved and before the edit is saved, because the later checks
 * compare against them.
 */
import { expect, it } from 'vitest'
import type { Checkin } from '@service/areas/checkin/homework'
import { day, localDate } from '@service/core/clock'
import { allHomework } from '@service/school/homework/homework'
import { sampleClasses, sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it('gives two classes a task for some weekdays, and makes it longer for one of them', async () => {
  const app = await openApp({ teacher: sampleTeacher, path: '/pages/homework/clock/index' })
  const { page, server, see, tap, type } = app
  const { sunflowers, poplars } = sampleClasses(server)
  // Opens the sheet and types the number but leaves the confirming tap to the caller, so a refused
  // value such as 200 can be tried too.
  const setDays = async (days: string) => {
    await page.getByRole('button', { name: '打卡天数' }).click()
    await type('打卡次数', days)
  }
  await type('请输入打卡名称', '晨读打卡')
  await type('请写打卡要求', '大声朗读十分钟。')
  await tap('发布')
  await see('请选择布置班级')
  for (const { name } of [sunflowers, poplars]) {
    await page.getByRole('checkbox', { name }).click()
  }
  await setDays('200')
  await tap('周日')
  await see('打卡天数最多150天')
  await tap('7次')
  await tap('确认')
  // The tap on 周日 switched Sunday off, and the count is now 7 instead of the refused 200.
  await see('（每周一、二、三、四、五、六，共7次）')
  await tap('发布')
  await see('发布成功')

  const published = () => {
    const tasks = allHomework(server.state).filter(({ name }) => name === '晨读打卡')
    return (tasks as Checkin[]).map(({ classId, details }) => ({
      classId,
      dates: details.days.map(({ date }) => date),
    }))
  }
  const [first, second] = published()
  expect([first, second].map(({ classId }) => classId)).toEqual([sunflowers.id, poplars.id])
  expect(first.dates).toHaveLength(7)
  // A time is added because a bare ISO date is parsed as UTC, and getDay could then give the
  // neighbouring weekday in some time zones.
  expect(first.dates.filter((date) => new Date(`${date} 12:00`).getDay() === 0)).toEqual([])

  // The old function is taken out first; a replacement that called server.clock.now() would call
  // itself without end.
  const { now } = server.clock
  server.clock.now = () => now() + 3 * day
  const opened = first.dates.filter((date) => date <= localDate(server.clock.now()))
  // Confirmed for another task, whose form was gone by then.
  const stray = { targetDays: 60, weekdays: [1], publishTime: null, owner: '0', isConfirmed: true }
  await page.evaluate(
    (value) => localStorage.setItem('app:homework_clock_time_settings_v2', value),
    JSON.stringify(stray),
  )
  await tap('去修改')
  await see('（每周一、二、三、四、五、六，共7次）')
  await tap('保存')
  await see('确认保存修改？已开放的日期及其记录保持不变。')
  await tap('取消')
  await setDays('1')
  await tap('确认')
  await tap('保存')
  await see(`打卡次数不能少于已开放的 ${opened.length} 次`)
  await setDays('10')
  await tap('确认')
  await tap('保存')
  await see(`已开放 ${opened.length} 次，剩余 ${10 - opened.length} 次将按新的星期重新安排。`)
  await tap('确定')
  await see('已保存')
  const [longer, other] = published()
  expect(longer.dates).toHaveLength(10)
  // With 4 dates open, for example, the page announces 6 more, and those first 4 must come back
  // unchanged.
  expect(longer.dates.slice(0, opened.length)).toEqual(opened)
  expect(other).toEqual(second)
})
