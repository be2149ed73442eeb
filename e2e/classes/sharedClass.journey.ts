import { expect, it } from 'vitest'
import { essayHomework } from '@service/areas/essays/homework'
import { newTeacher, sampleAccounts, sampleClasses, sampleTeacher } from '@service/school/samples'
import { callAsTeacher } from '@service/testing'
import { openApp, openPhone } from '@e2e/support/harness'

it('shares a class with a colleague, hands it over to her, and leaves it', async () => {
  const creator = await openApp({ teacher: sampleTeacher })
  const { server, page } = creator
  const { sunflowers } = sampleClasses(server)
  const path = `/pages/class/classAdmin/index?classId=${sunflowers.id}`
  await page.goto(server.url + path)

  await creator.tap('添加协作教师')
  const invitation = page.getByRole('dialog', { name: '添加协作教师' })
  const password = (await invitation.getByText(/^\d{6}$/).textContent())!
  const call = await callAsTeacher(server, newTeacher)
  const body = { password, subject: 'Math' }
  expect((await call('POST', '/user/class/teacher/joinByPassword', body)).code).toBe(200)

  const colleague = await openPhone(server.url, { teacher: newTeacher, path })
  await colleague.tap('林静：更多操作')
  await colleague.tap('修改任教学科')
  await colleague.tap('英语')
  await colleague.tap('保存')
  await colleague.see('修改成功')

  await page.reload()
  await creator.type('班级名称：', '星星中队')
  await page.keyboard.press('Enter')
  await expect.poll(() => sunflowers.name).toBe('星星中队')

  await creator.tap('林静：更多操作')
  await creator.tap('转让班级')
  await page.getByRole('checkbox', { name: '转让作业' }).click()
  await creator.tap('确认')
  await creator.tap('确定')
  await creator.see('转让成功')
  await creator.tap('退出班级')
  await creator.tap('确定')
  await creator.see('已退出班级')

  await colleague.page.reload()
  expect(await colleague.page.getByLabel('班级名称：').inputValue()).toBe('星星中队')
  await colleague.see('解散班级')
  await colleague.see('教师名单(3人)')
  const { teacher, newTeacher: heir } = sampleAccounts(server)
  const owners = essayHomework
    .visibleTo({ state: server.state, teacher: heir })
    .map(({ creatorId }) => creatorId)
  expect(owners).toContain(heir.id)
  expect(owners).not.toContain(teacher.id)
})
