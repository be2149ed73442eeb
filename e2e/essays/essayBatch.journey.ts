/*
 * Follows unsent essays across restarts and a lost reply. Going to the upload page anew acts as
 * the restart: what survives comes from storage, and the page asks before it restores it. The
 * server's records then show whether the essays arrived in one batch or under the right question.
 */
import { expect, it } from 'vitest'
import { essays } from '@service/areas/essays/records'
import { sampleQuestions } from '@service/areas/questions/samples'
import { sampleTeacher } from '@service/school/samples'
import { allBatches } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'
import { waitTimeout } from '@e2e/support/timeouts'

const uploadPage = '/pages/zw/upload/index'

it('photographs thirty essays, and submits them after a restart', async () => {
  const app = await openApp({ path: uploadPage, teacher: sampleTeacher })
  const { page, server, tap, see } = app
  await tap('添加图片')
  await tap('连拍提交(支持多栏)')
  // The menu has a button of the same name as the camera's.
  await see('下一篇')
  // The exact name ties an essay to its count, so waiting for `第3篇 2` waits until the third essay
  // has its second photo.
  const card = (essay: number, pictures: number) =>
    page.getByRole('button', { name: `第${essay}篇 ${pictures}`, exact: true })

  // No upload ends while the photos are taken.
  server.faults.hold(/^\/storage\//)
  for (let essay = 1; essay <= 30; essay += 1) {
    // The first essay is open from the start, so thirty essays need 29 steps forward.
    if (essay > 1) await tap('下一篇')
    for (const picture of [1, 2]) {
      await tap('拍照')
      await card(essay, picture).waitFor()
    }
  }

  // The app restarts, with nothing in memory.
  server.faults.clear()
  await page.goto(`${server.url}${uploadPage}`)
  await see('检测到您有上次未提交的图片，是否继续编辑')
  await tap('继续编辑')
  await see('添加下一份作文（30/60）')
  // Sixty uploads in a row.
  await page
    .getByText('上传中')
    .first()
    .waitFor({ state: 'hidden', timeout: 4 * waitTimeout })
  await tap('提交作文')
  await tap('五年级')
  await tap('确认提交')
  await see('作文已提交，请等待批改结束通知~')

  // The newest thirty records are those of this test. One distinct batch id means they went in
  // together, and two pictures each make the sixty uploads.
  const added = essays(server.state).all().slice(-30)
  expect(new Set(added.map(({ batchId }) => batchId)).size).toBe(1)
  expect(added.map(({ answer }) => answer.userImgAnswerList.length)).toEqual(Array(30).fill(2))
})

it('asks before an essay whose reply got lost is sent or restored, and has it graded once', async () => {
  const app = await openApp({ path: uploadPage, teacher: sampleTeacher })
  const { page, server, tap, type, see, allowErrors } = app
  allowErrors(/batch\/submit/)
  await tap('文字上传')
  await type('请输入或者粘贴作文内容，确定后自动上传生成的作文图片', '春天来了。')
  await tap('确定')
  await see('上传成功')

  // The connection is cut once: the page can't tell whether the essay arrived, so it asks before
  // sending again.
  server.faults.add({ path: '/batch/submit', kind: 'cut', times: 1 })
  await tap('提交作文')
  await tap('五年级')
  await tap('确认提交')
  await see('可能已经提交批改，请先查看批改状态')
  await tap('知道啦')
  await tap('提交作文')
  await tap('没有找到，再次提交')
  // The service has the essay, and says so.
  await see('作文已提交，请等待批改结束通知~')

  await page.goto(`${server.url}${uploadPage}`)
  await tap('已提交，不用恢复')
  // The total drops from 60 to 59 after one essay, so sending it twice used up one place, not two.
  await see('添加下一份作文（1/59）')
  expect(await page.evaluate(() => localStorage.getItem('app:imgList'))).toBeNull()
})

it('keeps unsent essays for their question, and grades them by it', async () => {
  const app = await openApp({
    teacher: sampleTeacher,
    // A function, because the question's id can be read only once the server exists.
    path: (server) => `${uploadPage}?questionId=${sampleQuestions(server).freeTime.id}&type=2`,
  })
  const { page, server, tap, type, see } = app
  const { freeTime, autumnOuting } = sampleQuestions(server)
  await see(freeTime.name)
  await tap('文字上传')
  await type('请输入或者粘贴作文内容，确定后自动上传生成的作文图片', '放学以后，我去踢球。')
  await tap('确定')
  await see('上传成功')

  const others = [
    '/pages/zc/upload/index?zcType=Dictation',
    `${uploadPage}?questionId=${autumnOuting.id}&type=2`,
    `${uploadPage}?zwType=English`,
  ]
  for (const path of others) {
    await page.goto(server.url + path)
    // The counter shows that the page is up; without this wait, a count of 0 could just mean that
    // nothing was drawn yet.
    await see('（1/60）')
    expect(await page.getByText('检测到您有上次未提交的图片').count()).toBe(0)
  }

  await page.goto(`${server.url}${uploadPage}?questionId=${freeTime.id}&type=2`)
  await see('检测到您有上次未提交的图片，是否继续编辑')
  await tap('继续编辑')
  await see(freeTime.name)
  await tap('提交作文')
  await see('作文已提交，请等待批改结束通知~')
  const { details } = allBatches(server.state).all().at(-1)!
  expect(details).toMatchObject({ standard: { question: { id: freeTime.id } } })
})
