/*
 * Works on the copied sample homework from three sides: likeness between essays, good sentences,
 * and the class's report. Each test opens its own app through `openPage`. Some expected values are
 * read from the page or the server's records, such as the sentence that must be missing from the
 * exported document.
 */
import { expect, it } from 'vitest'
import { sampleCopiedHomework } from '@service/areas/essayReports/samples'
import { goodSentences } from '@service/areas/essayReports/sentences'
import { sampleTeacher } from '@service/school/samples'
import { timeToDraw } from '@service/testing'
import { openApp } from '@e2e/support/harness'

/**
 * The homework id can be read once the server runs, so the app opens first and goes to the page
 * afterwards. The id is returned with the app's tools for later checks.
 */
const openPage = async (path: string, clockSpeed = 1) => {
  const app = await openApp({ teacher: sampleTeacher, device: 'android,wechat', clockSpeed })
  const { id } = sampleCopiedHomework(app.server)
  await app.page.goto(`${app.server.url}${path}?homeworkId=${id}`)
  return { ...app, id }
}

it('shows what two pupils have in common, word for word', async () => {
  const { page, see, tap, currentPath } = await openPage('/pages/homework/dupCheck/index')
  await page.getByRole('button', { name: /^疑似 \d/ }).click()
  const pair = page.getByRole('button', { name: /疑似雷同/ }).first()
  const [name] = (await pair.locator('strong').allTextContents())!
  await pair.click()
  await see('与对方重复')
  const essays = page.locator('.card').filter({ has: page.locator('mark') })
  expect(await essays.count()).toBe(2)
  // Sorts by falling length and takes the first: of passages with 4, 9 and 6 characters, the one
  // with 9. With no passage it gives undefined.
  const longest = (texts: string[]) => texts.sort((a, b) => b.length - a.length)[0]
  const passage = longest(await essays.first().locator('mark').allTextContents())
  // The longest marked passage of one essay must occur word for word in the other, however the
  // marks are split up there.
  expect(await essays.last().locator('p').textContent()).toContain(passage)

  await essays.filter({ hasText: name }).getByRole('button', { name: '查看批改' }).click()
  await expect.poll(currentPath).toBe('/pages/zw/index')
  await see(name)
  await page.goBack()
  await tap('返回')
  await see('雷同小组')
})

it(
  'keeps an edited sentence until it is saved, and hands out the chosen ones',
  timeToDraw,
  async () => {
    const { page, server, id, tap, type, see } = await openPage(
      '/pages/homework/goodSentence/index',
    )
    await page.getByRole('button', { name: '编辑' }).first().click()
    await type('修改好句', '风铃一响，书香就扑过来。')
    // Refused once: the first 确认 must leave the typed text in its field, so that the second can
    // send it unchanged.
    server.faults.add({ path: 'sentence/update', kind: 'refuse', times: 1, msg: '内容含有敏感词' })
    await tap('确认')
    await see('内容含有敏感词')
    expect(await page.getByLabel('修改好句', { exact: true }).inputValue()).toBe(
      '风铃一响，书香就扑过来。',
    )
    await tap('确认')
    await see('编辑成功')
    // Limited to this homework, so that index 0 is the sentence whose 编辑 button came first on the
    // page.
    const stored = goodSentences(server.state).filter(({ homeworkId }) => homeworkId === id)
    expect(stored[0].sentence).toBe('风铃一响，书香就扑过来。')

    await tap('批量导出word')
    await see(`已选 ${stored.length} 条`)
    // The sentences start out chosen, so this clears the choice, and the next tap leaves exactly
    // one.
    await page.getByRole('checkbox', { name: '全选' }).click()
    await page.getByRole('checkbox', { name: '风铃一响' }).click()
    await see('已选 1 条')
    await tap('确认')
    await tap('导出学生好句')
    await page.getByRole('radio', { name: '背景2' }).click()
    await tap('确认导出')
    const document = page.getByRole('dialog', { name: '好句导出.docx' }).frameLocator('iframe')
    await document.getByText('风铃一响，书香就扑过来。').waitFor()
    // `count` doesn't wait, so it comes after the chosen sentence is visible; before that, 0 would
    // prove nothing.
    expect(await document.getByText(stored[1].sentence).count()).toBe(0)
  },
)

it(
  "generates the class's report, which others can read without an account",
  timeToDraw,
  async () => {
    const { page, server, id, tap, see } = await openPage('/pages/homework/statistic/index', 2)
    await see('57%')
    await tap('生成班级分析报告')
    await tap('取消')
    await tap('生成班级分析报告')
    await tap('确认生成')
    await see('报告生成中...')
    await tap('查看作文分析报告')
    await page.frameLocator('iframe').getByText('常见问题').waitFor()
    const address = await page.locator('iframe').getAttribute('src')
    expect(address).toBe(server.urlOf(`/website/homework/report/${id}`))

    await page.goBack()
    // Reading the clipboard needs this permission, so it is granted before the copied link is
    // checked.
    await page.context().grantPermissions(['clipboard-read'])
    await tap('复制')
    await see('链接已复制到粘贴板')
    await tap('知道啦')
    expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(address)

    await tap('分享报告')
    await see('班级作文分析报告-推荐一个好地方')
    await see(`/pages/homework/statistic/report?homeworkId=${id}`)
    await tap('发送')
    await see('已分享至小程序')

    await tap('下载报告')
    await page
      .getByRole('dialog', { name: /作文分析报告\.pdf$/ })
      .locator('canvas')
      .first()
      .waitFor()
  },
)
