/*
 * Records, plays and uploads attachments against a real local server, with the page's own files
 * coming from a small app. Before each test a server and a phone page are started, and a route
 * joins the two under the server's address. The tests press the visible buttons and, through
 * `run`, read the form's state inside the page. Faults set on the server make uploads fail until
 * they are cleared, which is how the retry is tested.
 */
import type { Page } from 'playwright-core'
import { beforeEach, expect, it, onTestFinished } from 'vitest'
import { newPhone } from '@e2e/support/phone'
import { newJourneyPage } from '@e2e/support/sharedBrowser'
import { serveSmallApp } from '@e2e/support/smallApp'
import { sampleTeacher } from '@service/school/samples'
import { startServer, type LocalServer } from '@service/server'
import type { Form } from './attachments/main'

/** Recording, playing and uploading for real, on the small app in attachments/. */
const app = serveSmallApp('e2e/platform/attachments')
let server: LocalServer
let page: Page

beforeEach(async () => {
  // The audio thread's requests cannot be routed: it gets the recorder's file from the built app.
  server = await startServer({ app: 'built' })
  page = await newJourneyPage((browser) =>
    newPhone(browser, server.url, { teacher: sampleTeacher }),
  )
  // The browser context closes before the server, so that the page is gone by the time its server
  // stops answering.
  onTestFinished(async () => {
    await page.context().close()
    await server.close()
  })
  // The small app's own files, on the address of the service.
  await page.route(
    ({ origin, pathname }) => origin === server.url && !/^\/(xcx|storage)\//.test(pathname),
    async (route) => {
      // Only the path is carried over to the small app; origin and query are dropped. Calls under
      // /xcx/ and /storage/ are not caught and reach the real server.
      const { pathname } = new URL(route.request().url())
      await route.fulfill({
        response: await route.fetch({ url: new URL(pathname, app.url()).href }),
      })
    },
  )
  await page.goto(server.url)
})

/**
 * The job travels as source text and runs in the page, so it sees `window.form` but no variable of
 * the test. Its result must be serializable.
 */
const run = <T>(job: (form: Form) => T) =>
  page.evaluate(`(${job})(window.form)`) as Promise<Awaited<T>>
const tap = (name: string) => page.getByRole('button', { name, exact: true }).click()
const mark = (name: string) => page.getByRole('img', { name, exact: true })
const see = (text: string) => page.getByText(text).filter({ visible: true }).first().waitFor()
const sent = () => run(({ files }) => files.value.map(({ type, name }) => `${type} ${name}`))

async function pick(option: string, file: string) {
  // The wait starts before the tap, since the event could otherwise pass unnoticed.
  const chooser = page.waitForEvent('filechooser')
  await tap(option)
  await (await chooser).setFiles(file)
}

/** Adds the sample video, twenty seconds long. */
async function addVideo() {
  await tap('视频')
  await pick('从相册中选择（建议时长 4分钟以内）', 'service/school/simulatedPupils/lesson.mp4')
}

it('records an mp3, which plays, outlives a failed upload and a closed app, and is sent in the end', async () => {
  const refuseUploads = () => server.faults.add({ path: 'generate_signature', kind: 'refuse' })
  refuseUploads()
  await tap('语音')
  await tap('开始录音')
  // Waiting for two seconds on the counter gives the recording the length that is checked at the
  // end.
  await see('00:02')
  await tap('完成')
  await see('录音已保存，上传失败')
  await mark('播放').click()
  // The pause mark shows up only while the sound plays, so this click also proves that playing has
  // begun.
  await mark('暂停').click()
  await mark('播放').waitFor()

  // It outlives a closed app.
  await page.reload()
  await see('上传失败')

  // The value changes while the recording is not part of it.
  server.faults.clear()
  await addVideo()
  await see('上传成功')
  expect(await sent()).toEqual(['VIDEO lesson.mp4'])
  refuseUploads()
  // With the upload refused the answer is false and the recording stays out of the value. Once the
  // fault is cleared the same call gives true, and the recording comes before the video.
  expect(await run(({ editor }) => editor.value!.finishUploads())).toBe(false)
  await see('录音上传失败')
  server.faults.clear()
  expect(await run(({ editor }) => editor.value!.finishUploads())).toBe(true)
  expect(await sent()).toEqual(['AUDIO 录音1', 'VIDEO lesson.mp4'])

  const { duration, seconds, loudest } = await run(async ({ files }) => {
    // The first entry is the recording, as the order checked above shows.
    const [{ url, duration }] = files.value
    const mp3 = await (await fetch(url)).arrayBuffer()
    const sound = await new OfflineAudioContext(1, 1, 44_100).decodeAudioData(mp3)
    const loudest = sound.getChannelData(0).reduce((most, now) => Math.max(most, now), 0)
    return { duration, seconds: sound.duration, loudest }
  })
  expect(seconds).toBeGreaterThan(1.9)
  // Both are in seconds and may differ by a little over one: 2 against 2.9 passes, 2 against 3.2
  // does not.
  expect(Math.abs(duration! - seconds)).toBeLessThan(1.1)
  // Samples reach up to 1, and a silent recording would stay near 0.
  expect(loudest).toBeGreaterThan(0.1)
})

it('shows the attachments on another page, where the video can be wound forward', async () => {
  await addVideo()
  await see('上传成功')
  await run(({ openPage }) => void openPage('/pages/view'))
  await page.getByRole('button', { name: 'lesson.mp4' }).filter({ visible: true }).click()
  const video = page.locator('video')
  await expect.poll(() => video.evaluate((player: HTMLVideoElement) => player.duration)).toBe(20)
  const position = await video.evaluate(async (player: HTMLVideoElement) => {
    player.currentTime = 15
    // Setting `currentTime` only starts the jump; the position counts once `seeked` has fired.
    // That event comes in a later task, so a handler set here is not too late.
    await new Promise((resolve) => (player.onseeked = resolve))
    return player.currentTime
  })
  expect(position).toBeGreaterThanOrEqual(15)
  await tap('关闭')
  await video.waitFor({ state: 'detached' })
})
