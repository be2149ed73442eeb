/*
 * Tests the automatic scan of answer cards in two ways. The first test holds drawn cards before a
 * simulated camera and follows them through the app into the server's results, including a
 * correction, a lost network and a conflict. The second feeds frames straight to the judging code,
 * without a browser, to check when a card counts as new. Cards are drawn from the sample answers,
 * so the expected results are known beforehand.
 */
import { setTimeout as delay } from 'node:timers/promises'
import { createCanvas, type Canvas } from '@napi-rs/canvas'
import { expect, it, onTestFinished } from 'vitest'
import { sheetResults } from '@service/areas/answerCards/records'
import { sampleSheetExams } from '@service/areas/answerCards/samples'
import { drawSheet, sampleAnswers } from '@service/areas/answerCards/testCards'
import { startServer } from '@service/server'
import { pupilsOf, type Pupil } from '@service/school/classes'
import { sampleTeacher } from '@service/school/samples'
import { firstView, judgeView } from '@/pages/agent/answer-sheet/autoScan'
import { analyzeProbeFrame } from '@/pages/agent/answer-sheet/probe/analyzeProbeFrame'
import { emptyFrame, openFilmCamera, paperFrame } from '@e2e/support/filmCamera'
import { openApp } from '@e2e/support/harness'

it('files each card that is laid before the camera once, where the teacher can correct it', async () => {
  const camera = await openFilmCamera()
  onTestFinished(() => camera.close())
  const { server, page, tap, see, currentPath, allowErrors } = await openApp({
    path: ({ urlOf }) =>
      `/pages/agent/html/index?htmlUrl=${encodeURIComponent(urlOf('/h5/answer-cards'))}`,
    teacher: sampleTeacher,
    camera,
  })
  const { unitTest } = sampleSheetExams(server)
  // The first pupil of the class already has a result, which is needed for the conflict at the
  // end.
  const [scannedBefore, ...others] = pupilsOf(server.state, unitTest.classIds[0])
  // `others` starts at the second pupil, so these are the 22nd and 23rd of the class; a smaller
  // class would leave them undefined.
  const [first, second] = others.slice(20)
  const frameOf = async (pupil: Pupil, tilt: number) =>
    paperFrame(await drawSheet(unitTest, pupil, sampleAnswers(unitTest, pupil)), {
      size: 0.72,
      tilt,
    })
  // One lies upside down. They are drawn while the page opens.
  const frames = Promise.all([frameOf(first, 3), frameOf(second, 178), frameOf(scannedBefore, 2)])

  // The maker's list of exams opens a page of the app.
  const list = page.frameLocator('iframe')
  await list.getByRole('button', { name: '扫描答题卡' }).first().click()
  await page.getByRole('tab', { name: '自动连拍' }).click()
  expect(currentPath()).toBe('/pages/agent/answer-sheet/index')
  await tap('开始自动连拍')
  let read = 0
  // Adds 1 for each answered recognition and 0 for other responses. It is registered before the
  // first card is shown, so none is missed.
  page.on('response', (response) => (read += Number(response.url().endsWith('/scan/recognize'))))
  const [firstFrame, secondFrame, knownFrame] = await frames

  const results = () => sheetResults(server.state).filter(({ examId }) => examId === unitTest.id)
  // Searches afresh at each call, so the score after the correction is not a stale copy.
  const resultOf = ({ id }: Pupil) => results().find(({ studentId }) => studentId === id)!
  const answersByPupil = () =>
    Object.fromEntries(results().map(({ studentId, answers }) => [studentId, answers]))
  // Taken before the first card is shown, as the base for the final comparison of the whole class.
  const before = answersByPupil()
  // Questions without a mark have an empty string in the sample answers and are left out here, as
  // they are in the stored results.
  const marksOf = (pupil: Pupil) =>
    Object.fromEntries(
      Object.entries(sampleAnswers(unitTest, pupil)).filter(([, letters]) => letters),
    )

  await camera.show(firstFrame)
  await see(first.name)
  await see('已拍到，换下一张')
  expect(resultOf(first).answers).toEqual(marksOf(first))

  // While it still lies there, it is corrected, and not sent again.
  const isHeldForLong = delay(1000)
  const { score } = resultOf(first)
  await tap('明细')
  await page.getByRole('button', { name: `${first.name} ${score}` }).click()
  // Looks for a question with a single right letter that this pupil missed, so that one tap
  // corrects it and must raise the score.
  const [wrong] = Object.entries(unitTest.key).find(
    ([number, right]) => right.length === 1 && resultOf(first).answers[number] !== right,
  )!
  await tap('修正')
  await tap(`第 ${wrong} 题 ${unitTest.key[wrong]}`)
  await tap('保存')
  await page.getByRole('button', { name: '修正', exact: true }).waitFor()
  expect(resultOf(first).score).toBeGreaterThan(score)
  await see(`${resultOf(first).score}`)
  await tap('关闭')
  await isHeldForLong

  // It is swapped without an empty table in between, and the network goes. Nobody leaves by mistake
  // while a card waits.
  allowErrors(/Failed to load resource/)
  // Goes offline before the card is swapped, so its first attempt to be read fails and it has to
  // wait.
  await page.context().setOffline(true)
  await camera.show(secondFrame)
  await see('网络错误，恢复后会自动重试')
  await see('待识别 1')
  await page.goBack()
  await see('还有 1 张正在识别')
  await tap('再等等')
  await page.context().setOffline(false)
  await see(second.name)
  expect(resultOf(second).answers).toEqual(marksOf(second))
  // The empty table ends the second card's turn before the next one is laid down.
  await camera.show(emptyFrame())
  await see('放好答题卡')

  // The service has other answers of this pupil.
  allowErrors(/409/)
  await camera.show(knownFrame)
  await see(`考号 ${scannedBefore.studentNo} 已有成绩`)
  await tap('覆盖本次')
  await page.getByRole('status').getByText(scannedBefore.name).waitFor()
  expect(resultOf(scannedBefore).answers).toEqual(marksOf(scannedBefore))
  // Three cards, three readings. The attempt without a network got no response and does not count,
  // and neither correcting nor overwriting reads a card again.
  expect(read).toBe(3)
  // Each pupil has her own answers, and nobody else's have changed.
  expect(answersByPupil()).toEqual({
    ...before,
    [first.id]: { ...marksOf(first), [wrong]: unitTest.key[wrong] },
    [second.id]: marksOf(second),
    [scannedBefore.id]: marksOf(scannedBefore),
  })

  await tap('退出扫描')
  await list.getByText('四年级语文第三单元测验').waitFor()
})

it('takes each card of a pile once, though the next one lies in the same place', async () => {
  const server = await startServer()
  onTestFinished(() => server.close())
  const { unitTest } = sampleSheetExams(server)
  const pupils = pupilsOf(server.state, unitTest.classIds[0]).slice(0, 10)
  const taken: string[] = []
  // The state is carried from pupil to pupil, so the judge has to notice by itself that the card
  // was exchanged.
  let state = firstView
  for (const pupil of pupils) {
    const card = await drawSheet(unitTest, pupil, sampleAnswers(unitTest, pupil))
    // The same card at two slightly different angles; a small turn must not make it a new card.
    const [still, turned] = await Promise.all([3, 4].map((tilt) => paperFrame(card, { tilt })))
    // Seven views per pupil in the end: still, turned, still, then shifted by 4 pixels, then three
    // times as at first. Ten pupils give 70 views, of which exactly ten may be sent.
    const views = [still, turned, still].map((frame) => look(frame))
    // Somebody touches it, and it lies still again.
    views.push(look(still, 4), views[0], views[0], views[0])
    for (const view of views) {
      const verdict = judgeView(state, view)
      state = verdict.state
      if (verdict.isSent) taken.push(pupil.name)
    }
  }
  // Comparing the lists catches a card that was skipped, sent twice or sent out of turn.
  expect(taken).toEqual(pupils.map(({ name }) => name))
})

/** What the automatic scan measures of a frame that is shifted by so many of its pixels. */
function look(frame: Canvas, shift = 0) {
  const [width, height] = [400, 533]
  const pen = createCanvas(width, height).getContext('2d')
  // The frame is drawn 8 pixels too large on each side. A shift of 4 covers -4 to 412 of the 400
  // pixels of width, so no blank edge appears.
  pen.drawImage(frame, shift - 8, shift - 8, width + 16, height + 16)
  return analyzeProbeFrame(pen.getImageData(0, 0, width, height).data, width, height)
}
