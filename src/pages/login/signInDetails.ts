import type { DeviceType } from '@/api/account/auth'
import { deviceInfo } from '@/platform/runtime'
import { deviceKey } from '@/platform/storage'

/** What the sign-in pages hand on to each other until there is a session. */
export interface SignInDetails {
  wxInfo: { openId: string | null; unionId: string | null }
  appleId: string | null
  /** An authorisation succeeded, and its account must now be tied to a phone number. */
  wxAuthStatus: boolean
  deviceType: DeviceType
  cid?: string
  /** The page that the teacher came from. */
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

/**
 * A phone may drop the page while the teacher reads the SMS in another app. The details are kept
 * until the sign-in ends, so that the code still ties the phone to the right WeChat account.
 */
export const signInDetailsKey = deviceKey<SignInDetails>('signInDetails')
