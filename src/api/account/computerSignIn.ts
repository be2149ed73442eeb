import { apiClient } from '@/api/apiClient'
import type { Session } from './auth'

/** The computer shows a QR code; whoever scans it with the phone signs the computer in. */

/** True once the computer is signed in; anything else asks the teacher to sign in here first. */
export const reportScan = (ticket: string) =>
  apiClient.get<unknown>(`/user/auth/login/wx/scanned/${encodeURIComponent(ticket)}`)

export const getWeChatIds = (code: string) =>
  apiClient.get<{ openid?: string; unionid?: string }>('/user/auth/login/wx/info', {
    params: { code },
  })

/** `code` proves the phone number of whoever tapped the platform's phone-number button. */
export const signInWithPhoneCode = (body: {
  code: string
  openId: string | null
  unionId: string | null
}) => apiClient.post<Session>('/user/auth/login/wx/loginByCode', body, { withoutSession: true })
