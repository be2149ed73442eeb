/*
 * Describes how to open the sign-in and profile pages: the path, plus the query, messages or
 * signed-out state that a page depends on. The sample teacher's phone fills the queries, so it
 * belongs to an account that the service knows.
 */
import { sampleTeacher } from '@service/school/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

const { phone } = sampleTeacher
const details = {
  wxInfo: { openId: null, unionId: null },
  appleId: null,
  wxAuthStatus: false,
  deviceType: 'APP',
  redirect: '',
  isIos: false,
  hideBuy: false,
} as const

/**
 * The phone page appears twice under one path, once per loginType, and the variant tells the two
 * entries apart.
 */
export default [
  { path: '/pages/login/index', signedOut: true },
  ...(['phoneCode', 'password'] as const).map((loginType): PageAddress => ({
    path: '/pages/login/phone/index',
    variant: loginType,
    signedOut: true,
    messages: { wxInfoAndDeviceType: { ...details, loginType, userCheck: true } },
  })),
  {
    path: '/pages/login/verifyCode/index',
    mayLose: 'a code',
    signedOut: true,
    query: { phone },
    messages: { withData: details },
  },
  { path: '/pages/login/resetPassword/index', signedOut: true, query: { phoneNum: phone } },
  { path: '/pages/my/info/index', mayLose: 'a nickname' },
  { path: '/pages/my/info/bindPhone', mayLose: 'a phone number' },
  { path: '/pages/my/info/changeBinding', mayLose: 'a code' },
] satisfies PageAddress[]
