import { apiClient } from '@/api/apiClient'
import type { Session } from './auth'

/* The computer shows a QR code; scanning it with the phone signs the computer in. */

interface PhoneCodeSignIn {
  /** Proves the phone number of the user who tapped the platform's phone-number button. */
  code: string
  openId: string | null
  unionId: string | null
}

declare module '@/api/calls' {
  interface Calls {
    /** True once the computer is signed in; anything else: the teacher must sign in here first. */
    'GET /user/auth/login/wx/scanned/:ticket': { again: 'same'; reply: unknown }
    'GET /user/auth/login/wx/info': {
      query: { code: string }
      reply: { openid?: string; unionid?: string }
    }
    'POST /user/auth/login/wx/loginByCode': {
      again: 'refused'
      body: PhoneCodeSignIn
      reply: Session
    }
  }
}

export const reportScan = (ticket: string) =>
  apiClient.get('/user/auth/login/wx/scanned/:ticket', { ticket })

export const getWeChatIds = (code: string) =>
  apiClient.get('/user/auth/login/wx/info', { params: { code } })

export const signInWithPhoneCode = (body: PhoneCodeSignIn) =>
  apiClient.post('/user/auth/login/wx/loginByCode', body, { keepsSession: true })
