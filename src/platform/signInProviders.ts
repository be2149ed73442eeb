/**
 * Sign-in through another app's account. In a browser a labelled dialog simulates that app, on
 * devices that would have it (see runtime.ts).
 */
import { deviceAccountId, randomId } from './deviceIds'
import { askModal } from './dialogs'
import { deviceInfo } from './runtime'

/** Rejects when WeChat is missing or the teacher does not allow it. */
export async function authorizeWeChat(): Promise<{ code: string }> {
  await confirmAuthorization('微信', deviceInfo().wechatInstalled)
  return { code: `wx.${deviceAccountId()}.${Date.now()}.${randomId()}` }
}

/** A code for the phone number that WeChat knows; rejects as `authorizeWeChat` does. */
export async function authorizePhoneNumber(): Promise<{ code: string }> {
  await confirmAuthorization('微信手机号', deviceInfo().wechatInstalled)
  return { code: `phone.${deviceAccountId()}.${Date.now()}.${randomId()}` }
}

/** Rejects on other devices than Apple's and when the teacher does not allow it. */
export async function authorizeApple(): Promise<{ user: string }> {
  await confirmAuthorization('Apple', deviceInfo().platform === 'ios')
  return { user: `apple.${deviceAccountId()}` }
}

async function confirmAuthorization(provider: string, available: boolean) {
  if (!available) throw new Error(`authorize:fail no ${provider}`)
  const answer = await askModal({
    title: `${provider}授权（模拟）`,
    content: `允许使用${provider}账号登录？\n此窗口仅用于开发和测试。`,
    confirmText: '允许',
    cancelText: '拒绝',
  })
  if (answer !== 'confirmed') throw new Error('authorize:fail refused')
}
