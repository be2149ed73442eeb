/*
 * Signs teachers in by SMS code, password, WeChat or Apple, and lets them change their phone
 * number, password and nickname or delete the account. Calls made with openRoute work without a
 * session, while those made with route receive the teacher and the session. Each way in ends in
 * signIn, which stores a new session and returns its token. A WeChat or Apple identity that no
 * account has yet is answered with isNeedPhone; the app then signs in by phone and sends the
 * identity along, and readIdentities checks it.
 */
import { randomBytes } from 'node:crypto'
import type { PhoneProof, Session } from '@/api/account/auth'
import { day, minute } from '@service/core/clock'
import type { WithBody } from '@service/core/http/declaredCalls'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import type { Call } from '@service/core/http/router'
import { hashPassword, matchesPassword } from '@service/school/passwords'
import { openRoute, route, type TeacherCall } from '@service/school/route'
import { sessions } from '@service/school/sessions'
import { addTeacher, findByPhone, teachers, type Teacher } from '@service/school/teachers'
import { checkPhone, sendSmsCode, takeSmsCode } from './smsCodes'
import { redeemWeChatCode, verifiedWeChatIds } from './wechat'

const sessionLength = 30 * day

export const authRoutes = [
  openRoute('POST', '/user/auth/login/sms', (call) =>
    sendSmsCode(call, checkPhone(text(call.body.phone))),
  ),

  openRoute('POST', '/user/auth/login/phone', (call) => {
    const phone = checkPhone(text(call.body.phone))
    takeSmsCode(call, phone, text(call.body.smsCode))
    const known = findByPhone(call.state, phone)
    // Checked before addTeacher runs, so a refused identity leaves no new account behind. The SMS
    // code is spent by then.
    const identities = readIdentities(call, known, call.body)
    const teacher = Object.assign(known ?? addTeacher(call.state, { phone }), identities)
    return signIn(call, teacher, text(call.body.cid))
  }),

  openRoute('POST', '/user/auth/login/password', (call) => {
    const teacher = findByPhone(call.state, text(call.body.phone))
    if (!teacher || !matchesPassword(text(call.body.password), teacher.password)) {
      throw new Refusal(1001, '手机号或密码错误,请重新输入')
    }
    return signIn(call, teacher)
  }),

  openRoute('POST', '/user/auth/login/setPasswordAnon', (call) => {
    const phone = checkPhone(text(call.body.phone))
    const password = text(call.body.newPassword)
    // Comes before the SMS code is taken, so that a forgotten password does not cost the teacher
    // the code.
    if (!password) throw new Refusal(400, '请先输入新密码')
    takeSmsCode(call, phone, text(call.body.smsCode))
    const teacher = findByPhone(call.state, phone)
    if (!teacher) throw new Refusal(1001, '该手机号尚未注册，请使用验证码登录')
    teacher.password = hashPassword(password)
  }),

  openRoute('POST', '/user/auth/login/app/wx', (call) => {
    const wechat = redeemWeChatCode(call.state, text(call.body.wxCode))
    const teacher = teachers(call.state).find((entry) => entry.wechat?.unionId === wechat.unionId)
    if (teacher) return signIn(call, teacher, text(call.body.cid))
    // Remembers that WeChat vouched for this openId. Without the entry, readIdentities would
    // refuse it when the phone number follows.
    verifiedWeChatIds(call.state).set(wechat.openId, wechat.unionId)
    return { isNeedPhone: true, openid: wechat.openId, unionid: wechat.unionId }
  }),

  openRoute('POST', '/user/auth/login/apple/app/wx', (call) => {
    const appleId = checkAppleId(text(call.body.appleId))
    const teacher = teachers(call.state).find((entry) => entry.appleId === appleId)
    return teacher ? signIn(call, teacher, text(call.body.cid)) : { isNeedPhone: true, appleId }
  }),

  route('GET', '/user/auth/info/userInfo', ({ teacher }) => userInfo(teacher)),

  route('POST', '/user/auth/info/updateNickname', ({ teacher, body }) => {
    teacher.nickName = text(body.nickName)
  }),

  route('POST', '/user/auth/login/verifyPhone', (call) => {
    verifyOwnPhone(call)
    call.session.phoneVerifiedUntil = call.clock.now() + 10 * minute
    return true
  }),

  route('POST', '/user/auth/login/changePhone', (call) => {
    const { phoneVerifiedUntil = 0 } = call.session
    // A session that was never verified counts as 0 and is refused, like one whose ten minutes are
    // over.
    if (phoneVerifiedUntil <= call.clock.now()) throw new Refusal(1001, '请先验证原手机号')
    const session = bindPhone(call)
    // Only after bindPhone has succeeded: if it throws, the teacher can try again within the ten
    // minutes, while a success needs a new verification for the next change.
    delete call.session.phoneVerifiedUntil
    return session
  }),

  route('POST', '/user/auth/login/bindPhone', (call) => {
    // Without this, a teacher could replace a number here without verifying the old one first.
    if (call.teacher.phone) throw new Refusal(1001, '账号已绑定手机号，请使用更换绑定')
    return bindPhone(call)
  }),

  route('POST', '/user/auth/info/deleteUser', (call) => {
    verifyOwnPhone(call)
    teachers(call.state).delete(call.teacher.id)
  }),
]

/** An account without a phone number can be verified with any unregistered number. */
function verifyOwnPhone(call: TeacherCall & WithBody<PhoneProof>) {
  const phone = checkPhone(text(call.body.phone))
  takeSmsCode(call, phone, text(call.body.smsCode))
  const isOwn = call.teacher.phone ? call.teacher.phone === phone : !findByPhone(call.state, phone)
  if (!isOwn) throw new Refusal(1001, '请使用本账号绑定的手机号')
}

/** Binds the number to the account and returns a new session. */
function bindPhone(call: TeacherCall & WithBody<PhoneProof>): Session {
  const phone = checkPhone(text(call.body.phone))
  takeSmsCode(call, phone, text(call.body.smsCode))
  // Comes after the code, so only someone who receives messages on this number learns that it is
  // registered. The account's own present number is refused too.
  if (findByPhone(call.state, phone)) throw new Refusal(1001, '该手机号已注册，不支持绑定')
  call.teacher.phone = phone
  // The new session takes over the cid of the current one, which stays valid beside it.
  return signIn(call, call.teacher, call.session.cid)
}

/**
 * Picks the fields by name, so that the password hash and the identities stay on the server.
 */
function userInfo({ id, phone, nickName }: Teacher) {
  return { id, phone, nickName }
}

export function signIn({ state, clock }: Call, teacher: Teacher, cid = ''): Session {
  // 24 random bytes make a token of 48 hexadecimal digits.
  const token = randomBytes(24).toString('hex')
  const expireTime = clock.now() + sessionLength
  sessions(state).set(token, { teacherId: teacher.id, expireTime, cid })
  return { token, expireTime, userInfo: userInfo(teacher) }
}

/**
 * The WeChat or Apple identity that the request binds to the phone number. It may replace an older
 * one of the same account, but is refused if it belongs to another account.
 */
export function readIdentities(
  call: Call,
  teacher: Teacher | undefined,
  body: { openId: unknown; appleId?: unknown },
): Partial<Teacher> {
  const { state } = call
  const identities: Partial<Teacher> = {}

  const openId = text(body.openId)
  if (openId) {
    // The unionId comes from the server's own record of redeemed codes; one sent in the request is
    // ignored.
    const unionId = verifiedWeChatIds(state).get(openId)
    if (!unionId) throw new Refusal(1001, '微信授权已失效，请重新授权')
    const owner = teachers(call.state).find((entry) => entry.wechat?.unionId === unionId)
    // For a new phone number teacher is undefined, so any owner at all leads to a refusal. An
    // owner who signs in with their own number passes.
    if (owner && owner !== teacher) {
      throw new Refusal(1001, '该微信已绑定其他手机号，请使用微信登录')
    }
    identities.wechat = { openId, unionId }
  }

  if (text(body.appleId)) {
    const appleId = checkAppleId(text(body.appleId))
    const owner = teachers(call.state).find((entry) => entry.appleId === appleId)
    if (owner && owner !== teacher) {
      throw new Refusal(1001, '该Apple账号已绑定其他手机号，请使用苹果登录')
    }
    identities.appleId = appleId
  }
  return identities
}

function checkAppleId(appleId: string): string {
  if (!/^apple\.[\w-]+$/.test(appleId)) throw new Refusal(1001, 'Apple授权已失效，请重新授权')
  return appleId
}
