import { beforeEach, expect, it } from 'vitest'
import { dialogs } from './dialogs'
import { authorizeApple, authorizeWeChat } from './signInProviders'

beforeEach(() => sessionStorage.setItem('device', 'ios,wechat'))

it('gives a fresh code of the same WeChat account each time', async () => {
  const authorize = async () => {
    const authorization = authorizeWeChat()
    dialogs.modals[0].answer('confirmed')
    return (await authorization).code
  }
  const codes = [await authorize(), await authorize()]
  expect(codes[0]).toMatch(/^wx\.\w+\.\d{13}\.\w+$/)
  expect(codes[0]).not.toBe(codes[1])
  expect(codes[0].split('.')[1]).toBe(codes[1].split('.')[1])
})

it.each(['refused', 'dismissed'] as const)('rejects when %s', async (answer) => {
  const authorization = authorizeApple()
  dialogs.modals[0].answer(answer)
  await expect(authorization).rejects.toThrow()
})

it('rejects without asking where the provider is missing', async () => {
  sessionStorage.setItem('device', 'android')
  await expect(authorizeWeChat()).rejects.toThrow()
  await expect(authorizeApple()).rejects.toThrow()
  expect(dialogs.modals).toEqual([])
})
