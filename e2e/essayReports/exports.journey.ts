/*
 * Exports one homework in two ways: as a table whose columns the teacher has switched and
 * reordered, and as Word reports made by a background job. The table is read back and compared
 * with the first essay's record, while the job is followed on the export page.
 */
import { expect, it } from 'vitest'
import { sampleCopiedHomework } from '@service/areas/essayReports/samples'
import { essays } from '@service/areas/essays/records'
import { sampleTeacher } from '@service/school/samples'
import { worksIn } from '@service/school/works/works'
import { timeToDraw } from '@service/testing'
import { fingerOn } from '@e2e/support/finger'
import { openApp } from '@e2e/support/harness'
import { readOpenedTable } from '@e2e/support/openedTable'

it(
  "exports a class's results as the teacher arranges them, and its reports",
  timeToDraw,
  async () => {
    const app = await openApp({ teacher: sampleTeacher, clockSpeed: 20 })
    const { page, server, tap, see, currentPath } = app
    const { id } = sampleCopiedHomework(server)
    const [essay] = worksIn(server.state, essays, { homeworkId: id })
    await page.goto(`${server.url}/pages/homework/detail/index?homeworkId=${id}`)

    await tap('导出')
    await page.getByRole('button', { name: /^导出成绩 Excel/ }).click()
    await page.getByRole('switch', { name: '学号' }).click()
    const finger = await fingerOn(page)
    const row = (name: string) => page.locator('.sortable', { hasText: name })
    // The order matters: the row must show as lifted before it is measured and the finger moves,
    // and releasing the finger ends the drag.
    await finger.press(row('分数').getByText('分数'))
    await page.locator('.sortable.lifted').waitFor()
    const [from, to] = [await row('分数').boundingBox(), await row('学号').boundingBox()]
    // The distance is the gap between the tops of both rows: from 300 to 100, say, it is -200,
    // which is upwards.
    await finger.moveBy(0, to!.y - from!.y)
    await finger.lift()
    await expect.poll(() => row('').first().textContent()).toContain('分数')

    await tap('保存配置并导出')
    const [head, first] = await readOpenedTable(page, '五年级_作文批改结果.xlsx')
    // 学号 was switched off, so it has no column, and the dragged 分数 now stands before 姓名.
    expect(head).toEqual(['分数', '姓名', '总评', '详细点评', '作文润色'])
    expect(first.slice(0, 2)).toEqual([essay.correctResult!.userScore, essay.name])
    await page.goBack()

    await tap('导出')
    await page.getByRole('button', { name: /^批量导出Word/ }).click()
    await page.getByRole('checkbox', { name: essay.name }).click()
    await tap('确定导出')
    await see('后台批量导出中')
    await tap('确定')
    await expect.poll(currentPath).toBe('/pages/my/export/index')
    const job = page.getByRole('article').filter({ hasText: '作文批改报告' }).first()
    await job.getByRole('button', { name: '下载Word' }).waitFor()
    expect(await job.textContent()).toContain('6')
  },
)
