/*
 * Types the messages of the sign-in pages by merging into the platform's interface; it adds
 * nothing at run time.
 */
import type { CodePageData, PhonePageData } from './signInDetails'

declare module '@/platform/pages/messages' {
  interface PageMessages {
    'pages/login/phone/index': {
      sends: { reloadPage: { userCheck: boolean; loginType: 'wx' | 'apple' } }
      receives: { wxInfoAndDeviceType: PhonePageData }
    }
    'pages/login/verifyCode/index': { receives: { withData: CodePageData } }
  }
}
