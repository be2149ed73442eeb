/*
 * Checks the ranking of a running check-in task after one work is removed from the service's
 * records. It picks a pupil who handed in on the first three days, deletes the second day's work,
 * and then follows the pupil through the list, a refused request and the dialog of single days.
 * The deletion comes before the page opens, so the first figures shown already count it.
 */
import { expect, it } from 'vitest'
import { checkinWorks, worksOn } from '@service/areas/checkin/homework'
import { sampleCheckins } from '@service/areas/checkin/samples'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it('ranks a class, and shows on which days a pupil was missing', async () => {
  const { page, server, tap, see, allowErrors } = await openApp({ teacher: sampleTeacher })
  allowErrors(/rank\/list/)
  const { id, details } = sampleCheckins(server).running
  const works = details.days.slice(0, 3).map((day) => worksOn(server.state, day))
  // A pupil with work on all three days is needed, so that one deletion leaves 2 of 3, shown as
  // 67%.
  const diligent = works[0].find(({ pupilId }) =>
    works.every((ofDay) => ofDay.some((work) => work.pupilId === pupilId)),
  )!
  const missed = works[1].find(({ pupilId }) => pupilId === diligent.pupilId)!
  checkinWorks(server.state).delete(missed.id)

  await page.goto(`${server.url}/pages/homework/clock/rank/index?checkInId=${id}`)
  await see('已开放 3 次')
  const row = page.getByRole('listitem').filter({ hasText: diligent.name })
  await expect.poll(() => row.textContent()).toContain('67%')

  // The figures of the whole task must not stand there as those of the week.
  server.faults.add({ path: 'rank/list', kind: 'refuse', times: 1 })
  await page.getByRole('tab', { name: '本周榜' }).click()
  await page.getByRole('button', { name: '重试' }).waitFor()
  expect(await row.count()).toBe(0)
  await tap('重试')

  await row.getByRole('button').click()
  const days = page
    .getByRole('dialog', { name: `${diligent.name} 的打卡记录` })
    .getByRole('listitem')
  await expect.poll(() => days.count()).toBe(3)
  // Positions start at 0, so this is the second day, the one whose work was deleted through
  // works[1].
  expect(await days.nth(1).textContent()).toContain('未打卡')
  expect(await days.nth(0).textContent()).toContain('点评')
})
