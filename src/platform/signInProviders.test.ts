/*
 * Runs the sign-in functions against the simulated apps and answers their dialogs as a user would.
 * Before each test, session storage chooses an iOS device with WeChat; a test for another case
 * changes that choice or forbids simulation.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { dialogs } from './dialogs'
import { deviceInfo } from './runtime'
import { shareServices } from './shareServices'
import { authorizeApple, authorizePhoneNumber, authorizeWeChat } from './signInProviders'
import { setSimulation } from './simulation/device'

beforeEach(() => sessionStorage.setItem('device', 'ios,wechat'))

/**
 * The simulated apps are imported on first use, so the dialog appears some time after the call. An
 * answered one has to leave the list, or the second sign-in would find the first dialog again.
 */
const openDialog = () => vi.waitUntil(() => dialogs.modals[0])

it('gives a fresh code of the same WeChat account each time', async () => {
  const authorize = async () => {
    const authorization = authorizeWeChat()
    ;(await openDialog()).answer('confirmed')
    return (await authorization).code
  }
  const codes = [await authorize(), await authorize()]
  expect(codes[0]).toMatch(/^wx\.\w+\.\d{13}\.\w+$/)
  expect(codes[0]).not.toBe(codes[1])
  // Between the first two dots stands the account, which must not change.
  expect(codes[0].split('.')[1]).toBe(codes[1].split('.')[1])
})

it.each(['refused', 'dismissed'] as const)('rejects when %s', async (answer) => {
  const authorization = authorizeApple()
  ;(await openDialog()).answer(answer)
  await expect(authorization).rejects.toThrow()
})

it('rejects without asking where the provider is missing', async () => {
  sessionStorage.setItem('device', 'android')
  await expect(authorizeWeChat()).rejects.toThrow()
  await expect(authorizeApple()).rejects.toThrow()
  expect(dialogs.modals).toEqual([])
})

it('simulates nothing for a real service, whatever the address asks for', async () => {
  // Session storage still asks for iOS with WeChat, but is no longer read.
  setSimulation(false)
  expect(deviceInfo()).toMatchObject({ wechatInstalled: false, hasAppleSignIn: false })
  expect(deviceInfo().platform).not.toBe('ios')
  for (const authorize of [authorizeWeChat, authorizePhoneNumber, authorizeApple]) {
    await expect(authorize()).rejects.toThrow()
  }
  expect(await shareServices()).toEqual([])
})
