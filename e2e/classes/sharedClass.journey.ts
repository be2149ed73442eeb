/*
 * Uses two phones on one server to follow a class from its creator to a colleague. The colleague
 * joins with the code read from the creator's screen, the creator renames the class and hands it
 * over with its homework, and then leaves. Leaving comes after the handover, and the service's
 * records at the end show who owns the homework.
 */
import { expect, it } from 'vitest'
import { essayHomework } from '@service/areas/essays/homework'
import { newTeacher, sampleAccounts, sampleTeacher } from '@service/school/samples'
import { openApp, openPhone } from '@e2e/support/harness'

it('shares a class with a colleague, hands it over to her, and leaves it', async () => {
  const path = '/pages/class/index'
  const creator = await openApp({ teacher: sampleTeacher, path })
  const { server, page } = creator
  await page.getByRole('heading', { name: '向日葵中队' }).click()
  await creator.tap('添加协作教师')
  const invitation = page.getByRole('dialog', { name: '添加协作教师' })
  // The pattern accepts exactly six digits, which picks the code out of the other text in the
  // dialog.
  const code = (await invitation.getByText(/^\d{6}$/).textContent())!
  await creator.tap('关闭')

  const colleague = await openPhone(server.url, { teacher: newTeacher, path })
  await colleague.tap('老师协同加入')
  await colleague.type('请输入班级口令', code)
  await colleague.tap('数学')
  await colleague.tap('确定加入')
  await colleague.page.getByRole('heading', { name: '向日葵中队' }).click()
  await colleague.tap('林静：更多操作')
  await colleague.tap('修改任教学科')
  await colleague.tap('英语')
  await colleague.tap('保存')
  await colleague.see('修改成功')

  // Leaving the page while typing saves the name, and the list shows it.
  await creator.type('班级名称：', '星星中队')
  await page.goBack()
  await page.getByRole('heading', { name: '星星中队' }).click()

  await creator.tap('林静：更多操作')
  await creator.tap('转让班级')
  // Homework is handed over along with the class because this box is ticked; the checks on
  // creatorId below depend on it.
  await page.getByRole('checkbox', { name: '转让作业' }).click()
  await creator.tap('确认')
  await creator.tap('确定')
  await creator.see('转让成功')
  await creator.tap('退出班级')
  await creator.tap('确定')
  await creator.see('已退出班级')
  await creator.seeTab('班级')

  // The colleague's page was loaded before the handover, so it is reloaded to show her new rights
  // and the new name.
  await colleague.page.reload()
  await colleague.see('解散班级')
  await colleague.see('教师名单(3人)')
  expect(await colleague.page.getByLabel('班级名称：').inputValue()).toBe('星星中队')
  // The rename matters: a local newTeacher would hide the import throughout this test, and its use
  // above would fail as coming before the declaration.
  const { teacher, newTeacher: heir } = sampleAccounts(server)
  const given = essayHomework.visibleTo({ state: server.state, teacher: heir })
  expect(given.map(({ creatorId }) => creatorId)).toContain(heir.id)
  expect(given.map(({ creatorId }) => creatorId)).not.toContain(teacher.id)
})
