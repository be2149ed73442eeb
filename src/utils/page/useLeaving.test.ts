/*
 * Mounts a page component, replays what happens to the session and the page, and then asks the
 * function from `setup` whether the teacher has left.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createHooks, pageKey } from '@/platform/pages/hooks'
import { useUserStore } from '@/stores/modules/user'
import { useLeaving } from './useLeaving'

it.each([
  ['after she was there all the time', [], true],
  ['by the end of her session', ['expires'], false],
  ['beneath the page on which she has signed in again', ['expires', 'signs in'], false],
  ['after she came back to it', ['expires', 'signs in', 'shows'], true],
])('a page that closes %s', (_, events, isLeft) => {
  const user = useUserStore()
  const signIn = (token: string) =>
    user.setLoginInfo({ token, expireTime: Date.now() + 60_000, userInfo: { id: '1' } })
  // The first token must be there before mounting, since `setup` remembers it for the comparison.
  signIn('first')
  const hooks = createHooks()
  // Begins with the wrong answer, so a `setup` that never ran fails the test.
  let hasLeft = () => !isLeft
  const setup = () => {
    hasLeft = useLeaving()
    return () => undefined
  }
  mount({ setup }, { global: { provide: { [pageKey as symbol]: { hooks } } } })
  for (const event of events) {
    if (event === 'expires') user.token = ''
    else if (event === 'signs in') signIn('second')
    else hooks.show.forEach((show) => show(0))
  }
  expect(hasLeft()).toBe(isLeft)
})
