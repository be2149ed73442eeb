import type { UserInfo } from '@/api/account/auth'
import { userKey } from '@/platform/storage'

/** Only the user store writes these. Code that runs before the store exists may read them. */
export const tokenKey = userKey<string>('token')
export const expireTimeKey = userKey<number>('expireTime')
export const userInfoKey = userKey<UserInfo>('userInfo')
