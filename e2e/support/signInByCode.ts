import { smsCodes } from '@service/areas/account/smsCodes'
import type { openApp } from './harness'

/** From the sign-in prompt of a tab. A phone that the service doesn't know gets a new account. */
export async function signInByCode(app: Awaited<ReturnType<typeof openApp>>, phone: string) {
  const { server, tap, type, see } = app
  await tap('去登录')
  await tap('手机验证码登录')
  await tap('同意并继续')
  await type('请输入手机号', phone)
  await tap('获取验证码')
  await see('请输入验证码')
  await type('短信验证码', smsCodes(server.state).get(phone)!.code)
}
