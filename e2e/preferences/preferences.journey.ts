/*
 * Checks that a teacher's settings reach the score sheet and the next grading, and that the
 * settings page saves nothing while its loading has failed. Both journeys collect the POST
 * requests to `/user/config/`, so they can tell a change that was sent from one that was held
 * back.
 */
import { expect, it } from 'vitest'
import { sampleEssays } from '@service/areas/essays/samples'
import { sampleTeacher } from '@service/school/samples'
import { callAsTeacher } from '@service/testing'
import { openApp } from '@e2e/support/harness'

it("follows a teacher's rating scheme and preferences from the next grading on", async () => {
  const { page, server, tap, see } = await openApp({ teacher: sampleTeacher, clockSpeed: 100 })
  const { id } = sampleEssays(server).busRide
  const saved: string[] = []
  page.on('request', (request) => {
    const { pathname } = new URL(request.url())
    if (request.method() === 'POST' && pathname.includes('/user/config/')) saved.push(pathname)
  })
  await page.goto(`${server.url}/pages/zw/index?id=${id}`)
  await tap('编辑分数或评级')
  await page.getByRole('dialog').getByRole('button', { name: '前往设置' }).click()

  await page.getByRole('switch', { name: '老师总评' }).click()
  await see('保存成功')
  expect(saved).toHaveLength(1)
  await page.getByText('自定义评级方案').click()
  await page.getByText('字母等级').click()
  await tap('使用该评级')
  await page.getByRole('textbox', { name: '第1级的名称' }).fill('甲')
  await page.getByRole('textbox', { name: '第1级的最低比例' }).fill('50')
  await tap('保存评级方案')
  // A first level that starts at 50 percent is refused, whereas 90 is accepted below.
  await see('评级方案不合理,请修改后再尝试保存')
  await page.getByRole('textbox', { name: '第1级的最低比例' }).fill('90')
  await tap('保存评级方案')
  await page.getByText('甲、A、B、C、D').waitFor()
  // The switch and the accepted scheme make two; the refused scheme was never sent.
  expect(saved).toHaveLength(2)

  // The score sheet beneath has the new levels at once.
  await page.goBack()
  await page.getByRole('button', { name: '甲', exact: true }).waitFor()

  const call = await callAsTeacher(server)
  const grading = { answerIds: [id], questionId: '', grade: 'GRADE_4', score: 100 }
  // Asks the service itself to grade the essay again, since the new preferences apply from the
  // next grading on.
  expect((await call('POST', '/user/zw/info/reCorrectByQuestion', grading)).code).toBe(200)
  await expect
    .poll(async () => (await call('GET', `/user/record/info/scoreStatus/${id}`)).data.status)
    .toBe('Corrected')
  await page.reload()
  // Fits a score with a level of the new scheme, such as `92.5分 甲`. Waiting for it also makes sure
  // that the report is there before the absence of a section is checked, because `count` doesn't
  // wait.
  await page.getByRole('button', { name: /^\d+(\.5)?分 [甲A-D]$/ }).waitFor()
  expect(await page.getByText('老师总评').count()).toBe(0)
})

it('saves nothing that it has not loaded', async () => {
  const { page, server, tap, see } = await openApp({ teacher: sampleTeacher })
  // Added when the app is already open, so that the refusal meets the settings page loaded next.
  server.faults.add({ path: '/user/config/', kind: 'refuse' })
  const saves: string[] = []
  page.on('request', (request) => request.method() === 'POST' && saves.push(request.url()))
  await page.goto(`${server.url}/pages/my/config/index?mode=2`)
  await page.getByRole('alert').filter({ visible: true }).waitFor()
  // No switch may be on show without loaded values, as a tap on it would save over settings nobody
  // has seen.
  expect(await page.getByRole('switch').count()).toBe(0)
  server.faults.clear()
  await tap('重试')
  await page.getByRole('switch', { name: '审核模式' }).click()
  await see('保存成功')
  // Only the tap on the switch has saved; neither the failed loading nor the retry did.
  expect(saves.filter((url) => url.includes('/user/config/'))).toHaveLength(1)
})
