import { apiClient, sessionEnded } from '@/api/apiClient'
import { failureCode, isReplyLost, LostReply } from '@/api/failure'

/** The teacher's account. */
export interface UserInfo {
  id?: string | number
  phone?: string | null
  nickName?: string | null
  avatarImgUrl?: string | null
}

export interface Session {
  isNeedPhone?: false | null
  token: string
  /** Milliseconds since the epoch. */
  expireTime: number
  userInfo: UserInfo
}

/** The authorisation succeeded, but the account must first be bound to a phone number. */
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

/** A phone number, and the SMS code that proves it. */
export interface PhoneProof {
  phone: string
  smsCode: string
}

/** The ids are those of the WeChat or Apple authorisation that came before, if any. */
interface PhoneSignIn extends Device, PhoneProof {
  openId: string | null
  unionId: string | null
  appleId: string | null
}

interface PasswordSignIn {
  phone: string
  password: string
  deviceType: DeviceType
}

type WeChatSignIn = Device & { wxCode: string }
type AppleSignIn = Device & { appleId: string }
type NewPassword = PhoneProof & { newPassword: string }
type PhoneForm = PhoneProof & { openId: ''; unionId: ''; deviceType: 'XCX' }

declare module '@/api/calls' {
  interface Calls {
    'POST /user/auth/login/app/wx': { again: 'refused'; body: WeChatSignIn; reply: LoginResult }
    'POST /user/auth/login/apple/app/wx': {
      again: 'refused'
      body: AppleSignIn & { wxCode: '' }
      reply: LoginResult
    }
    'POST /user/auth/login/phone': { again: 'refused'; body: PhoneSignIn; reply: Session }
    'POST /user/auth/login/password': { again: 'refused'; body: PasswordSignIn; reply: Session }
    'POST /user/auth/login/sms': { again: 'adds'; body: { phone: string } }
    'POST /user/auth/login/setPasswordAnon': { again: 'refused'; body: NewPassword }
    'POST /user/auth/login/verifyPhone': { again: 'refused'; body: PhoneForm; reply: unknown }
    'POST /user/auth/login/changePhone': { again: 'refused'; body: PhoneForm; reply: Session }
    'POST /user/auth/login/bindPhone': { again: 'refused'; body: PhoneForm; reply: Session }
    'GET /user/auth/info/version': { reply: VersionInfo }
    'GET /user/auth/info/userInfo': { reply: UserInfo }
    'POST /user/auth/info/updateNickname': { again: 'same'; body: { nickName: string } }
    'POST /user/auth/info/deleteUser': { again: 'refused'; body: PhoneProof }
  }
}

const keepsSession = { keepsSession: true }

export const signInWithWeChat = (body: WeChatSignIn) =>
  apiClient.post('/user/auth/login/app/wx', body, keepsSession)

export const signInWithApple = (body: AppleSignIn) =>
  apiClient.post('/user/auth/login/apple/app/wx', { wxCode: '', ...body }, keepsSession)

/** Signs in with an SMS code, and binds the phone to the authorisation that came before, if any. */
export const signInWithPhone = (body: PhoneSignIn) =>
  apiClient.post('/user/auth/login/phone', body, keepsSession)

export const signInWithPassword = (body: PasswordSignIn) =>
  apiClient.post('/user/auth/login/password', body, keepsSession)

/** Sends a code to the phone, for signing in as well as for changes of the account. */
export const sendSms = (body: { phone: string }) =>
  apiClient.post('/user/auth/login/sms', body, { ...keepsSession, ifLost: 'sms' })

export const setPassword = (body: NewPassword) =>
  apiClient.post('/user/auth/login/setPasswordAnon', body, keepsSession)

const phoneForm = (proof: PhoneProof): PhoneForm => ({
  ...proof,
  openId: '',
  unionId: '',
  deviceType: 'XCX',
})

/** Verifies the account's current number, which `changePhone` requires first. */
export const verifyPhone = (proof: PhoneProof) =>
  apiClient.post('/user/auth/login/verifyPhone', phoneForm(proof))

export const changePhone = (proof: PhoneProof) =>
  apiClient.post('/user/auth/login/changePhone', phoneForm(proof), { ifLost: 'reload' })

/** Binds a number to an account that has none. */
export const bindPhone = (proof: PhoneProof) =>
  apiClient.post('/user/auth/login/bindPhone', phoneForm(proof), { ifLost: 'reload' })

export const getVersion = () => apiClient.get('/user/auth/info/version', keepsSession)

export const getUserInfo = () => apiClient.get('/user/auth/info/userInfo')

export const updateNickname = (nickName: string) =>
  apiClient.post('/user/auth/info/updateNickname', { nickName }, { ifLost: 'reload' })

export const deleteUser = ({ phone, smsCode }: PhoneProof) =>
  apiClient.post('/user/auth/info/deleteUser', { phone, smsCode }).catch(async (error) => {
    if (!isReplyLost(error)) throw error
    // A deleted account has no session any more.
    const code = await apiClient
      .get('/user/auth/info/userInfo', keepsSession)
      .then(() => 200, failureCode)
    if (code === undefined) throw new LostReply('没有收到回复，账号可能已经注销')
    if (code !== sessionEnded) throw error
  })
