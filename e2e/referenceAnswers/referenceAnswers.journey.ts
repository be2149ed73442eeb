/*
 * Two journeys around reference answers: one creates an answer in the middle of regrading a work,
 * the other mends an answer whose photo could not be read. Both use openWithPhotos, whose
 * addPhotos sees the album, the cropper and the upload through before it returns. The results are
 * then read from the server's stored answers and works.
 */
import { createCanvas } from '@napi-rs/canvas'
import { expect, it } from 'vitest'
import { smartWorks } from '@service/areas/smartHomework/records'
import { referenceAnswers } from '@service/areas/smartHomework/referenceAnswers'
import { sampleReferenceAnswers, sampleSmartBatches } from '@service/areas/smartHomework/samples'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'
import { scrollDownTo } from '@e2e/support/scrollDownTo'

const photo = {
  name: '1.jpg',
  mimeType: 'image/jpeg',
  buffer: createCanvas(300, 400).toBuffer('image/jpeg'),
}

async function openWithPhotos(path = '/') {
  const app = await openApp({ teacher: sampleTeacher, path, clockSpeed: 5 })
  const { page, tap } = app
  // The pattern takes a single digit, so it finds pages 1 to 9 in the region of that title.
  const pagesOf = (title: string) =>
    page.getByRole('region', { name: title }).getByRole('button', { name: /^第\d张图片$/ })

  /** Picks photos from the album, and crops each. */
  async function addPhotos(to: string, count: number) {
    // Counted first, because the region may have photos already: with 1 there, adding 1 waits for
    // 2.
    const before = await pagesOf(to).count()
    await tap(`添加${to}`)
    const chooser = page.waitForEvent('filechooser')
    await tap('从相册中选择')
    await (await chooser).setFiles(Array(count).fill(photo))
    const cropper = page.locator('cropper-selection')
    // The cropper comes up once for each photo. Waiting until it is gone keeps the next round from
    // confirming the crop that is just closing.
    for (let cropped = 0; cropped < count; cropped += 1) {
      await cropper.waitFor()
      await tap('确定')
      await cropper.waitFor({ state: 'detached' })
    }
    await expect.poll(() => pagesOf(to).count()).toBe(before + count)
    // After a reload, a photo that wasn't ready yet would be cropped again.
    await expect.poll(() => page.getByText('上传中').count()).toBe(0)
  }

  return { ...app, addPhotos, pagesOf }
}

it('regrades a work against a reference answer that is photographed on the way', async () => {
  const { page, server, tap, type, see, seeTab, addPhotos } = await openWithPhotos()
  const { withFailures } = sampleSmartBatches(server)
  const batch = page
    .getByRole('article')
    .filter({ hasText: '《观潮》阅读练习' })
    .filter({ hasText: '5/5' })
  await scrollDownTo(batch)
  await batch.getByRole('button', { name: '更多操作' }).click()
  await tap('AI重批作业')
  const all = page.getByRole('checkbox', { name: '全选' })
  // All works start out ticked, so one tap on this box unticks them and the pupil ticked next is
  // the whole selection. Tapped before that state has arrived, the box could do the opposite.
  await expect.poll(() => all.getAttribute('aria-checked')).toBe('true')
  await all.click()
  await page.getByRole('checkbox', { name: '朱沐辰' }).click()

  await tap('参考答案')
  await tap('创建参考答案')
  await type('标题', '观潮答案')
  await addPhotos('参考答案', 2)
  // Answers without the original paper are turned down. The two photos stay in the form, so that
  // just the paper has to be added.
  await tap('保存')
  await see('没有上传作业')
  await addPhotos('原卷', 1)
  await tap('保存')
  await tap('观潮答案')
  await see('原卷 1 份，答案 2 份')

  await tap('一键重批')
  await see('是否确认重批选中的1个作业？重批后批改结果将会被覆盖')
  await tap('确定')
  await see('重批提交成功')
  await seeTab('首页')
  await batch.getByText('4/5').or(batch.getByText('5/5')).waitFor()
  const [answer] = referenceAnswers(server.state).filter(({ name }) => name === '观潮答案')
  // A regraded work has the id of the answer it was graded against. The list must hold one id, so
  // a work that was regraded without being ticked would fail the test.
  const regraded = smartWorks(server.state).filter(({ questionId }) => questionId === answer.id)
  expect(regraded.map(({ id }) => id)).toEqual([withFailures.works[0].id])
})

it('mends a reference answer that the service could not read, even after the app was closed', async () => {
  const { page, server, tap, see, addPhotos, pagesOf } = await openWithPhotos()
  const { id } = sampleReferenceAnswers(server).unread
  const path = `/pages/homework/smart/uploadAnswer/index?questionId=${id}&editMode=1`
  await page.goto(`${server.url}${path}`)
  await see('图片模糊，请重新上传参考答案')
  await tap('删除第1张图片')
  await addPhotos('参考答案', 1)
  // The new photo is not saved yet and has to come back from the draft. Together with the one
  // added next it makes the two that are counted below.
  await page.reload()
  await see('已恢复上次没有保存的修改')
  await addPhotos('参考答案', 1)

  // Refuses one save. Both photos must still be there afterwards, so that the second tap can send
  // them.
  server.faults.add({ path: /updateAndAnalysis/, kind: 'refuse', msg: '服务繁忙', times: 1 })
  await tap('保存')
  await see('服务繁忙')
  expect(await pagesOf('参考答案').count()).toBe(2)
  await tap('保存')
  await see('保存成功')
  const stored = () => referenceAnswers(server.state).get(id)!
  // The two empty patterns check the number of files: toMatchObject compares the length of an
  // array, but ignores further fields of its objects.
  expect(stored().contentJson).toMatchObject({ source: { mergeFiles: [{}, {}] } })
  // The analysis may still be running when the save is confirmed, so the record is read again
  // until it has finished.
  await expect.poll(() => stored().analysisStatus).toBe('Finished')
})
