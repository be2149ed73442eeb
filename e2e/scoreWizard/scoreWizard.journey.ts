/*
 * Drives the score wizard in a browser from an uploaded spreadsheet to the parents' read receipts.
 * The workbook is built in memory, so the values that go in stand close to the ones expected at
 * the end. The steps form one chain: each screen is reached from the one before, and a saved draft
 * carries the scores over to a fresh visit of the wizard. The records on the server, and not only
 * the texts on the page, decide whether publishing worked.
 */
import { utils, write } from '@e965/xlsx'
import { expect, it } from 'vitest'
import { recordsOf, type ScoreRecord } from '@service/areas/scoreSheets/sheets'
import { pupilsOf } from '@service/school/classes'
import { allHomework } from '@service/school/homework/homework'
import { sampleClasses, sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

/**
 * The header is fixed, so each row must hold the name, the Chinese score and the maths score in
 * that order.
 */
function spreadsheet(rows: unknown[][]) {
  const book = utils.book_new()
  utils.book_append_sheet(book, utils.aoa_to_sheet([['学生姓名', '语文', '数学'], ...rows]))
  const buffer: Buffer = write(book, { type: 'buffer', bookType: 'xlsx' })
  return { name: '期末成绩.xlsx', mimeType: '', buffer }
}

it('turns a spreadsheet into scores that parents read, with the app closed in between', async () => {
  const { page, server, tap, type, see, currentPath, allowErrors } = await openApp({
    teacher: sampleTeacher,
    device: 'android,wechat',
    path: '/pages/private-score/index',
  })
  const { sunflowers } = sampleClasses(server)
  const [first, second, third] = pupilsOf(server.state, sunflowers.id)

  await tap('创建并发布成绩')
  await page.getByRole('radio', { name: sunflowers.name }).click()
  // It is looked up whether the class has a draft.
  await page.locator('.van-button--loading').waitFor({ state: 'detached' })
  // A double click must count as one step: the upload button of the next screen has to be there
  // afterwards.
  await page.getByRole('button', { name: '下一步' }).dblclick()
  await page.getByRole('button', { name: '上传成绩 Excel' }).click()
  await page.getByRole('button', { name: '前往微信聊天中选择文件' }).click()
  // The wait starts before the tap, as an event that fires before anyone listens is missed.
  const chooser = page.waitForEvent('filechooser')
  await tap('选择文件')
  // The third name has one character too many and its maths cell is empty. This single row
  // therefore causes both the one pupil outside the class list and the one missing score.
  const rows = [
    [first.name, 95.5, 8],
    [second.name, 88, 91],
    [`${third.name}二`, 79, ''],
  ]
  await (await chooser).setFiles(spreadsheet(rows))
  await see('导入成功，共3条，1条不在班级名单')

  await tap('下一步')
  await tap('去核对')
  await see('不在班级名单，家长看不到')
  await tap('取消')

  // Even the last pupil of the sheet can be tapped.
  await tap('未录入：1')
  await tap('补录')
  await page.getByLabel('数学', { exact: true }).and(page.locator(':focus')).waitFor()
  await type('姓名', third.name)
  await tap('保存')
  await page.getByText('不在班级名单，家长看不到', { exact: true }).waitFor({ state: 'detached' })
  await page.getByRole('button', { name: '编辑', exact: true }).first().click()
  // 98.04 is kept as 98, so the first pupil's total becomes 95.5 + 98 = 193.5.
  await type('数学', '98.04')
  await tap('保存')
  await see('193.5')
  // The draft hasn't been saved by hand yet, so the page itself must have kept the edit.
  await page.reload()
  await see('已恢复上次没有保存的修改')
  await see('193.5')
  await tap('存草稿')
  await see('草稿已保存')

  await page.goto(`${server.url}/pages/private-score/createWizard/index`)
  await tap('使用草稿')
  await see('193.5')
  await tap('下一步')
  await see('若继续则该学生会被标记为【缺考】')
  await tap('确定')
  await type('请输入考试名称', '期末考试')
  await page.getByRole('switch', { name: '需要家长签名' }).click()
  // Parents have the scores, but the phone doesn't hear of it.
  allowErrors(/\/publish/)
  // The fault is used up by the first request, so the second tap gets its answer. That repeated
  // request must not create a second sheet, which the empty `others` proves.
  server.faults.add({ path: /\/publish$/, kind: 'cut', times: 1 })
  await tap('完成并发布成绩')
  await see('没有收到回复，可能已成功')
  await tap('完成并发布成绩')
  await see('发布成功')
  const [sheet, ...others] = allHomework(server.state).filter(({ name }) => name === '期末考试')
  expect(others).toEqual([])
  const records = recordsOf(server.state, sheet.id)
  const scoresOf = ({ items }: ScoreRecord) =>
    items.map(({ score, isAbsent }) => !isAbsent && score)
  expect(records.map((record) => [record.pupilId, scoresOf(record)])).toEqual([
    [first.id, [95.5, 98]],
    [second.id, [88, 91]],
    [third.id, [79, false]],
  ])

  // A direct request plays one parent, who reads and signs the second record. That leaves 2 of the
  // 3 unread.
  const body = JSON.stringify({ signs: true })
  const address = server.urlOf(`/xcx/api/family/score-record/${records[1].id}/read`)
  await fetch(address, { method: 'POST', headers: { 'content-type': 'application/json' }, body })
  await tap('查看成绩单')
  await expect.poll(currentPath).toBe('/pages/private-score/gradeDetails/index')
  await see('未读家长 (2)')
  await tap('一键提醒')
  await see('已提醒2人，跳过0人')
  await page.getByRole('tab', { name: '已读家长 (1)' }).click()
  await see('已签阅')
})
