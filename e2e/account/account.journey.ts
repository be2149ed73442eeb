/*
 * Drives the profile page in a browser against a local service, once to change the name and phone,
 * once to delete the account. SMS codes come straight from the server's state, so a code can be
 * read after the page has asked for it and not before.
 */
import { expect, it } from 'vitest'
import { smsCodes } from '@service/areas/account/smsCodes'
import { sampleTeacher } from '@service/school/samples'
import { sessions } from '@service/school/sessions'
import { openApp } from '@e2e/support/harness'

const accountPage = { teacher: sampleTeacher, path: '/pages/my/info/index' }
const newPhone = '13700000009'

it('changes the name, and the phone once both numbers are verified', async () => {
  const { page, server, tap, type, see, currentPath } = await openApp(accountPage)
  const sentCode = (phone: string) => smsCodes(server.state).get(phone)!.code
  // Eleven characters, one over the limit of 10, so this save has to fail before the valid name is
  // tried.
  await type('昵称：', '一二三四五六七八九十一')
  await tap('保存信息')
  await see('昵称长度不能超过10个字符')
  await type('昵称：', '陈老师')
  await tap('保存信息')
  await see('保存成功')

  await tap('更换')
  await tap('其他手机号验证')
  await see('138****0001，完成手机验证')
  await tap('获取验证码')
  await see('重新获取(')
  await type('请输入验证码', sentCode(sampleTeacher.phone))
  await tap('下一步')
  await type('请输入手机号', newPhone)
  await tap('获取验证码')
  await see('重新获取(')
  await type('请输入验证码', sentCode(newPhone))
  await tap('确定')
  await see('绑定成功')
  await see(newPhone)
  expect(currentPath()).toBe('/pages/my/info/index')

  // The reload drops what the page held in memory, so both values must come from what was saved.
  await page.reload()
  await see(newPhone)
  expect(await page.getByLabel('昵称：').inputValue()).toBe('陈老师')
})

it('deletes the account with a code, and ends at the sign-in page', async () => {
  const { page, server, tap, type, see } = await openApp(accountPage)
  await tap('注销账号')
  await tap('取消')
  await tap('注销账号')
  await tap('确认')
  await tap('获取验证码')
  await see('重新获取(')
  const { code } = smsCodes(server.state).get(sampleTeacher.phone)!
  // The wrong code has to differ from the real one: it is '0000' unless that is the code sent, and
  // then '0001'.
  await type('请输入验证码', code === '0000' ? '0001' : '0000')
  await tap('确认注销')
  await see('验证码错误')
  await type('请输入验证码', code)
  await tap('确认注销')
  await see('账号已注销')
  await page.waitForURL('**/pages/login/index?redirect=/pages/my/info/index')
  expect(sessions(server.state).size).toBe(0)
})
