/*
 * Follows one sample dictation through its audio export and then its player. The export is checked
 * in the server's job list. The sound is checked on the media element, which `watchSound` puts on
 * `window` when `play` is called and `isSilent` reads from there, so `watchSound` must run before
 * playback starts and `isSilent` after it.
 */
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import { exportJobs } from '@service/school/exportJobs'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

/** Keeps the player within reach, because it isn't part of the page. */
const watchSound = (page: Page) =>
  page.evaluate(() => {
    const { play } = HTMLMediaElement.prototype
    // A plain function, not an arrow, because `this` has to be the element that plays. The
    // browser's own `play` still runs, and its promise goes back to the caller.
    HTMLMediaElement.prototype.play = function (this: HTMLMediaElement) {
      Object.assign(window, { player: this })
      return play.call(this)
    }
  })
const isSilent = (page: Page) =>
  page.evaluate(() => (window as unknown as { player: HTMLMediaElement }).player.paused)

it('exports a dictation, then plays, pauses and skips it, and falls silent on leaving', async () => {
  const { page, server, tap, see } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/index/ZcQuestionPage/index?zcType=Dictation',
    clockSpeed: 10,
  })
  const { harvest } = sampleWordQuestions(server)
  await see(harvest.name)
  await page.locator('.question', { hasText: harvest.name }).getByText('语音播报').click()
  await see('听写设置')
  await tap('两次')
  await tap('下载音频')
  await see('后台导出中')
  const exported = () => exportJobs(server.state).all().at(-1)!
  // Name and status are joined so that one poll covers both; the newest job is looked up afresh at
  // each try.
  await expect.poll(() => exported().name + exported().status).toBe('听写音频Completed')
  // The settings beneath have a button of the same name.
  await page.getByRole('button', { name: '确定', exact: true }).last().click()
  await see('听写音频')
  await page.goBack()

  await watchSound(page)
  await tap('确定')
  await see('丰')
  await tap('播放')
  await tap('下一个')
  await see('请等待提示播报播放完毕')
  await tap('暂停')
  expect(await isSilent(page)).toBe(true)
  await tap('下一个')
  await see('稻')
  await expect.poll(() => isSilent(page)).toBe(false)
  await tap('返回')
  await see(harvest.name)
  expect(await isSilent(page)).toBe(true)
})
