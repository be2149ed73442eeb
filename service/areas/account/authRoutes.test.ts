// @vitest-environment node
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest'
import { essays } from '@service/areas/essays/records'
import { demoEssays } from '@service/areas/essays/samples'
import { ownQuestions } from '@service/areas/questions/records'
import { classes } from '@service/school/classes'
import { newTeacher, sampleTeacher } from '@service/school/samples'
import { sessions } from '@service/school/sessions'
import { teachers } from '@service/school/teachers'
import { allBatches } from '@service/school/works/works'
import { startServer, type LocalServer } from '@service/server'
import { callService, type CallService } from '@service/testing'
import { smsCodes } from './smsCodes'

let server: LocalServer
let call: CallService
const post = (path: string, body: unknown, token?: string) => call('POST', path, { body, token })
const userInfo = (token: string) => call('GET', '/user/auth/info/userInfo', { token })

/**
 * Asks for a code as the app does, then reads it from the server's state, where the latest code is
 * kept under its phone number.
 */
async function requestSmsCode(phone: string): Promise<string> {
  expect(await post('/user/auth/login/sms', { phone })).toMatchObject({ code: 200 })
  return smsCodes(server.state).get(phone)!.code
}

/**
 * Signs in with a fresh code, and makes the account if the number is new. The identity adds fields
 * such as openId or appleId to the request, which ties them to that account.
 */
async function signInByCode(phone: string, identity = {}) {
  const smsCode = await requestSmsCode(phone)
  return post('/user/auth/login/phone', { phone, smsCode, deviceType: 'APP', ...identity })
}

/**
 * Builds a code as the phone's WeChat would: the same account name stands for the same person, and
 * the random end makes each code a new one. A test can pass an earlier time to get a code that is
 * too old.
 */
function weChatCode(account: string, madeAt = Date.now()) {
  return `wx.${account}.${madeAt}.${Math.random().toString(36).slice(2)}`
}

// One server serves the whole file, and accounts stay from test to test. That is why most tests
// use phone numbers of their own.
beforeAll(async () => {
  server = await startServer()
  call = callService(server)
})
afterAll(() => server.close())

describe('sessions', () => {
  it('opens one by password and ends it when it expires', async () => {
    const { phone, password, nickName } = sampleTeacher
    const { data } = await post('/user/auth/login/password', { phone, password })
    expect(data.userInfo).toMatchObject({ phone, nickName })
    expect((await userInfo(data.token)).data).toEqual(data.userInfo)

    // Moves the end of the session into the past, which spares the test from waiting or changing
    // the clock.
    sessions(server.state).get(data.token)!.expireTime = Date.now() - 1
    expect((await userInfo(data.token)).code).toBe(2001)
    // A start with the expired token must still be able to check for updates and sign in.
    expect((await call('GET', '/user/auth/info/version', { token: data.token })).code).toBe(200)
  })

  // All three get exactly the same reply, so it does not tell whether a number is registered.
  it.each([
    ['a wrong password', { phone: sampleTeacher.phone, password: 'wrong' }],
    ['an unknown phone', { phone: '13900000000', password: sampleTeacher.password }],
    ['no fields at all', {}],
  ])('refuses %s', async (_, body) => {
    const reply = await post('/user/auth/login/password', body)
    expect(reply).toEqual({ code: 1001, msg: '手机号或密码错误,请重新输入' })
  })
})

describe('SMS codes', () => {
  it('make an account for an unknown phone, once', async () => {
    const first = await signInByCode('13700000001')
    const second = await signInByCode('13700000001')
    expect(first.data.userInfo.phone).toBe('13700000001')
    // The same id shows that the second sign-in found the account and did not make another.
    expect(second.data.userInfo.id).toBe(first.data.userInfo.id)
  })

  it('are valid once, expire, and allow only a few wrong attempts', async () => {
    const phone = '13700000002'
    const signIn = (smsCode: string) => post('/user/auth/login/phone', { phone, smsCode })

    const used = await requestSmsCode(phone)
    expect((await signIn(used)).code).toBe(200)
    expect((await signIn(used)).code).toBe(1001)

    const expired = await requestSmsCode(phone)
    smsCodes(server.state).get(phone)!.expireTime = Date.now() - 1
    expect((await signIn(expired)).code).toBe(1001)

    const guessed = await requestSmsCode(phone)
    // Must differ from the real code, or the loop would sign in by chance.
    const wrong = guessed === '0000' ? '0001' : '0000'
    for (let tries = 0; tries < 5; tries++) await signIn(wrong)
    // The code is right and has not expired; the five wrong attempts before it are what makes it
    // useless.
    expect((await signIn(guessed)).code).toBe(1001)
  })

  it('are not sent to a bad number, nor in a runaway loop', async () => {
    // This has the eleven digits of a phone number, but is still refused.
    expect((await post('/user/auth/login/sms', { phone: '12345678901' })).code).toBe(400)
    const codes = []
    for (let count = 0; count < 6; count++) {
      codes.push((await post('/user/auth/login/sms', { phone: '13700000003' })).code)
    }
    // Five requests in a row for one number are served, and the sixth is refused.
    expect(codes).toEqual([200, 200, 200, 200, 200, 1003])
  })

  it('set a new password', async () => {
    const { phone } = newTeacher
    const reset = { phone, newPassword: '新密码 1', smsCode: await requestSmsCode(phone) }
    expect((await post('/user/auth/login/setPasswordAnon', reset)).code).toBe(200)
    const signIn = (password: string) => post('/user/auth/login/password', { phone, password })
    expect((await signIn('新密码 1')).code).toBe(200)
    // The old password must stop working, not just the new one start.
    expect((await signIn(newTeacher.password)).code).toBe(1001)
  })
})

describe('WeChat and Apple', () => {
  const byWeChat = (wxCode: string) => post('/user/auth/login/app/wx', { wxCode })
  const byApple = (appleId: string) =>
    post('/user/auth/login/apple/app/wx', { wxCode: '', appleId })

  it('require a phone number the first time and sign in directly afterwards', async () => {
    const { data: weChat } = await byWeChat(weChatCode('phone-1'))
    expect(weChat.isNeedPhone).toBe(true)
    // The reply writes openid and unionid in small letters, while the request to sign in by phone
    // expects openId.
    const ids = { openId: weChat.openid, unionId: weChat.unionid }
    const { data: tied } = await signInByCode('13600000001', ids)
    // Needs a new code, since the first is used up. The same account name leads to the same ids,
    // and so to the teacher tied above.
    expect((await byWeChat(weChatCode('phone-1'))).data.userInfo).toEqual(tied.userInfo)

    const { data: apple } = await byApple('apple.phone-1')
    expect(apple).toEqual({ isNeedPhone: true, appleId: 'apple.phone-1' })
    // The same phone number again, so the Apple id is added to the account that already has a
    // WeChat identity, and both lead to one teacher.
    await signInByCode('13600000001', { appleId: apple.appleId })
    expect((await byApple('apple.phone-1')).data.userInfo).toEqual(tied.userInfo)
  })

  it('accept a code once, within five minutes', async () => {
    const code = weChatCode('phone-2')
    expect((await byWeChat(code)).code).toBe(200)
    expect((await byWeChat(code)).code).toBe(1001)
    // 301 seconds is one second more than the five minutes allowed.
    expect((await byWeChat(weChatCode('phone-2', Date.now() - 301_000))).code).toBe(1001)
    expect((await byWeChat('anything')).code).toBe(1001)
  })

  it('bind only an authorised identity, and never move it to another account', async () => {
    // This openId never came out of a redeemed WeChat code, so the server has no unionId for it.
    expect((await signInByCode('13600000002', { openId: 'made-up' })).code).toBe(1001)

    const { data } = await byWeChat(weChatCode('phone-3'))
    const ids = { openId: data.openid, unionId: data.unionid, appleId: 'apple.phone-3' }
    const { data: owner } = await signInByCode('13600000003', ids)
    // The number is new and its SMS code is right; the request fails only because the identity has
    // an owner. The last line shows that the owner has kept it.
    expect((await signInByCode('13600000004', { openId: ids.openId })).code).toBe(1001)
    expect((await signInByCode('13600000004', { appleId: ids.appleId })).code).toBe(1001)
    expect((await byWeChat(weChatCode('phone-3'))).data.userInfo).toEqual(owner.userInfo)
  })
})

describe('the account', () => {
  const withSmsCode = async (phone: string) => ({ phone, smsCode: await requestSmsCode(phone) })
  const verify = '/user/auth/login/verifyPhone'
  const change = '/user/auth/login/changePhone'
  const bind = '/user/auth/login/bindPhone'
  const remove = '/user/auth/info/deleteUser'

  it('changes its phone number once both are verified, and only to an unused one', async () => {
    const { token } = (await signInByCode('13400000001')).data
    // Refused although the code for the new number is right, because the old number has not been
    // verified yet.
    expect((await post(change, await withSmsCode('13400000002'), token)).code).toBe(1001)
    // Verifying asks for the account's present number, so the new one does not count.
    expect((await post(verify, await withSmsCode('13400000002'), token)).code).toBe(1001)
    expect((await post(verify, await withSmsCode('13400000001'), token)).data).toBe(true)

    // Neither a missing code nor a number that is taken uses up the verification, so the change
    // after them still succeeds without verifying again.
    expect((await post(change, { phone: '13400000002', smsCode: '' }, token)).code).toBe(1001)
    expect((await post(change, await withSmsCode(sampleTeacher.phone), token)).code).toBe(1001)
    const { data } = await post(change, await withSmsCode('13400000002'), token)
    expect((await userInfo(data.token)).data.phone).toBe('13400000002')
    // The old token is still signed in, but the successful change has ended the verification: a
    // second change needs a new one.
    expect((await post(change, await withSmsCode('13400000003'), token)).code).toBe(1001)
  })

  it('binds a phone number without further checks only when it has none', async () => {
    const { token, userInfo: teacher } = (await signInByCode('13400000004')).data
    expect((await post(bind, await withSmsCode('13400000005'), token)).code).toBe(1001)
    // Signing in by SMS always gives an account its number, so the test empties it in the state.
    teachers(server.state).get(teacher.id)!.phone = ''
    const { data } = await post(bind, await withSmsCode('13400000005'), token)
    // The id is unchanged: the number went to the existing account and made no new one.
    expect(data.userInfo).toEqual({ ...teacher, phone: '13400000005' })
  })

  // Removes the sample teacher for good, so tests that need this account, such as the change to a
  // taken number, must come earlier.
  it('is deleted with all its data and sessions', async () => {
    const { data } = await post('/user/auth/login/password', sampleTeacher)
    // A second session of the same teacher: deleting the account in one must end the other as
    // well.
    const other = (await signInByCode(sampleTeacher.phone)).data
    // The code is valid, but for a number that is not the account's. The essays counted next are
    // still there.
    expect((await post(remove, await withSmsCode('13400000006'), data.token)).code).toBe(1001)
    expect(essays(server.state).size).toBeGreaterThan(0)

    expect((await post(remove, await withSmsCode(sampleTeacher.phone), data.token)).code).toBe(200)
    expect((await userInfo(data.token)).code).toBe(2001)
    expect((await userInfo(other.token)).code).toBe(2001)
    // What remains are the demo essays, which do not go with the account.
    expect(essays(server.state).all()).toEqual(Object.values(demoEssays(server)))
    const sizes = [allBatches, ownQuestions].map((table) => table(server.state).size)
    expect(sizes).toEqual([0, 0])
    // A colleague's class, which she had joined, stays.
    const owners = classes(server.state)
      .all()
      .map(({ creatorId }) => creatorId)
    expect(owners).toHaveLength(1)
    expect(owners).not.toContain(data.userInfo.id)
  })
})

it('prints SMS codes for the developer when the option is set', async () => {
  // Set up before the server starts, so the single expected call also proves that nothing else is
  // printed.
  const print = vi.spyOn(console, 'log').mockImplementation(() => {})
  // Needs a server of its own, since the shared one was started without the option.
  const printing = await startServer({ seed: 'empty', printCodes: true })
  const body = { phone: '13500000001' }
  await callService(printing)('POST', '/user/auth/login/sms', { body })
  const { code } = smsCodes(printing.state).get('13500000001')!
  expect(print.mock.calls).toEqual([[`SMS code for 13500000001: ${code}`]])
  await printing.close()
})
