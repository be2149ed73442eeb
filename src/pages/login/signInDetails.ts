import type { DeviceType } from '@/api/account/auth'
import { deviceInfo } from '@/platform/runtime'

/**
 * The state that the sign-in pages pass to each other until there is a session. Never stored: its ids
 * are enough to sign in.
 */
export interface SignInDetails {
  wxInfo: { openId: string | null; unionId: string | null }
  appleId: string | null
  /** WeChat or Apple authorised an account that must now be linked to a phone number. */
  wxAuthStatus: boolean
  deviceType: DeviceType
  cid?: string
  /** The page to open after signing in. */
  redirect: string
  isIos: boolean
  /** Signing in with WeChat is not offered. */
  hideBuy: boolean
}

/** Sent to the phone page. */
export interface PhonePageData extends SignInDetails {
  loginType: 'phoneCode' | 'password'
  userCheck: boolean
}

/** Sent to the code page. */
export type CodePageData = Pick<
  SignInDetails,
  'wxInfo' | 'deviceType' | 'cid' | 'appleId' | 'redirect'
>

export const emptyDetails = (deviceType: DeviceType = 'APP'): SignInDetails => ({
  wxInfo: { openId: null, unionId: null },
  appleId: null,
  wxAuthStatus: false,
  deviceType,
  redirect: '',
  isIos: false,
  hideBuy: false,
})

export function currentDeviceType(): DeviceType {
  const { platform, model } = deviceInfo()
  if (platform === 'windows' || platform === 'mac') return 'XCX_PC'
  return model.includes('iPad') ? 'APP_Pad' : 'APP'
}
