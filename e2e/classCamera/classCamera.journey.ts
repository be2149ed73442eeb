/*
 * Tests handing in photographed work three ways: a whole class in one camera session, one pupil's
 * essay from the album, and a word exercise limited to four pictures. In the class test a
 * simulated camera shows a different grey for each shot, and the stored pages are read back as
 * greys, which proves that each photo reached the right pupil in the right order. Holds on the
 * server's requests keep uploads and submissions pending while the page is tested in between.
 */
import { createCanvas, loadImage } from '@napi-rs/canvas'
import { expect, it, onTestFinished } from 'vitest'
import { essays } from '@service/areas/essays/records'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { sampleWordHomework } from '@service/areas/words/samples'
import { readStored } from '@service/core/storage'
import { pupilsOf } from '@service/school/classes'
import { sampleTeacher } from '@service/school/samples'
import type { LocalServer } from '@service/server'
import { worksIn } from '@service/school/works/works'
import { emptyFrame, openFilmCamera, type FilmCamera } from '@e2e/support/filmCamera'
import { openApp } from '@e2e/support/harness'

const upload = '/pages/homework/upload/index'
const camera = '/pages/homework/upload/custom-camera'

/** The pupils whose essays are still missing, and how many pages each of the others has. */
function essaysOf(server: LocalServer) {
  const { id, classId } = sampleEssayHomework(server).open
  // Works are read once, when essaysOf is called, so a test has to call it again after submitting
  // to see the new essays.
  const handedIn = worksIn(server.state, essays, { homeworkId: id })
  const waiting = pupilsOf(server.state, classId).filter(
    (pupil) => !handedIn.some(({ pupilId }) => pupilId === pupil.id),
  )
  const pagesOf = (name: string) =>
    handedIn.find((essay) => essay.name === name)?.answer.userImgAnswerList ?? []
  /** How bright each page is, in steps of 50. */
  const greysOf = (name: string) =>
    Promise.all(
      pagesOf(name).map(async ({ imgUrl }) => {
        const image = await loadImage((await readStored(server.state, imgUrl))!.bytes)
        const pen = createCanvas(1, 1).getContext('2d')
        // Drawing the whole page into a single pixel reduces it to one colour. The red channel is
        // enough, as the frames are filled with equal red, green and blue.
        pen.drawImage(image, 0, 0, 1, 1)
        // Rounds to the nearest of 40, 90, 140 and so on, which absorbs small shifts from scaling
        // and compression: a reading of 87 gives 47 / 50, rounded to 1, and so 90.
        return Math.round((pen.getImageData(0, 0, 1, 1).data[0] - 40) / 50) * 50 + 40
      }),
    )
  return { homeworkId: id, waiting, pagesOf, greysOf }
}

function plainFrame(grey: number) {
  const frame = emptyFrame()
  const pen = frame.getContext('2d')
  pen.fillStyle = `rgb(${grey} ${grey} ${grey})`
  pen.fillRect(0, 0, frame.width, frame.height)
  return frame
}

async function openPage(page: string, camera?: FilmCamera) {
  const app = await openApp({ teacher: sampleTeacher, camera })
  // The ids come from the server, which exists once the app is open, so the page is visited in a
  // second step. The first waiting pupil goes into the address and is also names[0].
  const { homeworkId, waiting } = essaysOf(app.server)
  await app.page.goto(
    `${app.server.url}${page}?homeworkId=${homeworkId}&studentId=${waiting[0].id}`,
  )
  return { ...app, names: waiting.map(({ name }) => name) }
}

it('photographs a class: one pupil is submitted alone, the others together', async () => {
  const camera = await openFilmCamera()
  onTestFinished(() => camera.close())
  const { server, page, tap, see, names } = await openPage('/pages/homework/detail/index', camera)
  const [first, second, third] = names
  const card = (name: string) => page.getByRole('button', { name, exact: true })
  /** Each page is of another grey. */
  const taken: Record<string, number[]> = {}
  async function shoot(name: string) {
    // The count covers the photos of all pupils so far, giving 40, 90, 140 and 190 for the four
    // shots here. A sixth shot would come to 290, beyond the 255 a colour channel can hold.
    const grey = 40 + 50 * Object.values(taken).flat().length
    await camera.show(plainFrame(grey), page)
    await tap('拍照')
    const greys = (taken[name] ??= [])
    // push returns the new number of photos, so a pupil's second shot waits for a card labelled
    // with the name and 2. Waiting here keeps the next frame from replacing this one too early.
    await card(`${name} ${greys.push(grey)}`).waitFor()
  }

  await page.getByRole('button', { name: '连拍提交' }).click()
  await shoot(first)
  await shoot(first)
  await page.locator('.ready', { hasText: '提交此篇' }).waitFor()
  // Keeps the submission unanswered, so that closing the page meanwhile has to show the waiting
  // message; takeIn lets it through.
  const takeIn = server.faults.hold(/zw\/info\/submit$/, 1)
  await tap('提交此篇')
  await tap('关闭')
  await see('正在提交，请稍候')
  takeIn()
  await see('提交成功')

  await shoot(second)
  await tap('展开')
  await page.getByPlaceholder('输入学生姓名筛选').fill(third)
  await see('共 1 人')
  await page.getByRole('dialog').getByRole('button', { name: third }).click()
  // The last photo is still being uploaded.
  const resumeUploads = server.faults.hold(/^\/storage\//)
  await shoot(third)
  await page.goBack()
  await see('确定要退出拍照页面吗？')
  await tap('继续拍摄')
  await tap('一键提交')
  await see('正在上传照片...')
  resumeUploads()
  // The second and third pupil are left, since the first was submitted alone.
  await see('将提交 2 名学生的作业，确定继续吗？')
  await tap('确定')
  await see('已提交 2 名学生')

  // Nothing is left to lose, and the page beneath has heard of them.
  await tap('关闭')
  for (const name of [first, second, third]) {
    await page.locator('.pupil-cell', { hasText: name }).filter({ hasText: /批改/ }).waitFor()
  }
  const { greysOf } = essaysOf(server)
  const received = await Promise.all(names.map(async (name) => [name, await greysOf(name)]))
  // Compares every pupil who was waiting at the start: those not photographed must have no pages,
  // and the others their greys in the order taken.
  expect(Object.fromEntries(received)).toEqual(
    Object.fromEntries(names.map((name) => [name, taken[name] ?? []])),
  )
})

it("hands in one pupil's essay once, when all its pictures are uploaded", async () => {
  const { server, page, tap, see, names, allowErrors } = await openPage(upload)
  allowErrors(/Failed to load resource/, /上传图片失败/)
  await tap('提交作文')
  await see('请上传作文图片')

  // Set before the files are chosen, so that the first attempt to submit meets unfinished uploads.
  const resumeUploads = server.faults.hold(/^\/storage\/$/)
  await tap('添加图片')
  // The wait starts before the tap that opens the chooser and is awaited afterwards; started
  // later, it could miss the event.
  const chooser = page.waitForEvent('filechooser')
  await tap('从相册中选取')
  const buffer = createCanvas(90, 120).toBuffer('image/png')
  const photos = ['1.png', '2.png'].map((name) => ({ name, mimeType: 'image/png', buffer }))
  await (await chooser).setFiles(photos)
  await tap('提交作文')
  await see('请等待所有图片上传完成')
  resumeUploads()
  // The locator is looked up afresh each time, so first() counts as detached once no cover is left
  // on any picture.
  await page.locator('.cover').first().waitFor({ state: 'detached' })

  // The app may reload itself at any time.
  await page.reload()
  await page.getByRole('button', { name: '第2张图片', exact: true }).waitFor()
  // Without today's count, the service decides.
  server.faults.add({ path: '/user/record/info/today/submit', kind: 'notJson' })
  // Two clicks in quick succession must still end in a successful submission holding both
  // pictures.
  await page.getByRole('button', { name: '提交作文', exact: true }).dblclick()
  await see('提交成功')
  expect(essaysOf(server).pagesOf(names[0])).toHaveLength(2)
})

it('takes at most four pictures of a word exercise, and keeps them through a reload', async () => {
  const { server, page, tap, see } = await openApp({ teacher: sampleTeacher })
  const { id } = sampleWordHomework(server).open
  const address = `${server.url}${camera}?homeworkId=${id}`
  await page.goto(address)
  // The shutter starts out disabled, and shots make sense once the camera is ready.
  await page.locator('.shutter[aria-disabled=false]').waitFor()
  await page.getByRole('radio', { name: '双栏' }).click()
  const second = page.locator('.row .select').nth(1)
  const name = (await second.textContent())!.trim()
  await second.click()
  // In the two-column mode each shot adds two pictures, so two shots reach the limit of 4.
  for (let shot = 0; shot < 2; shot += 1) await tap('拍照')
  await page.locator('.current', { hasText: '4' }).waitFor()

  // The app may reload itself before they are submitted.
  await page.reload()
  await page.locator('.current', { hasText: `${name} 4` }).waitFor()
  await page.locator('.shutter[aria-disabled=false]').waitFor()
  // The limit still holds after the reload: this shot is refused because the restored pictures
  // count.
  await tap('拍照')
  await see('当前已有4张图片，最多只能上传4张')

  // Nor does she lose them by leaving, unless she says so.
  const leave = async (choice: string) => {
    await tap('关闭')
    await tap(choice)
    // Waits until the camera page is really left; opening the address again too soon could cut the
    // exit short.
    await page.waitForURL((url) => url.pathname !== camera)
    await page.goto(address)
  }
  await leave('保留照片并退出')
  await page.getByRole('button', { name: `${name} 4`, exact: true }).waitFor()
  await leave('删除照片并退出')
  // After deletion the button bears the bare name, without the 4 that it kept after the first
  // exit.
  await page.getByRole('button', { name, exact: true }).waitFor()
})
