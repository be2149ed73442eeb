import { createCanvas } from '@napi-rs/canvas'
import { expect, it } from 'vitest'
import { essays } from '@service/areas/essays/records'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { sampleWordHomework } from '@service/areas/words/samples'
import { pupilsOf } from '@service/school/classes'
import { sampleTeacher } from '@service/school/samples'
import type { LocalServer } from '@service/server'
import { worksIn } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'

const upload = '/pages/homework/upload/index'
const camera = '/pages/homework/upload/custom-camera'

/** The pupils whose essays are still missing, and how many pages each of the others has. */
function essaysOf(server: LocalServer) {
  const { id, classId } = sampleEssayHomework(server).open
  const handedIn = worksIn(server.state, essays, { homeworkId: id })
  const waiting = pupilsOf(server.state, classId).filter(
    (pupil) => !handedIn.some(({ pupilId }) => pupilId === pupil.id),
  )
  const pagesOf = (name: string) =>
    handedIn.find((essay) => essay.name === name)?.answer.userImgAnswerList.length
  return { homeworkId: id, waiting, pagesOf }
}

async function openPage(page: string) {
  const app = await openApp({ teacher: sampleTeacher })
  const { homeworkId, waiting } = essaysOf(app.server)
  await app.page.goto(
    `${app.server.url}${page}?homeworkId=${homeworkId}&studentId=${waiting[0].id}`,
  )
  return { ...app, names: waiting.map(({ name }) => name) }
}

it('photographs a class: one pupil is submitted alone, the others together', async () => {
  const { server, page, tap, see, names } = await openPage('/pages/homework/detail/index')
  const [first, second, third] = names
  const card = (name: string) => page.getByRole('button', { name, exact: true })
  /** Takes a photo, and waits until the pupil's card counts so many pictures. */
  async function shoot(name: string, pictures = 1) {
    await tap('拍照')
    await card(`${name} ${pictures}`).waitFor()
    await page.locator('.ready', { hasText: '提交此篇' }).waitFor()
  }

  await page.getByRole('button', { name: '连拍提交' }).click()
  await shoot(first, 1)
  await shoot(first, 2)
  const takeIn = server.faults.hold(/zw\/info\/submit$/, 1)
  await tap('提交此篇')
  await tap('关闭')
  await see('正在提交，请稍候')
  takeIn()
  await see('提交成功')
  expect(essaysOf(server).pagesOf(first)).toBe(2)

  await shoot(second)
  await tap('展开')
  await page.getByPlaceholder('输入学生姓名筛选').fill(third)
  await see('共 1 人')
  await page.getByRole('dialog').getByRole('button', { name: third }).click()
  await shoot(third)
  await tap('一键提交')
  await see('将提交 2 名学生的作业，确定继续吗？')
  await see(`${second}、${third}`)
  await tap('确定')
  await see('已提交 2 名学生')
  expect([second, third].map(essaysOf(server).pagesOf)).toEqual([1, 1])

  // The page beneath has heard of them.
  await tap('关闭')
  await tap('确定')
  for (const name of [first, second, third]) {
    await page.locator('.pupil-cell', { hasText: name }).filter({ hasText: /批改/ }).waitFor()
  }
})

it("hands in one pupil's essay once, when all its pictures are uploaded", async () => {
  const { server, page, tap, see, names, allowErrors } = await openPage(upload)
  allowErrors(/Failed to load resource/, /上传图片失败/)
  await tap('提交作文')
  await see('请上传作文图片')

  const resumeUploads = server.faults.hold(/^\/storage\/$/)
  await tap('添加图片')
  const chooser = page.waitForEvent('filechooser')
  await tap('从相册中选取')
  const buffer = createCanvas(90, 120).toBuffer('image/png')
  const photos = ['1.png', '2.png'].map((name) => ({ name, mimeType: 'image/png', buffer }))
  await (await chooser).setFiles(photos)
  await tap('提交作文')
  await see('请等待所有图片上传完成')
  resumeUploads()
  await page.locator('.cover').first().waitFor({ state: 'detached' })

  // The app may reload itself at any time.
  await page.reload()
  await page.getByRole('button', { name: '第2张图片', exact: true }).waitFor()
  // Without today's count, the service decides.
  server.faults.add({ path: '/user/record/info/today/submit', kind: 'notJson' })
  await page.getByRole('button', { name: '提交作文', exact: true }).dblclick()
  await see('提交成功')
  expect(essaysOf(server).pagesOf(names[0])).toBe(2)
})

it('takes at most four pictures of a word exercise, and keeps them through a reload', async () => {
  const { server, page, tap, see } = await openApp({ teacher: sampleTeacher })
  const { id } = sampleWordHomework(server).open
  await page.goto(`${server.url}${camera}?homeworkId=${id}`)
  await page.locator('.shutter[aria-disabled=false]').waitFor()
  await page.getByRole('radio', { name: '双栏' }).click()
  const second = page.locator('.row .select').nth(1)
  const name = (await second.textContent())!.trim()
  await second.click()
  for (let shot = 0; shot < 2; shot += 1) await tap('拍照')
  await page.locator('.current', { hasText: '4' }).waitFor()

  // The app may reload itself before they are submitted.
  await page.reload()
  await see(`${name}的照片还在，是否继续使用？`)
  // Dismissing the question deletes nothing.
  await page.goBack()
  await page.locator('.current', { hasText: `${name} 4` }).waitFor()
  await page.locator('.shutter[aria-disabled=false]').waitFor()
  await tap('拍照')
  await see('当前已有4张图片，最多只能上传4张')
})
