import { apiClient } from '@/api/apiClient'

/** The teacher's account. */
export interface UserInfo {
  id?: string | number
  phone?: string | null
  nickName?: string | null
}

export interface Session {
  isNeedPhone?: false | null
  token: string
  /** Milliseconds since the epoch. */
  expireTime: number
  userInfo: UserInfo
}

/** The authorisation is good, but the account must first be tied to a phone number. */
export interface PhoneNeeded {
  isNeedPhone: true
  openid?: string
  unionid?: string
  appleId?: string
}

export type LoginResult = Session | PhoneNeeded

export type DeviceType = 'XCX_PC' | 'APP_Pad' | 'APP' | 'XCX'

interface Device {
  deviceType: DeviceType
  /** The push service's id of this installation, when it is known. */
  cid?: string
}

/** The installed app's version codes are compared with these. */
export interface VersionInfo {
  iosVersion?: number
  iosForceUpdate?: boolean
  version?: number
  forceUpdate?: boolean
  apkInfo?: { versionName?: string; fileUrl?: string }
  wgtVersion?: number
  wgtFileUrl?: string
}

const withoutSession = { withoutSession: true }

export const signInWithWeChat = (body: Device & { wxCode: string }) =>
  apiClient.post<LoginResult>('/user/auth/login/app/wx', body, withoutSession)

export const signInWithApple = (body: Device & { appleId: string }) =>
  apiClient.post<LoginResult>(
    '/user/auth/login/apple/app/wx',
    { wxCode: '', ...body },
    withoutSession,
  )

/** Signs in with an SMS code, and ties the phone to the authorisation that came before, if any. */
export const signInWithPhone = (
  body: Device & {
    phone: string
    smsCode: string
    openId: string | null
    unionId: string | null
    appleId: string | null
  },
) => apiClient.post<Session>('/user/auth/login/phone', body, withoutSession)

export const signInWithPassword = (body: {
  phone: string
  password: string
  deviceType: DeviceType
}) => apiClient.post<Session>('/user/auth/login/password', body, withoutSession)

/** Sends a code to the phone, for signing in as well as for changes of the account. */
export const sendSms = (body: { phone: string }) =>
  apiClient.post('/user/auth/login/sms', body, withoutSession)

/** Sets a new password for a phone number that an SMS code proves. */
export const setPassword = (body: { phone: string; newPassword: string; smsCode: string }) =>
  apiClient.post('/user/auth/login/setPasswordAnon', body, withoutSession)

export const getVersion = () =>
  apiClient.get<VersionInfo>('/user/auth/info/version', withoutSession)

export const getUserInfo = () => apiClient.get<UserInfo>('/user/auth/info/userInfo')

export const updateNickname = (nickName: string) =>
  apiClient.post('/user/auth/info/updateNickname', { nickName })

/** A phone number, and the SMS code that proves it. */
export interface PhoneProof {
  phone: string
  smsCode: string
}

export const deleteUser = ({ phone, smsCode }: PhoneProof) =>
  apiClient.post('/user/auth/info/deleteUser', { phone, smsCode })

const phoneForm = (proof: PhoneProof) => ({ ...proof, openId: '', unionId: '', deviceType: 'XCX' })

/** Proves the account's present number; another one can then take its place. */
export const verifyPhone = (proof: PhoneProof) =>
  apiClient.post<unknown>('/user/auth/login/verifyPhone', phoneForm(proof))

export const changePhone = (proof: PhoneProof) =>
  apiClient.post<Session>('/user/auth/login/changePhone', phoneForm(proof))

/** Ties a number to an account that has none. */
export const bindPhone = (proof: PhoneProof) =>
  apiClient.post<Session>('/user/auth/login/bindPhone', phoneForm(proof))
