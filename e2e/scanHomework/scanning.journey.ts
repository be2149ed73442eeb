/*
 * Registers hand-ins of scan homework in two ways: by QR codes held before a simulated camera, and
 * by tapping pupils one after another. For the camera, framesOf takes a PDF of codes apart and
 * gives a picture for each pupil's id, whether the app exported the sheet or the test made it.
 * Both journeys end by comparing the stored works with the pupils, in order and without repeats.
 */
import { expect, it, onTestFinished } from 'vitest'
import { scanHomework, scanWorks } from '@service/areas/scanHomework/homework'
import { qrCodeSheets } from '@service/core/documents'
import { pictures } from '@service/core/pictures/background'
import { pupilsOf } from '@service/school/classes'
import { givenTo, sampleClasses, sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { openFilmCamera, paperFrame } from '@e2e/support/filmCamera'
import { openApp } from '@e2e/support/harness'
import { readOpenedTable, saveOpenedFile } from '@e2e/support/openedTable'

it('registers each of forty pupils once, by the codes that the teacher has printed', async () => {
  const camera = await openFilmCamera()
  onTestFinished(() => camera.close())
  const { server, page, tap, see } = await openApp({ teacher: sampleTeacher, camera })
  const { sunflowers, poplars } = sampleClasses(server)
  const details = { content: '第12页', rule: null }
  const homework = scanHomework.add(server, { ...givenTo(sunflowers), name: '练习册', details })
  await page.goto(`${server.url}/pages/homework/scan/detail?homeworkId=${homework.id}`)

  await tap('学生二维码')
  await tap('批量导出二维码')
  // Taking the codes from the app's own export also checks that what is printed leads back to the
  // right pupil.
  const printed = await framesOf(await saveOpenedFile(page, /_二维码/))
  await page.goBack()

  await tap('批量扫码')
  await tap('开始扫码')
  await see('扫码已开启')
  // So that nobody has to wait for the next scan.
  await page.clock.install()
  // The jump has to cover the pause between two scans. If that pause ever exceeds 1820 ms, this
  // number must grow with it.
  const nextScan = () => page.clock.fastForward(1820)
  const pupils = pupilsOf(server.state, sunflowers.id).slice(0, 40)
  for (const [index, { id, name }] of pupils.entries()) {
    // The new code is shown before the clock jumps, so that the next scan doesn't meet the
    // previous one. The first pupil needs no jump, as scanning has just begun.
    await camera.show(printed.get(id)!, page)
    if (index) await nextScan()
    await see(`${name} 登记成功`)
  }
  await see('40/42 已登记')

  // The last code is still there. It ends the loop in silence, and is named after a new start.
  await nextScan()
  const start = page.getByRole('button', { name: '开始扫码' })
  await see('准备扫码')
  await start.click()
  await see(`${pupils[39].name} 已登记，无需重复扫码`)
  const [stranger] = pupilsOf(server.state, poplars.id)
  // Belongs to a pupil of the other class. The studentId in the query is what framesOf uses as the
  // key of its map.
  const code = `https://example.com/student-submit?studentId=${stranger.id}`
  const other = await framesOf(await qrCodeSheets('', [{ text: code, name: '', note: '' }]))
  await camera.show(other.get(stranger.id)!, page)
  await start.click()
  await see('未找到该学生，请确认二维码属于当前班级')
  // Ten seconds later on the page's clock, the start button has to be back although the strange
  // code is still before the camera.
  await page.clock.fastForward(10_000)
  await start.waitFor()

  const works = worksIn(server.state, scanWorks, { homeworkId: homework.id })
  // Equal in order and number: neither the repeated code of the last pupil nor the stranger's may
  // have added a work.
  expect(works.map(({ pupilId }) => pupilId)).toEqual(pupils.map(({ id }) => id))

  await page.goBack()
  await page.getByRole('tab', { name: '未提交' }).click()
  await see('未提交(2)')
  await tap('导出数据')
  const rows = await readOpenedTable(page, /_扫码作业提交统计/)
  // The third column is the status. 40 handed in and the 2 still open on the tab make up the 42 of
  // the class.
  expect(rows.filter(([, , status]) => status === '已交')).toHaveLength(40)
})

it('registers whom the teacher taps, although the service is slow and those registered are filtered out', async () => {
  const { server, page, see } = await openApp({ teacher: sampleTeacher })
  const { sunflowers } = sampleClasses(server)
  const homework = scanHomework.add(server, {
    ...givenTo(sunflowers),
    name: '练习册',
    details: { content: '第12页', rule: null },
  })
  await page.goto(`${server.url}/pages/homework/scan/detail?homeworkId=${homework.id}`)
  await page.getByRole('tab', { name: '未提交' }).click()
  await see('未提交(42)')

  const pupils = pupilsOf(server.state, sunflowers.id).slice(0, 8)
  // The places are measured once, while nobody is registered, and the clicks go to these fixed
  // points. If the list closed its gaps after each registration, another pupil would be under the
  // pointer and the wrong name would be reported.
  const places = await Promise.all(
    pupils.map(({ name }) => page.getByRole('button', { name }).boundingBox()),
  )
  server.faults.add({ path: '/user/scanHomework/', kind: 'slow', delay: 100 })
  for (const [index, place] of places.entries()) {
    await page.mouse.click(place!.x + place!.width / 2, place!.y + place!.height / 2)
    await see(`${pupils[index].name}：已交`)
  }
  await see('未提交(34)')
  const works = worksIn(server.state, scanWorks, { homeworkId: homework.id })
  expect(works.map(({ pupilId }) => pupilId)).toEqual(pupils.map(({ id }) => id))
})

/** How each code of a printed sheet is held before the camera, by the pupil's id. */
async function framesOf(pdf: Buffer) {
  // Each page is drawn and searched for codes. The page is kept beside each code, because the
  // frame is cut from that picture later.
  const pages = await pictures.drawPages(pdf)
  const codes = await Promise.all(
    pages.map(async (page) =>
      (await pictures.findQrCodes(page)).map((code) => ({ ...code, page })),
    ),
  )
  const frames = await Promise.all(
    codes.flat().map(async ({ text, corners: [topLeft, , bottomRight], page }) => {
      // The width serves as the height too, which holds for a square code that stands upright on
      // the page.
      const size = bottomRight.x - topLeft.x
      // Leaves 40 at each side, 30 above and 100 below the code. A code of size 200 at (100, 100)
      // gives x 60, y 70, width 280 and height 330.
      const part = { x: topLeft.x - 40, y: topLeft.y - 30, width: size + 80, height: size + 130 }
      // A code must be an address with a studentId: new URL throws on other text, and without the
      // parameter the key would be null despite the exclamation mark.
      const id = new URL(text).searchParams.get('studentId')!
      return [id, await paperFrame(page, { part })] as const
    }),
  )
  return new Map(frames)
}
