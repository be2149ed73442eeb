/*
 * Tests the upload of photos as a stack of works: one stack is restored after a reload and graded,
 * another is given to a class as homework. `openUpload` opens the page and returns the app's
 * helpers along with ones that address a work by its index, counted from 0. The tests wait for the
 * upload notice to vanish before they build on a picture, and read the outcome from the server.
 */
import { createCanvas } from '@napi-rs/canvas'
import { expect, it } from 'vitest'
import { smartWorks } from '@service/areas/smartHomework/records'
import { sampleReferenceAnswers } from '@service/areas/smartHomework/samples'
import { sampleClasses, sampleTeacher } from '@service/school/samples'
import { allHomework } from '@service/school/homework/homework'
import { allBatches, worksIn } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'

/**
 * A real JPEG, encoded in memory with nothing drawn on it.
 */
const photo = {
  name: '1.jpg',
  mimeType: 'image/jpeg',
  buffer: createCanvas(900, 1200).toBuffer('image/jpeg'),
}

async function openUpload() {
  const app = await openApp({ teacher: sampleTeacher })
  const { page, tap } = app
  await tap('作业批改')
  const remarks = page.getByPlaceholder('备注（选填，如学生姓名）')
  // Only articles with a remark field count, so other articles on the page don't shift the index.
  const card = (index: number) => page.getByRole('article').filter({ has: remarks }).nth(index)
  return {
    ...app,
    remark: (index: number) => remarks.nth(index),
    add: (index: number) => card(index).getByRole('button', { name: '添加图片' }).click(),
    // The pattern takes a single digit, so it finds the pictures 1 to 9 of a work.
    pictures: (index: number) => card(index).getByRole('button', { name: /^第\d张图片$/ }),
    // `add` has to come first, as it brings up the button tapped here. The same photo is handed
    // over `count` times.
    async choose(count: number) {
      const chooser = page.waitForEvent('filechooser')
      await tap('从相册中选取')
      await (await chooser).setFiles(Array(count).fill(photo))
    },
  }
}

it('has a free stack graded that was laid out before the app was closed', async () => {
  const app = await openUpload()
  const { page, server, tap, see, seeTab, remark, add, pictures, choose } = app
  const { recital } = sampleReferenceAnswers(server)
  await tap('参考答案')
  await tap(recital.name!)
  await see('前往修改内容')
  await remark(0).fill('林子墨')
  await add(0)
  await choose(2)
  // `hidden` also holds when no such text exists, so uploads that are already done don't fail
  // here.
  await page.getByText('上传中').first().waitFor({ state: 'hidden' })

  // The camera adds a second work, and the page keeps the first.
  await add(0)
  await tap('连拍提交(支持多栏)')
  await tap('下一篇')
  await tap('拍照')
  await page.locator('.finish.ready').waitFor()
  await tap('完成')
  await expect.poll(() => pictures(1).count()).toBe(1)
  await remark(1).fill('田婉清')

  // The last picture is still on its way when the app is closed.
  const release = server.faults.hold(/^\/storage\/$/)
  await add(1)
  await choose(1)
  await see('上传中')
  await page.reload()
  release()
  await see('发现未提交作业')
  await tap('使用')
  await see(recital.name!)
  expect([await remark(0).inputValue(), await remark(1).inputValue()]).toEqual(['林子墨', '田婉清'])
  // One picture from the camera and the one whose upload was interrupted.
  await expect.poll(() => pictures(1).count()).toBe(2)
  await page.getByText('上传中').first().waitFor({ state: 'hidden' })

  // Grading has to be held before submitting, or 0/2 might be gone before it is seen.
  const startGrading = server.clock.holdJobs()
  await tap('提交作业')
  await see('作业提交成功')
  await tap('确定')
  await seeTab('首页')
  await see('作业已提交，请等待批改结束通知~')
  await see('0/2')
  startGrading()
  await see('2/2')
  // Takes the newest batch, which relies on the list being in order of creation.
  const { id: batchId } = allBatches(server.state).all().at(-1)!
  const works = worksIn(server.state, smartWorks, { batchId })
  // Arrays must match in length here, so `[{}, {}]` demands exactly two pictures and leaves their
  // content open.
  expect(works).toMatchObject([
    { name: '林子墨', questionId: recital.id, userImgAnswerList: [{}, {}] },
    { name: '田婉清', questionId: recital.id, userImgAnswerList: [{}, {}] },
  ])

  await tap('作业批改')
  await see('添加下一份作业（1/')
  // A submitted stack must not be offered again. The line before proves that the page is up,
  // without which a count of 0 would mean nothing.
  expect(await page.getByText('发现未提交作业').count()).toBe(0)
})

it('gives a class the same grading as homework, and keeps the stack', async () => {
  const { page, server, tap, see, type, add, choose, pictures } = await openUpload()
  const { poplars } = sampleClasses(server)
  await add(0)
  await choose(1)
  await page.getByText('上传中').first().waitFor({ state: 'hidden' })
  await page.getByRole('tab', { name: '班级上传' }).click()
  await type('请输入作业标题', '口算练习')
  await page.getByRole('checkbox', { name: poplars.name }).click()
  await page.getByRole('button', { name: '赋分设置' }).click()
  await page.getByRole('radio', { name: '不计分' }).click()
  await tap('确定')
  await tap('创建作业')
  await see(`分享到`)
  // NO_SCORE is the choice made above. The test never touches `viewAnswerTime`, so 2 is what
  // results without a choice.
  expect(allHomework(server.state).all().at(-1)).toMatchObject({
    classId: poplars.id,
    name: '口算练习',
    settings: { scoreSetting: 'NO_SCORE', viewAnswerTime: 2 },
  })

  await page.goto(`${server.url}/pages/homework/smart/fastUpload/index`)
  // Giving the homework to a class must not use up the stack, so it is offered again with its one
  // picture.
  await tap('使用')
  await expect.poll(() => pictures(0).count()).toBe(1)
})
