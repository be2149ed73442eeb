/*
 * Creates a rule from within the form for scan homework, publishes homework with it and then edits
 * that homework. The stored record must have the edited item name, while the rule in the settings
 * keeps the name it was saved with.
 */
import { expect, it } from 'vitest'
import type { ScanDetails } from '@service/areas/scanHomework/homework'
import { allHomework, type Homework } from '@service/school/homework/homework'
import { sampleClasses, sampleTeacher } from '@service/school/samples'

import { openApp } from '@e2e/support/harness'

it('keeps a rule for hand-ins, gives a class homework with it, and changes that homework alone', async () => {
  const app = await openApp({ teacher: sampleTeacher, path: '/pages/homework/scan/new' })
  const { page, server, see, tap } = app
  // By role, because the form beneath the rules has fields of the same names.
  const type = (name: string, text: string) =>
    page.getByRole('textbox', { name, exact: true }).fill(text)
  await page.getByRole('checkbox', { name: sampleClasses(server).sunflowers.name }).click()
  await page.getByRole('switch', { name: '评价模式' }).click()
  await tap('切换规则')
  await tap('新增规则')
  await type('规则名称', '朗读评价')
  await type('01 名称', '流利')
  await type('01 分值', '2.5')
  await tap('新增规则项')
  await type('02 名称', '卡顿')
  // One tap takes a new item from 0 to -1, the points expected in the record below.
  await tap('02 分值减1')
  await tap('确认添加')
  await see('规则已新增')
  await tap('朗读评价')

  await see('当前评价规则')
  await type('请输入作业名称', '朗读第五课')
  await tap('发布作业')
  await see('发布成功')
  await page.getByRole('article').filter({ hasText: '朗读第五课' }).click()
  await tap('去编辑')
  await type('请输入作业名称', '朗读第六课')
  // Renames the item in the homework's own copy of the rule; the old name is looked for again in
  // the settings at the end.
  await type('02 名称', '需再读')
  await tap('保存修改')
  await see('保存成功')
  await see('朗读第六课')

  const [homework] = allHomework(server.state).filter(({ name }) => name === '朗读第六课')
  // The item codes follow the order of the items, lv1 before lv2. Fields not named here are
  // ignored by toMatchObject.
  expect((homework as Homework<ScanDetails>).details.rule).toMatchObject({
    ruleName: '朗读评价',
    ruleItems: [
      { itemCode: 'lv1', itemName: '流利', points: 2.5 },
      { itemCode: 'lv2', itemName: '需再读', points: -1 },
    ],
  })
  await tap('班宠配置')
  await see('卡顿')
})
