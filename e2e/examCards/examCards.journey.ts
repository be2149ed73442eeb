import type { Page } from 'playwright-core'
import { expect, it, onTestFinished } from 'vitest'
import { cardSubmissions } from '@service/areas/examCards/records'
import { sampleCardExams } from '@service/areas/examCards/samples'
import { drawPage } from '@service/areas/examCards/testCards'
import { pupilsOf } from '@service/school/classes'
import { sampleTeacher } from '@service/school/samples'
import { openFilmCamera, paperFrame } from '@e2e/support/filmCamera'
import { openApp } from '@e2e/support/harness'

it('photographs a card page by page, finds its pupil, and sends the results to the parents', async () => {
  const camera = await openFilmCamera()
  onTestFinished(() => camera.close())
  const { server, page, tap, type, see, allowErrors } = await openApp({
    teacher: sampleTeacher,
    camera,
    clockSpeed: 20,
  })
  const list = encodeURIComponent(server.urlOf('/h5/exam-cards'))
  await page.goto(`${server.url}/pages/agent/html/index?htmlUrl=${list}`)
  const exams = page.frameLocator('iframe')
  await exams.getByRole('button', { name: '扫描整份答题卡' }).first().click()

  // The pupil has filled in no number. The second page lies on its side.
  const { midterm } = sampleCardExams(server)
  const [first, second] = await Promise.all([1, 2].map((number) => drawPage(midterm, number, {})))
  await camera.show(await paperFrame(second, { size: 0.64, tilt: 92 }))
  await cameraSeesPaper(page, 0.35)
  await tap('拍摄第 1 页')
  await see('已采集第2页')
  await page.goBack()
  await see('还有 1 张正在识别')
  await tap('再等等')
  await camera.show(await paperFrame(first, { size: 0.85 }))
  await cameraSeesPaper(page, 0.09)
  await tap('拍摄第 1 页')
  await see('已采集第1页')

  // Neither going back nor a lost connection loses a page.
  allowErrors(/submissions/)
  let fail!: () => void
  const until = new Promise<void>((resolve) => (fail = resolve))
  server.faults.add({ path: /submissions$/, kind: 'notJson', times: 1, until })
  await tap('提交整份答题卡')
  await page.goBack()
  await see('正在提交批改，请稍候')
  fail()
  await see('答题卡可能已经提交，请先到扫描记录查看，以免重复批改')
  await tap('知道啦')
  await tap('提交整份答题卡')
  await see('已提交后台识别批改')

  await tap('明细')
  const card = page.getByRole('listitem').filter({ hasText: '未识别考号' })
  await card.getByText('100/100').waitFor()
  await card.getByRole('button', { name: '指定学生' }).click()
  const pupil = pupilsOf(server.state, midterm.classIds[0])[20]
  await type('搜索姓名或学号', pupil.name)
  await page.getByRole('button', { name: pupil.name }).click()
  await tap('确认归属')
  await see(`已指定为${pupil.name}`)

  // Back to the list of exams.
  await tap('关闭')
  await page.goBack()
  await exams.getByRole('button', { name: '发给家长' }).first().click()
  await page.getByRole('switch', { name: '老师评语' }).click()
  await tap('发布给家长')
  await tap('一起发布')
  await see('已发布')
  await tap('知道了')
  await page.getByRole('listitem').filter({ hasText: pupil.name }).getByText('已发送').waitFor()
  expect(
    cardSubmissions(server.state).find(({ studentId }) => studentId === pupil.id),
  ).toMatchObject({ score: 100, sentAt: expect.any(Number) })
})

/** The camera's picture follows the film after a moment. `height` is a part of the frame's. */
const cameraSeesPaper = (page: Page, height: number) =>
  page.waitForFunction((height) => {
    const video = document.querySelector('video')
    if (!video?.videoWidth) return false
    const pen = new OffscreenCanvas(1, 1).getContext('2d')!
    const [x, y] = [video.videoWidth / 2, video.videoHeight * height]
    pen.drawImage(video, x, y, 1, 1, 0, 0, 1, 1)
    return pen.getImageData(0, 0, 1, 1).data[0] > 200
  }, height)
