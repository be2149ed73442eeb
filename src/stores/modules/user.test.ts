/*
 * Takes the user store through sign-in, expiry, sign-out and a change of teacher, and checks what
 * remains in the store and on the phone. A new Pinia over the same stored values plays a restart
 * of the app or a second window, so two stores can disagree until one hears of the other's change.
 * Much depends on whether the next teacher is the same one, as that decides about unsent work and
 * about taking over a session.
 */
import { createPinia, setActivePinia } from 'pinia'
import { describe, expect, it, vi } from 'vitest'
import { watchEffect } from 'vue'
import { dialogs } from '@/platform/dialogs'
import { draftKey } from '@/platform/drafts'
import { relaunch, topRoute } from '@/platform/pages'
import * as release from '@/platform/release'
import { openTestPage, storedValues, stubService } from '@/testSupport'
import { useIdentityStore } from './identity'
import { useUserStore } from './user'

const hour = 3_600_000
/**
 * Lasts an hour from the call, so a clock moved on by `hour` has just reached its end.
 */
const session = (id: number | string, token = `token of ${id}`) => ({
  token,
  expireTime: Date.now() + hour,
  userInfo: { id, nickName: `teacher ${id}` },
})

it('notices at once when the session expires', () => {
  vi.useFakeTimers()
  const user = useUserStore()
  const seen: boolean[] = []
  // Keeps `isLogin` observed, as an open page would. Vue may reuse a computed value until
  // something reactive changes, and the passing of time is no such change.
  const stop = watchEffect(() => seen.push(user.isLogin), { flush: 'sync' })
  user.setLoginInfo(session(1))
  expect(seen.at(-1)).toBe(true)
  // Moves the clock without firing any timers, so the store has to notice the expiry when it is
  // read.
  vi.setSystemTime(Date.now() + hour)
  expect(user.isLogin).toBe(false)
  stop()
})

it('finds the session and the preferences again after a restart', () => {
  const user = useUserStore()
  user.setLoginInfo(session(1))
  user.setCropConfig('NO_CROP')
  // Unlike the crop setting, this one is expected to be false again after the restart.
  user.setPatch(true)
  setActivePinia(createPinia())
  const { isLogin, userInfo, cropConfig, isPatch } = useUserStore()
  expect({ isLogin, id: userInfo?.id, cropConfig, isPatch }).toEqual({
    isLogin: true,
    id: 1,
    cropConfig: 'NO_CROP',
    isPatch: false,
  })
})

describe("a teacher's unsent work", () => {
  const work = ['imgList', 'questionLink_7', 'smartHomeworkFastUploadDraft']
  const identity = { stage: 'PRIMARY', subject: 'Chinese' }
  // Keeps the order of `work`, so the result can be compared with the whole list.
  const left = () => work.filter((key) => storedValues.get(key))

  // Only who comes next decides, not how the session ended. Teacher 1 first signs in with the
  // number 1 and returns with the text '1', so both forms of an id have to count as the same
  // teacher.
  it.each([
    { end: 'expires', next: '1', kept: true },
    { end: 'expires', next: '2', kept: false },
    { end: 'is refused by the service', next: '1', kept: true },
    { end: 'is refused by the service', next: '2', kept: false },
    { end: 'is left on purpose', next: '1', kept: true },
    { end: 'is left on purpose', next: '2', kept: false },
    { end: 'goes on', next: '1', kept: true },
    { end: 'goes on', next: '2', kept: false },
  ])(
    'when the session $end and teacher $next signs in: kept $kept',
    async ({ end, next, kept }) => {
      // Fakes the date alone; timers go on running for whatever awaits them.
      vi.useFakeTimers({ toFake: ['Date'] })
      await openTestPage('/pages/index/index')
      const user = useUserStore()
      user.setLoginInfo(session(1))
      for (const key of work) storedValues.set(key, ['picture'])
      useIdentityStore().setIdentity(identity)

      if (end === 'expires') vi.setSystemTime(Date.now() + hour)
      if (end !== 'goes on') {
        await user.logout({ expired: end === 'is refused by the service' })
        // Other requests of the same session fail later.
        await user.logout({ expired: true })
      }
      user.setLoginInfo(session(next))
      expect(left()).toEqual(kept ? work : [])
      // The identity belongs to the phone, so it outlasts even a change of teacher that removes
      // the work.
      expect(storedValues.get('user_current_identity')).toEqual(identity)
    },
  )
})

// The question comes only when another teacher would cost somebody unsent work. Refusing it leaves
// nobody signed in and the work in place; confirming it signs teacher 2 in and removes the work of
// teacher 1.
it.each([
  { next: '1', left: true, asks: false },
  { next: '2', left: false, asks: false },
  { next: '2', left: true, asks: true, answer: 'refused' as const },
  { next: '2', left: true, asks: true, answer: 'confirmed' as const },
])(
  'teacher $next signs in, work of teacher 1 is left: $left, and asked about: $asks, $answer',
  async ({ next, left, asks, answer }) => {
    await openTestPage('/pages/index/index')
    const user = useUserStore()
    user.setLoginInfo(session(1))
    const key = draftKey<string[]>('imgList')
    if (left) key.set(['picture'])
    await user.logout()
    // Not awaited yet: with a question open, this settles only after the answer below.
    const signedIn = user.signIn(session(next))
    expect(dialogs.modals).toHaveLength(asks ? 1 : 0)
    if (answer) dialogs.modals[0].answer(answer)
    expect(await signedIn).toBe(answer !== 'refused')
    expect([user.isLogin, !!key.get()]).toEqual([
      answer !== 'refused',
      left && answer !== 'confirmed',
    ])
  },
)

describe('signing out', () => {
  // The home page is left without a redirect, and another page is named without its query, so
  // `id=5` is gone. Undefined means that the address stays, as a sign-in page is open already.
  it.each([
    ['/pages/index/index', '/pages/login/index'],
    ['/pages/zw/index?id=5', '/pages/login/index?redirect=/pages/zw/index'],
    ['/pages/login/phone/index?redirect=/pages/zw/index', undefined],
  ])('on %s leads to %s', async (address, signIn) => {
    await openTestPage(address)
    await useUserStore().logout()
    expect(location.pathname + location.search).toBe(signIn ?? address)
    expect(useUserStore().userInfo).toBeNull()
  })

  it('called several times at once, opens one sign-in page with the redirect', async () => {
    await openTestPage('/pages/zw/index?id=5')
    const user = useUserStore()
    // Two sign-outs overlap here, and a third follows when they are done. None may open a second
    // page or lose the redirect.
    await Promise.all([user.logout(), user.logout({ expired: true })])
    await user.logout({ expired: true })
    expect(topRoute()).toBe('pages/login/index')
    expect(location.search).toBe('?redirect=/pages/zw/index')
    await relaunch('/pages/index/index')
  })
})

describe('updateUserInfo', () => {
  it('keeps the new record, and the old one when the service fails', async () => {
    const logged = vi.spyOn(console, 'error').mockImplementation(() => {})
    const user = useUserStore()
    user.setLoginInfo(session(1))
    stubService(() => ({ code: 200, data: { id: 1, nickName: '新' } }))
    await user.updateUserInfo()
    // The second update fails, so the record from the first has to stay both in the store and on
    // the phone, with one error logged.
    stubService(() => ({ code: 500 }))
    await user.updateUserInfo()
    expect([user.userInfo, storedValues.get('userInfo')]).toEqual([
      { id: 1, nickName: '新' },
      { id: 1, nickName: '新' },
    ])
    expect(logged).toHaveBeenCalledOnce()
  })

  // Both replies report success but hold no user, and must not wipe the record.
  it.each([null, {}])('keeps the record when the reply is %j', async (data) => {
    vi.spyOn(console, 'error').mockImplementation(() => {})
    const user = useUserStore()
    user.setLoginInfo(session(1))
    stubService(() => ({ code: 200, data }))
    await user.updateUserInfo()
    expect([user.userInfo, storedValues.get('userInfo')]).toEqual(
      Array(2).fill(session(1).userInfo),
    )
  })

  it('drops a reply that arrives after another teacher has signed in', async () => {
    const user = useUserStore()
    user.setLoginInfo(session(1))
    // Teacher 2 signs in while the request of teacher 1 is still under way, so the reply with id 1
    // comes too late.
    stubService(() => {
      user.setLoginInfo(session(2))
      return { code: 200, data: { id: 1 } }
    })
    await user.updateUserInfo()
    expect([user.userInfo?.id, storedValues.get('userInfo')]).toEqual([2, session(2).userInfo])
  })
})

it("keeps the session and the teacher's work when a sign-in reply is empty", () => {
  const user = useUserStore()
  user.setLoginInfo(session(1))
  storedValues.set('imgList', ['picture'])
  // Has to throw before it changes anything: neither the session nor the work may be lost to a
  // reply without content.
  expect(() => user.setLoginInfo({} as ReturnType<typeof session>)).toThrow()
  expect([user.isLogin, storedValues.get('imgList')]).toEqual([true, ['picture']])
})

it('restarts this window only when another window changes the teacher', async () => {
  vi.spyOn(release, 'restartApp').mockResolvedValue(undefined as never)
  await openTestPage('/pages/index/index')
  const here = useUserStore()
  here.setLoginInfo(session(1))
  // From here on two stores share the stored values, like two windows of one browser.
  setActivePinia(createPinia())
  const elsewhere = useUserStore()
  // A browser sends this event only to the other windows, so the test has to send it by hand.
  const fireStorageEvent = () =>
    window.dispatchEvent(new StorageEvent('storage', { key: 'app:userInfo' }))

  await elsewhere.logout({ expired: true })
  fireStorageEvent()
  // The session has ended here too, but the window still knows its teacher, and can tell whether
  // the next session is hers.
  expect([here.isLogin, here.userInfo?.id]).toEqual([false, 1])
  elsewhere.setLoginInfo(session(1, 'new token'))
  fireStorageEvent()
  expect(here.token).toBe('new token')
  elsewhere.setLoginInfo(session(1, 'newest token'))
  // Plays a page brought back from the browser's back/forward cache. It may have missed storage
  // events while it was frozen, so it has to look at the stored session again.
  window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }))
  expect(here.token).toBe('newest token')

  // Another teacher's session is not taken over: the window restarts.
  elsewhere.setLoginInfo(session(2))
  fireStorageEvent()
  expect([here.token, here.userInfo?.id]).toEqual(['newest token', 1])
  expect(release.restartApp).toHaveBeenCalled()
})

it.each([
  { sign: 'a refused request', expired: true, later: 0 },
  { sign: 'the clock', expired: false, later: hour },
])(
  'takes over the session that another window has begun, when $sign ends the one here',
  async ({ expired, later }) => {
    vi.useFakeTimers({ toFake: ['Date'] })
    await openTestPage('/pages/index/index')
    const here = useUserStore()
    here.setLoginInfo(session(1))
    // Comes before the other window signs in, so that the newer session lasts an hour from the
    // later time and is still valid.
    vi.setSystemTime(Date.now() + later)
    setActivePinia(createPinia())
    useUserStore().setLoginInfo(session(1, 'newer token'))

    // Would normally end the session and open the sign-in page. With a newer session of the same
    // teacher stored, it has to adopt that one and leave both the page and the stored token alone.
    await here.logout({ expired })
    expect([here.token, here.isLogin, topRoute()]).toEqual([
      'newer token',
      true,
      'pages/index/index',
    ])
    expect(storedValues.get('token')).toBe('newer token')
  },
)

it('hears of a new session whose user info has not changed', () => {
  // The stores of earlier tests hear of it, too.
  vi.spyOn(release, 'restartApp').mockResolvedValue(undefined as never)
  const here = useUserStore()
  here.setLoginInfo(session(1))
  setActivePinia(createPinia())
  useUserStore().setLoginInfo(session(1, 'newer token'))
  // Browsers send no storage event for a value written again unchanged. With the same user info,
  // the window learns of the new session only through another key, such as this one.
  window.dispatchEvent(new StorageEvent('storage', { key: 'app:expireTime' }))
  expect(here.token).toBe('newer token')
})
