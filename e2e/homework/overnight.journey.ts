/*
 * Lets a night pass while the app is in the background. The test notes where a pupil's cell
 * stands, hides the app, changes the server's data, moves both clocks and shows the app again. The
 * new state must then appear without moving the cell, and the search must survive on the list
 * behind.
 */
import { expect, it } from 'vitest'
import { essays } from '@service/areas/essays/records'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { localTime, minute } from '@service/core/clock'
import { pupilsOf } from '@service/school/classes'
import { sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'

it('shows in the morning what has happened since the evening, where she left it', async () => {
  const night = 11 * 60 * minute
  const { page, server, type } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/homework/index',
  })
  // The original function is kept, because the replacement below calls it; calling
  // server.clock.now there would recurse without end.
  const { now } = server.clock
  const homework = sampleEssayHomework(server).open
  // Five and a half hours of the eleven, so the deadline passes during the night.
  homework.deadline = localTime(now() + night / 2)
  const search = page.getByPlaceholder('搜索作业名称')
  await type('搜索作业名称', homework.name)
  const card = page.getByRole('article').filter({ hasText: homework.name })
  await card.filter({ hasText: '进行中' }).click()
  const late = pupilsOf(server.state, homework.classId).at(-1)!
  const cell = page.locator('.class-overview .pupil-cell', { hasText: late.name })
  await cell.filter({ hasText: '去提交' }).scrollIntoViewIfNeeded()
  const place = () => cell.evaluate((element) => Math.round(element.getBoundingClientRect().top))
  const before = await place()

  /** The app in the background, or back. */
  const show = (detail: DocumentVisibilityState) =>
    page.evaluate((state) => {
      document.dispatchEvent(new CustomEvent('visibilitychange', { detail: state }))
    }, detail)
  // Installed before the app is hidden, so that what it schedules from then on follows the
  // simulated time.
  await page.clock.install()
  await show('hidden')
  const [work] = worksIn(server.state, essays, { homeworkId: homework.id })
  const id = server.state.newId()
  // A copy of an existing graded work under a new id and the late pupil's name, as if it had been
  // handed in overnight.
  essays(server.state).set(id, { ...work, id, pupilId: late.id, name: late.name })
  // The server's clock and the browser's are separate, so each is moved by the same span.
  server.clock.now = () => now() + night
  await page.clock.fastForward(night)
  await show('visible')

  await cell.filter({ hasText: '已批改' }).waitFor()
  // Compared in whole pixels from the top of the window, which shows any jump caused by the
  // refresh.
  expect(await place()).toBe(before)
  await page.goBack()
  await card.filter({ hasText: '已截止' }).waitFor()
  expect(await search.inputValue()).toBe(homework.name)
})
