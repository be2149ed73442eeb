/*
 * Creates a class through the form and joins another by its code, then opens a class's homework.
 * The class to be joined is added straight to the service's records under a different teacher,
 * because its join code is needed and the signed-in teacher must not be its creator.
 */
import { expect, it } from 'vitest'
import { addClass } from '@service/school/classes'
import { sampleAccounts, sampleTeacher } from '@service/school/samples'
import { openApp } from '@e2e/support/harness'

it("creates a class, and joins a colleague's with its code", async () => {
  const { page, server, tap, type, see, currentPath } = await openApp({
    teacher: sampleTeacher,
    path: '/pages/class/index',
  })
  const card = (name: string) => page.getByRole('article').filter({ hasText: name })
  await tap('创建班级')
  await tap('确定')
  await see('请输入年级')
  await tap('请选择年级')
  await tap('二年级')
  await tap('4班')
  // Limited to the sheet, since the form beneath has a 确定 button of its own.
  await page.getByRole('dialog', { name: '选择年级' }).getByRole('button', { name: '确定' }).click()
  await type('班级名称', '萤火虫中队')
  await tap('确定')
  await card('萤火虫中队').getByText('二年级4班').waitFor()

  const creatorId = sampleAccounts(server).newTeacher.id
  const fields = { creatorId, name: '海豚中队', grade: 'GRADE_1', classNum: '1班' }
  const { joinCode } = addClass(server.state, fields)
  await tap('老师协同加入')
  await type('请输入班级口令', '000000')
  await tap('确定加入')
  // The missing subject is reported before the code is looked at. With a subject chosen the wrong
  // code still fails, and the form stays open for the right one.
  await see('请选择任教学科')
  await tap('科学')
  await tap('确定加入')
  await see('班级口令')
  await type('请输入班级口令', joinCode)
  await tap('确定加入')
  await see('加入成功')
  await card('海豚中队').getByText('协作').waitFor()

  await card('向日葵中队').getByRole('button', { name: '班级作业' }).click()
  await expect.poll(currentPath).toBe('/pages/class/classAdmin/homework')
  await see('向日葵中队-四年级2班')
  // Hidden text is left out of the count, because earlier pages may remain in the document.
  expect(await page.getByText('小白杨中队-四年级5班').filter({ visible: true }).count()).toBe(0)
})
