/*
 * Walks through the result page of a graded batch in five journeys on the same sample essays. Each
 * waits for the first pupil's tab to be selected before it acts. What the page saves is checked in
 * the service's own records, which the test reads directly from its state, and failures or delays
 * are aimed at one essay by its id.
 */
import { expect, it } from 'vitest'
import { essays } from '@service/areas/essays/records'
import { sampleEssays } from '@service/areas/essays/samples'
import { sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { openApp } from '@e2e/support/harness'

/** Opens the first essay of 王梓涵's batch. */
async function openBatch(device?: string) {
  const app = await openApp({ device, teacher: sampleTeacher })
  const { page, server } = app
  const { id, batchId } = sampleEssays(server).oldBookshop
  const batch = worksIn(server.state, essays, { batchId })
  // A name that is not in the batch gives undefined here, and fails only where a property of the
  // essay is first read.
  const essayOf = (pupil: string) => batch.find(({ name }) => name === pupil)!
  await page.goto(`${server.url}/pages/zw/index?id=${id}&batchId=${batchId}`)
  return {
    ...app,
    essayOf,
    tab: (name: string) => page.getByRole('tab', { name, exact: true }),
    isShown: (name: string) =>
      page.getByRole('tab', { name, exact: true, selected: true }).waitFor(),
  }
}

it('corrects the score and the comment of one pupil, and goes on to the next', async () => {
  const { page, tap, type, see, essayOf, tab, isShown } = await openBatch()
  // Taken before the correction and read again after it, so the checks below count on the service
  // changing this very record.
  const essay = essayOf('王梓涵')
  await isShown('王梓涵')
  await tap('编辑分数或评级')
  await type('分数', '21.5')
  await tap('确定')
  await see('保存成功')
  await page.getByRole('button', { name: '21.5分 中等' }).waitFor()
  expect(essay.correctResult!.userScore).toBe(21.5)

  // Skips the first style and takes the second, whose tab bears its style name.
  const [, other] = essay.correctResult!.multiComment!.itemList
  await tab(other.styleName).click()
  await tap('选择该评语')
  await see('已选为总评')
  await see('已选该评语')
  expect(essay.correctResult!.overallComment).toBe(other.comment)

  await tab('吴一诺').click()
  await isShown('吴一诺')
  // Only the comment's first line is looked for, so its line breaks on the page do not matter.
  await see(essayOf('吴一诺').correctResult!.overallComment.split('\n')[0])
  expect(essay.correctResult!.userScore).toBe(21.5)
})

it('shows the pupil chosen last, and stays where it is when an essay fails to load', async () => {
  const { page, server, see, essayOf, tab, isShown, tap } = await openBatch()
  await isShown('王梓涵')
  const sendLateReply = server.faults.hold(essayOf('吴一诺').id, 1)
  // Listens before the held reply is released; a wait that began later could miss it.
  const late = page.waitForResponse((reply) => reply.url().endsWith(essayOf('吴一诺').id))
  await tab('吴一诺').click()
  await tab('何浩宇').click()
  await isShown('何浩宇')
  sendLateReply()
  await late
  // Checked only after the late reply has arrived: it must not replace the essay that was chosen
  // after it.
  await see(essayOf('何浩宇').correctResult!.overallComment.split('\n')[0])
  await isShown('何浩宇')

  server.faults.add({ path: essayOf('唐欣怡').id, kind: 'refuse', times: 1, msg: '作文已被删除' })
  await tab('唐欣怡').click()
  await see('作文已被删除')
  await isShown('何浩宇')
  // Saving the unchanged score shows that the essay still on the screen can be edited after the
  // failed change.
  await tap('编辑分数或评级')
  await tap('确定')
  await see('保存成功')
})

it('exports a Word report with the name of the pupil and the text of the essay', async () => {
  const { page, tap, isShown } = await openBatch('ios')
  await isShown('王梓涵')
  await tap('导出 Word')
  const report = page.getByRole('dialog', { name: /^王梓涵_\d{4}_作文批改报告\.docx$/ })
  await report.frameLocator('iframe').getByText('我每个星期六都要去那里').first().waitFor()
})

it('says why an essay is missing, and shows it at the next try', async () => {
  const { page, server, see, essayOf, isShown, tap } = await openBatch()
  await isShown('王梓涵')
  // Added after the first load and used up by the reload, so the retry gets the essay.
  server.faults.add({ path: essayOf('王梓涵').id, kind: 'refuse', times: 1 })
  await page.reload()
  await see('系统繁忙，请稍后再试')
  await tap('重试')
  await isShown('王梓涵')
  await see('老师总评')
})

it('returns to the top from the end of a long result', async () => {
  const { page, isShown, tap } = await openBatch()
  await isShown('王梓涵')
  await page.getByText('内容由AI生成，注意甄别').scrollIntoViewIfNeeded()
  await tap('顶部')
  // Polls, because the page may still be scrolling after the tap.
  await expect.poll(() => page.getByRole('main').evaluate((main) => main.scrollTop)).toBe(0)
  await page.getByRole('button', { name: '顶部' }).waitFor({ state: 'hidden' })
})
