/*
 * Scans answer cards with a camera that plays drawn pages, then follows the results to the
 * parents. The first journey takes one card of two pages through interruptions and a failed
 * submission; the second sends four cards of one class and sorts out whose they are. Both end by
 * comparing the service's submissions with what the screen has reported.
 */
import type { Locator } from 'playwright-core'
import { expect, it, onTestFinished, vi } from 'vitest'
import { addCardExam } from '@service/areas/examCards/exams'
import { cardSubmissions } from '@service/areas/examCards/records'
import { sampleCardExams } from '@service/areas/examCards/samples'
import { drawPage } from '@service/areas/examCards/testCards'
import { pupils, pupilsOf } from '@service/school/classes'
import { sampleClasses, sampleTeacher } from '@service/school/samples'
import { openFilmCamera, paperFrame } from '@e2e/support/filmCamera'
import { openApp } from '@e2e/support/harness'

it('photographs a card page by page, finds its pupil, and sends the results to the parents', async () => {
  // Opened first, because the app's phone is started with this camera.
  const camera = await openFilmCamera()
  onTestFinished(() => camera.close())
  const { server, page, tap, type, see, allowErrors } = await openApp({
    teacher: sampleTeacher,
    camera,
    clockSpeed: 20,
  })
  // An address inside another one's query must be encoded, or its own special characters could be
  // read as part of the outer address.
  const list = encodeURIComponent(server.urlOf('/h5/exam-cards'))
  await page.goto(`${server.url}/pages/agent/html/index?htmlUrl=${list}`)
  const exams = page.frameLocator('iframe')
  await exams.getByRole('button', { name: '扫描整份答题卡' }).first().click()

  // The pupil has filled in no number. The second page lies on its side.
  const { midterm } = sampleCardExams(server)
  const [first, second] = await Promise.all([1, 2].map((number) => drawPage(midterm, number, {})))
  await camera.show(await paperFrame(second, { size: 0.64, tilt: 92 }), page)
  // The button asks for page 1 while page 2 lies before the camera. The app must tell the page
  // from the picture, not from the order of the shots.
  await tap('拍摄第 1 页')
  await see('已采集第2页')
  await page.goBack()
  await see('还有 1 张正在识别')
  await tap('再等等')
  await camera.show(await paperFrame(first, { size: 0.85 }), page)
  await tap('拍摄第 1 页')
  await see('已采集第1页')

  // Neither going back nor a lost connection loses a page.
  allowErrors(/submissions/)
  // Resolving this promise lets the fault answer. Until then the submission stays under way, which
  // leaves time to go back and see the notice.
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
  // The pupil at index 20, so the class needs at least 21; the search then brings the name up.
  const pupil = pupilsOf(server.state, midterm.classIds[0])[20]
  await type('搜索姓名或学号', pupil.name)
  await page.getByRole('button', { name: pupil.name }).click()
  await tap('确认归属')
  await see(`已指定为${pupil.name}`)

  // Back to the list of exams.
  await page.getByRole('dialog', { name: '指定学生' }).waitFor({ state: 'hidden' })
  await tap('关闭')
  await page.goBack()
  await exams.getByRole('button', { name: '发给家长' }).first().click()
  await page.getByRole('switch', { name: '老师评语' }).click()
  await tap('发布给家长')
  await tap('一起发布')
  await see('已发布')
  await tap('知道了')
  await page.getByRole('listitem').filter({ hasText: pupil.name }).getByText('已发送').waitFor()
  // The score and the time of sending must be on the record of the pupil who was assigned by hand.
  expect(
    cardSubmissions(server.state).find(({ studentId }) => studentId === pupil.id),
  ).toMatchObject({ score: 100, sentAt: expect.any(Number) })
})

it('brings each result of a class to its own family, or names it as missing', async () => {
  const camera = await openFilmCamera()
  onTestFinished(() => camera.close())
  const { server, page, tap, see } = await openApp({
    teacher: sampleTeacher,
    camera,
    clockSpeed: 20,
  })
  const { state } = server
  const { id: classId, creatorId: teacherId } = sampleClasses(server).sunflowers
  const exam = addCardExam(state, { teacherId, title: '单元测验', classIds: [classId] }, [5])
  // A function, because each call must see the submissions made since the last one.
  const submitted = () => cardSubmissions(state).filter(({ examId }) => examId === exam.id)
  const [pupil, classmate] = pupilsOf(state, classId)

  await page.goto(`${server.url}/pages/agent/answer-sheet-exam/index?id=${exam.id}`)
  // The classmate has written the pupil's number.
  for (const studentNo of [pupil.studentNo, pupil.studentNo, '90', '91']) {
    const count = submitted().length
    await camera.show(await paperFrame(await drawPage(exam, 1, { studentNo })), page)
    await tap('拍摄第 1 页')
    await tap('提交整份答题卡')
    // Waits for the record before the next card is shown, so the submissions stand in the order of
    // scanning, on which the last check relies.
    await vi.waitFor(() => expect(submitted()).toHaveLength(count + 1))
  }
  // Joins after the scans, so number 90 belonged to nobody when its card was read and must be
  // assigned by hand. Number 91 stays without a pupil.
  const newcomer = pupils(state).add({ classId, name: '赵晓新', studentNo: '90' })

  await tap('明细')
  const assign = async (card: Locator, name: string) => {
    await card.getByRole('button', { name: '指定学生' }).click()
    const sheet = page.getByRole('dialog', { name: '指定学生' })
    await sheet.getByRole('button', { name }).click()
    await sheet.getByRole('button', { name: '确认归属' }).click()
    // The sheet must be gone before the next card is tapped, or it could lie over it.
    await sheet.waitFor({ state: 'hidden' })
  }
  const cards = page.getByRole('listitem')
  // Two cards carry the same number. The first one listed goes to the classmate, and by the check
  // at the end that is the later scan.
  await assign(cards.filter({ hasText: '多份答卷' }).first(), classmate.name)
  await assign(cards.filter({ hasText: '90 · 待归类' }), newcomer.name)

  const publishing = `examConfigId=${exam.id}&classId=${classId}`
  await page.goto(`${server.url}/pages/agent/answer-sheet-exam/publish?${publishing}`)
  await tap('发布给家长')
  await see('已有 3 份发给家长。1 份待归类或需处理')
  await tap('知道了')
  await cards.filter({ hasText: '91' }).getByText('待归类').waitFor()
  // An unsent submission gives undefined instead of its pupil, so one list shows both who got a
  // result and who did not: three ids, then undefined for number 91.
  const families = submitted().map(({ studentId, sentAt }) => sentAt && studentId)
  expect(families).toEqual([pupil.id, classmate.id, newcomer.id, undefined])
})
