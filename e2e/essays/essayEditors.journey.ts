/*
 * Edits graded essays and compares the outcome with the server's record. `openEssay` returns
 * `result`, the essay's `correctResult` taken before the edits; later checks read that same
 * object, so they rely on the service changing it in place. Two tests break off an edit, by a
 * reload and by an ended session, and expect the draft back.
 */
import { expect, it } from 'vitest'
import { sampleEssays } from '@service/areas/essays/samples'
import { sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

/**
 * The parameter's type allows just the names of sample essays. A sample without a `correctResult`
 * would get past the `!` and fail later in the test.
 */
async function openEssay(sample: keyof ReturnType<typeof sampleEssays>) {
  const app = await openApp({ teacher: sampleTeacher, clockSpeed: 50 })
  const { page, server } = app
  const essay = sampleEssays(server)[sample]
  await page.goto(`${server.url}/pages/zw/index?id=${essay.id}`)
  return { ...app, essay, result: essay.correctResult! }
}

it('rewrites a part of a letter, also when the app is closed in between', async () => {
  const { page, result, tap, type, see } = await openEssay('letterToDad')
  await tap('修改润色提升')
  await type('称呼', '最亲爱的爸爸：')
  await tap('返回')
  await see('修改还没有保存，确定要退出吗？')
  await tap('取消')

  // The edit is still unsaved here, because 取消 kept the page open; the text can come back only
  // from what was stored before the reload.
  await page.reload()
  await see('已恢复上次没有保存的修改')
  await tap('保存润色')
  await see('保存成功')
  await page.getByRole('button', { name: '修改润色提升' }).waitFor()
  expect(result.polishStructure!.letter!.salutation).toBe('最亲爱的爸爸：')
})

it('restores a comment that was being written when the session ended', async () => {
  const { page, server, essay, result, tap, type, see } = await openEssay('oldBookshop')
  const address = page.url()
  await tap('编辑总评')
  await type('请输入总评内容', '林爷爷的台灯写得真好。')
  // Added after the typing, so that the save meets it. The refusal with code 2001 leads to the
  // login, once.
  server.faults.add({ path: '/updateAndRender/', kind: 'refuse', code: 2001, times: 1 })
  await tap('确定')

  await tap('密码登录')
  await tap('同意并继续')
  await type('请输入手机号', sampleTeacher.phone)
  await type('请输入密码', sampleTeacher.password)
  await page.keyboard.press('Enter')
  // Logging in must lead back to the same essay, because the draft is looked for there.
  await page.waitForURL(address)
  await tap('编辑总评')
  await see('已恢复上次没有保存的修改')
  await tap('确定')
  await see('保存成功')
  expect([essay.name, result.overallComment]).toEqual(['王梓涵', '林爷爷的台灯写得真好。'])
})

it('changes the exercises', async () => {
  const { page, result, tap, see } = await openEssay('oldBookshop')
  const [first] = result.practice!
  await page.getByRole('heading', { name: '巩固练习' }).locator('..').getByText('编辑').click()
  await tap('删除巩固练习二')
  await tap('+新增')
  await page.getByLabel('题：请输入原文问题').last().fill('给书店写一句广告语。')
  await tap('保存')
  await see('保存成功')
  await page.getByRole('tab', { name: '练习二' }).click()
  await see('给书店写一句广告语。')
  // The new exercise takes the place of the deleted second one, with empty strings for the fields
  // left blank; the first is unchanged.
  expect(result.practice).toEqual([
    first,
    { question: '给书店写一句广告语。', tip: '', answer: '' },
  ])
})

it('polishes a version again, adopts it, and undoes that', async () => {
  const { page, server, essay, result, tap, see, allowErrors } = await openEssay('oldBookshop')
  // Kept for two comparisons: the adopted version must be shorter, and undoing must bring back
  // this very text.
  const before = result.polish
  await page.getByRole('button', { name: '按要求重新润色' }).click()
  for (const version of ['基础矫正', '习作升格']) {
    await page.getByRole('checkbox', { name: version }).click()
  }
  await tap('篇幅短一点')
  // The reply gets lost: the second try finds the task that was started.
  allowErrors(/Failed to load resource/)
  server.faults.add({ path: '/custom/create/', kind: 'cut', times: 1 })
  await tap('生成修改稿')
  await see('没有收到回复，可能已成功')
  await tap('生成修改稿')

  await tap('采纳这一篇')
  await tap('确定')
  await see('已采纳')
  const adopted = result.polish!
  expect(adopted.length).toBeLessThan(before!.length)
  await tap('撤销采纳')
  await tap('确定')
  await see('已恢复上一版')
  expect(result.polish).toBe(before)

  expect(essay.polishing!.tasks).toHaveLength(1)
})
