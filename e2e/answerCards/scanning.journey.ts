import { setTimeout as delay } from 'node:timers/promises'
import { expect, it, onTestFinished } from 'vitest'
import { sheetResults } from '@service/areas/answerCards/records'
import { sampleSheetExams } from '@service/areas/answerCards/samples'
import { drawSheet, sampleAnswers } from '@service/areas/answerCards/testCards'
import { pupilsOf } from '@service/school/classes'
import { sampleTeacher } from '@service/school/samples'
import { emptyFrame, openFilmCamera, paperFrame } from '@e2e/support/filmCamera'
import { openApp } from '@e2e/support/harness'

it('files each card that is laid before the camera once, where the teacher can correct it', async () => {
  const camera = await openFilmCamera()
  onTestFinished(() => camera.close())
  const path = '/pages/agent/html/index?htmlUrl=%2Fh5%2Fanswer-cards'
  const { server, page, tap, see, currentPath, allowErrors } = await openApp({
    teacher: sampleTeacher,
    camera,
  })
  await page.goto(`${server.url}${path.replace('%2Fh5', encodeURIComponent(server.urlOf('/h5')))}`)

  // The maker's list of exams opens a page of the app.
  const list = page.frameLocator('iframe')
  await list.getByRole('button', { name: '扫描答题卡' }).first().click()
  await page.getByRole('tab', { name: '自动连拍' }).click()
  expect(currentPath()).toBe('/pages/agent/answer-sheet/index')
  let sent = 0
  page.on('request', (request) => (sent += Number(request.url().endsWith('/scan/recognize'))))
  await tap('开始自动连拍')

  const { unitTest } = sampleSheetExams(server)
  const [scannedBefore, ...others] = pupilsOf(server.state, unitTest.classIds[0])
  const pupils = others.slice(20, 23)
  const sheets = await Promise.all(
    [...pupils, scannedBefore].map((pupil) =>
      drawSheet(unitTest, pupil, sampleAnswers(unitTest, pupil)),
    ),
  )
  const [first, second, third] = pupils
  // One lies upside down.
  const tilts = [3, 178, -4, 2]
  const frames = await Promise.all(
    sheets.map((sheet, index) => paperFrame(sheet, { size: 0.72, tilt: tilts[index] })),
  )

  await camera.show(frames[0])
  await see(first.name)
  await see('已拍到，换下一张')
  // It is held for a while, and swapped for the next one without an empty table in between.
  await delay(1000)
  await camera.show(frames[1])
  await see(second.name)
  await camera.show(emptyFrame())
  await see('放好答题卡')

  // Nobody leaves by mistake while a card is being read.
  const answer = server.faults.hold('/scan/recognize')
  await camera.show(frames[2])
  await see('待识别 1')
  await page.goBack()
  await see('还有 1 张正在识别')
  await tap('再等等')
  answer()
  await see(third.name)

  expect(sent).toBe(3)
  const filed = sheetResults(server.state).filter(({ examId }) => examId === unitTest.id)
  expect(filed.slice(-3).map(({ studentId, answers }) => [studentId, answers])).toEqual(
    pupils.map((pupil) => [
      pupil.id,
      Object.fromEntries(
        Object.entries(sampleAnswers(unitTest, pupil)).filter(([, letters]) => letters),
      ),
    ]),
  )

  // The service has other answers of this pupil.
  allowErrors(/409/)
  await camera.show(frames[3])
  await see(`考号 ${scannedBefore.studentNo} 已有成绩`)
  await tap('覆盖本次')
  await page.getByRole('status').getByText(scannedBefore.name).waitFor()
  const resultOf = ({ id }: { id: string }) =>
    sheetResults(server.state).find(
      ({ examId, studentId }) => examId === unitTest.id && studentId === id,
    )!
  expect(resultOf(scannedBefore).answers).toMatchObject({
    '2': sampleAnswers(unitTest, scannedBefore)[2],
  })

  await tap('明细')
  const { score } = resultOf(third)
  await page.getByRole('button', { name: `${third.name} ${score}` }).click()
  const [wrong] = Object.entries(unitTest.key).find(
    ([number, right]) => right.length === 1 && resultOf(third).answers[number] !== right,
  )!
  await tap('修正')
  await tap(`第 ${wrong} 题 ${unitTest.key[wrong]}`)
  await tap('保存')
  await page.getByRole('button', { name: '修正', exact: true }).waitFor()
  expect(resultOf(third).score).toBeGreaterThan(score)
  await see(`${resultOf(third).score}`)
  await tap('关闭')
  await tap('退出扫描')
  await list.getByText('四年级语文第三单元测验').waitFor()
})
