/*
 * Takes essay homework through its whole course in the app: writing a prompt, giving it to two
 * classes, uploading in bulk and singly, approving, exporting and opening the second draft. Checks
 * against the service's records follow the homework of one of the two classes. The counts depend
 * on the order of steps, as three essays come in before the scores are counted and approved.
 */
import { createCanvas } from '@napi-rs/canvas'
import { expect, it } from 'vitest'
import { essays } from '@service/areas/essays/records'
import { outcomes } from '@service/areas/recognition/runs'
import { allHomework } from '@service/school/homework/homework'
import { sampleClasses, sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { timeToDraw } from '@service/testing'
import { openApp } from '@e2e/support/harness'

/**
 * Draws a small page with its name on it, so that pictures differ: 'one' becomes one.jpg with that
 * word in the corner.
 */
const photo = (name: string) => {
  const canvas = createCanvas(300, 400)
  const context = canvas.getContext('2d')
  context.fillStyle = '#eee'
  context.fillRect(0, 0, 300, 400)
  context.fillStyle = '#222'
  context.fillText(name, 20, 40)
  return { name: `${name}.jpg`, mimeType: 'image/jpeg', buffer: canvas.toBuffer('image/jpeg') }
}

it('takes a class from a new prompt to its second draft', timeToDraw, async () => {
  const { page, server, tap, type, see, currentPath } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/question/createQuestion/index',
    clockSpeed: 8,
  })
  const { sunflowers } = sampleClasses(server)
  const addPhotos = async (...names: string[]) => {
    await tap('添加图片')
    // Listening starts before the tap that opens the chooser, or the event could be missed.
    const chooser = page.waitForEvent('filechooser')
    await tap('从相册中选取')
    await (await chooser).setFiles(names.map(photo))
  }

  await type('作文名称', '雨后的操场')
  await type('作文题目', '写一写雨停以后的操场。')
  await type('批改标准', '写出声音和气味')
  await tap('保存')
  // Leaving the form shows that the prompt was saved; going on sooner could break off the request,
  // and the prompt is needed for the homework below.
  await expect.poll(currentPath).not.toBe('/pages/question/createQuestion/index')

  await page.goto(`${server.url}/pages/class/createHomework/index?zwType=Chinese`)
  await tap('题目自拟')
  await tap('雨后的操场')
  for (const name of ['向日葵中队-四年级2班', '小白杨中队-四年级5班']) {
    await page.getByRole('checkbox', { name }).click()
  }
  await tap('创建作业')
  await tap('我已了解，前往作业详情')
  await see('全部(42)')
  const given = allHomework(server.state).filter(({ name }) => name === '雨后的操场')
  // One homework is stored for each class chosen, so the name alone doesn't identify it and the
  // class decides.
  expect(given).toHaveLength(2)
  const { id: homeworkId } = given.find(({ classId }) => classId === sunflowers.id)!
  const handedIn = () => worksIn(server.state, essays, { homeworkId })

  // Set before the upload, because it governs the next recognition run. One picture then fails to
  // find its pupil and has to be assigned by hand.
  outcomes(server.state).next = { pages: [1, 0] }
  await tap('自动识别批量上传')
  await addPhotos('one', 'two')
  await tap('确定提交（2张图）')
  const failed = page.locator('.page-result', { hasText: '上传失败' })
  await failed.getByRole('button', { name: '选择学生上传' }).click()
  const pupil = page.getByRole('button', { name: /选择$/ }).filter({ visible: true })
  await pupil.first().click()
  await tap('确认上传')
  await tap('确定')
  await see('提交成功')
  await tap('返回')

  await page.getByRole('tab', { name: '待上传' }).click()
  // 42 pupils less the 2 essays from the bulk upload; the single upload below brings it to 39.
  await see('待上传(40)')
  await page.locator('.pupil-cell').filter({ visible: true }).first().click()
  await addPhotos('late')
  await page.getByRole('button', { name: '第1张图片', exact: true }).waitFor()
  // Submitting has to wait until no upload is running, as an unfinished one would hold it back.
  await page.getByText('上传中').waitFor({ state: 'detached' })
  await tap('提交作文')
  await see('待上传(39)')
  await page.getByRole('tab', { name: '显示成绩' }).click()
  // Two bulk essays and the late one make three scores. Polling allows for grading that finishes
  // after the submission.
  await expect.poll(() => page.getByRole('img', { name: /\d分/ }).count()).toBe(3)

  await tap('标记审核')
  await tap('确定审核')
  await see('审核成功')
  // Nobody was deselected before approving, so all three essays change status.
  expect(handedIn().map(({ status }) => status)).toEqual(['Checked', 'Checked', 'Checked'])

  await tap('导出')
  await page.getByRole('button', { name: /^导出成绩 Excel/ }).click()
  await tap('保存配置并导出')
  const viewer = page.getByRole('dialog', { name: /作文批改结果.xlsx/ })
  await viewer.getByRole('button', { name: '关闭' }).click()
  await page.goBack()
  await tap('导出')
  await page.getByRole('button', { name: /^批量导出Word/ }).click()
  await tap('确定导出')
  await tap('确定')
  const job = page.getByRole('article').filter({ hasText: '作文批改报告' }).first()
  // The download button appears once the export job is done, so this also waits for the job.
  await job.getByRole('button', { name: '下载Word' }).waitFor()
  await page.goBack()
  await page.goBack()

  await tap('提交二稿')
  await tap('开始提交')
  await page.getByRole('tab', { name: '修改稿', selected: true }).waitFor()
  await see('全部(42)')
})
