/*
 * Drives the app in a browser through three ways of handing in homework photos: from one pupil's
 * page, as a batch for the class, and with the camera that moves from pupil to pupil.
 * `openHomework` starts the app and gives helpers that read the works from the server's state, so
 * a test can compare what the screen claims with what the service holds. `pick` feeds drawn photos
 * through the file chooser and must come before `uploaded`, which waits for their covers to go.
 */
import { createCanvas } from '@napi-rs/canvas'
import type { Page } from 'playwright-core'
import { expect, it } from 'vitest'
import { outcomes } from '@service/areas/recognition/runs'
import { smartGrader, smartWorks } from '@service/areas/smartHomework/records'
import { sampleSmartHomework } from '@service/areas/smartHomework/samples'
import { pupilsOf } from '@service/school/classes'
import { sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'

const pages = '/pages/homework/smart'

async function openHomework() {
  const app = await openApp({ teacher: sampleTeacher, clockSpeed: 8 })
  const { id: homeworkId, classId } = sampleSmartHomework(app.server).open
  // A function, so that each call reads the state anew; `waiting` below is worked out once and
  // stays the list of pupils who had no work at the start.
  const handedIn = () => worksIn(app.server.state, smartWorks, { homeworkId })
  const waiting = pupilsOf(app.server.state, classId).filter(
    (pupil) => !handedIn().some(({ pupilId }) => pupilId === pupil.id),
  )
  const workOf = (name: string) => handedIn().find((work) => work.name === name)
  const go = (page: string, query: Record<string, string>) =>
    app.page.goto(`${app.server.url}${pages}/${page}?${new URLSearchParams(query)}`)
  return { ...app, homeworkId, waiting, handedIn, workOf, go }
}

async function pick(page: Page, count: number) {
  const photos = Array.from({ length: count }, (_, index) => {
    const canvas = createCanvas(300, 400)
    const context = canvas.getContext('2d')
    // Each photo gets its own grey, so that the files differ: 0% for the first, 20% for the
    // second. From the sixth on they would all be white.
    context.fillStyle = `hsl(0 0% ${index * 20}%)`
    context.fillRect(0, 0, 300, 400)
    return { name: `${index}.jpg`, mimeType: 'image/jpeg', buffer: canvas.toBuffer('image/jpeg') }
  })
  await page.getByRole('button', { name: '添加图片' }).click()
  // Listening starts before the click that opens the chooser, or the event could be missed. It is
  // awaited only after that click, as it can't come earlier.
  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '从相册中选取' }).click()
  await (await chooser).setFiles(photos)
  // The number of the last photo stands for all: with two photos this waits for 第2张图片. It counts
  // from an empty page.
  await page.getByRole('button', { name: `第${count}张图片`, exact: true }).waitFor()
}

/**
 * The locator is looked up again while waiting, so when the first cover goes the next one takes
 * its place, until none is left. With no cover at all it resolves at once.
 */
const uploaded = (page: Page) => page.locator('.cover').first().waitFor({ state: 'detached' })

it("hands in a pupil's homework, and other pages after its grading has failed", async () => {
  const { server, page, tap, see, go, homeworkId, waiting, handedIn, workOf } = await openHomework()
  const [{ name }] = waiting
  const cell = page.locator('.pupil-cell', { hasText: name })
  const before = handedIn().length
  await go('detail/index', { homeworkId })
  await cell.click()
  await see(`${name} 的作业`)
  await pick(page, 2)
  await uploaded(page)
  // Nothing is called a success before the service has it.
  server.faults.add({ path: '/submit/smart', kind: 'refuse', times: 1 })
  await tap('确认提交')
  await see('系统繁忙，请稍后再试')
  // The fault was good for one request, so this attempt gets through. The double click must still
  // hand in only one work, which the count below checks.
  await page.getByRole('button', { name: '确认提交' }).dblclick()
  await see('作业提交成功')
  expect(handedIn()).toHaveLength(before + 1)
  const work = workOf(name)!
  expect(work.userImgAnswerList).toHaveLength(2)
  await tap('确定')
  await see('提交成功')
  await cell.filter({ hasText: '已批改' }).waitFor()

  // This is the record in the server's state, changed behind the page's back; the reload below
  // lets the page read it again.
  work.status = 'CorrectFailed'
  smartGrader.fail!(work)
  await page.reload()
  await cell.click()
  await see('图片模糊，请重新拍照上传')
  await pick(page, 1)
  await uploaded(page)
  await tap('确认提交')
  await tap('确定')
  await see('重新提交成功')
  // The same record is read again: its two photos have been replaced by the one new photo, not
  // joined by it.
  expect(work.userImgAnswerList).toHaveLength(1)
  await cell.filter({ hasText: '已批改' }).waitFor()
})

it("recognises a class's homework, and hands in by hand what has no name", async () => {
  const { server, page, tap, see, go, homeworkId, handedIn, workOf } = await openHomework()
  const before = handedIn().length
  // Has to be set before the photos are submitted. Of the two, one becomes a work, hence `before +
  // 1`, and the other ends among the failed results.
  outcomes(server.state).next = { pages: [1, 0] }
  await go('upload/BatchUpload/index', { homeworkId })
  await pick(page, 2)
  await tap('确定提交（2张图）')
  await see('作业自动识别中…可退出稍后查看')
  await see('上传成功')
  expect(handedIn()).toHaveLength(before + 1)

  const failed = page.locator('.page-result', { hasText: '上传失败' })
  await failed.getByRole('button', { name: '选择学生上传' }).click()
  const pupil = page.getByRole('button', { name: /选择$/ }).filter({ visible: true }).first()
  const name = (await pupil.textContent())!.replace(/选择$/, '').trim()
  await pupil.click()
  await tap('确认上传')
  await tap('确定')
  await see('提交成功')
  expect(workOf(name)?.userImgAnswerList).toHaveLength(1)
})

it('photographs a class from the page of one pupil, whose pictures go along', async () => {
  const { page, tap, see, go, homeworkId, waiting, workOf } = await openHomework()
  // Needs three pupils without a work: the second and third are photographed, the first is left
  // out as the counterexample.
  const [first, second, third] = waiting
  await go('upload/index', { homeworkId, studentId: second.id, studentName: second.name })
  await pick(page, 1)
  await tap('添加图片')
  await tap('自由连拍')
  // The menu has a button of the same name as the camera's, and takes a moment to go.
  await page.getByRole('button', { name: '从相册中选取' }).waitFor({ state: 'hidden' })
  // Looked up at each use, so it serves for the second pupil's picture and later for the third's.
  const submit = page.locator('.ready', { hasText: '提交此篇' })
  await tap('拍照')
  await submit.waitFor()
  await tap('收起')
  await page.getByRole('button', { name: third.name, exact: true }).click()
  await tap('拍照')
  await submit.click()
  await see('提交成功')
  await tap('一键提交')
  await see('将提交 1 名学生的作业，确定继续吗？')
  await tap('确定')
  await see('已提交 1 名学生')
  // The second pupil has the photo picked on the page and one from the camera; the third,
  // submitted singly before, has one.
  expect([first, second, third].map(({ name }) => workOf(name)?.userImgAnswerList.length)).toEqual([
    undefined,
    2,
    1,
  ])
  // The camera has taken the picture off the pupil's page.
  await tap('关闭')
  await see(`${second.name} 的作业`)
  // `count()` doesn't wait, so the title has to be seen first.
  expect(await page.getByRole('button', { name: '第1张图片', exact: true }).count()).toBe(0)
})
