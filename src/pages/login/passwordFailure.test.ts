/*
 * Checks that a lost connection and an HTML error page give the network text, while a coded
 * refusal shows its own message or the fallback.
 */
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { RequestError } from '@/platform/http'
import { reportPasswordFailure } from './passwordFailure'

it.each([
  [new RequestError('request:fail offline'), '网络不通，请稍后重试'],
  ['<h1>502 Bad Gateway</h1>', '网络不通，请稍后重试'],
  [{ code: 1001 }, '手机号或密码错误,请重新输入'],
  [{ code: 1003, msg: '您的操作太过频繁' }, '您的操作太过频繁'],
])('the error %o shows %s', (failure, text) => {
  reportPasswordFailure(failure, 'sign-in')
  expect(dialogs.toast?.text).toBe(text)
})
