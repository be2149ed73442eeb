/**
 * Sign-in through another app's account. A browser has no such app; in development it is simulated
 * (see simulation/).
 */
import { deviceInfo } from './runtime'

const simulatedApps = () => import('./simulation/apps')

/** Rejects when WeChat is missing or the teacher does not allow it. */
export async function authorizeWeChat(): Promise<{ code: string }> {
  if (!deviceInfo().wechatInstalled) throw new Error('authorize:fail no WeChat')
  return (await simulatedApps()).authorizeWeChat()
}

/** A code for the phone number that WeChat knows; rejects as `authorizeWeChat` does. */
export async function authorizePhoneNumber(): Promise<{ code: string }> {
  if (!deviceInfo().wechatInstalled) throw new Error('authorize:fail no WeChat')
  return (await simulatedApps()).authorizePhoneNumber()
}

/** Rejects when the device cannot do it and when the teacher does not allow it. */
export async function authorizeApple(): Promise<{ user: string }> {
  if (!deviceInfo().hasAppleSignIn) throw new Error('authorize:fail no Apple sign-in')
  return (await simulatedApps()).authorizeApple()
}
