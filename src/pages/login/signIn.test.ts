/*
 * Checks where a sign-in leads, how long the wait for another code lasts, and which phone numbers
 * are accepted. The page functions are mocked to record every attempt, so the tests compare the
 * order of the fallbacks and not just the page reached.
 */
import { describe, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import * as pages from '@/platform/pages'
import { continueAfterLogin, restartAt } from './continueAfterLogin'
import { cleanPhoneNumber, phoneNumberFault } from './phoneNumber'
import { useCountdown } from './smsCode'

describe('after signing in', () => {
  /** Plays a page stack that knows one detail page and two tabs; gives the ways that were tried. */
  function followWays() {
    const tried: string[] = []
    const reach = (way: string, known: string[]) => async (address: string) => {
      // Noted before the check, so that failed attempts appear in the list too.
      tried.push(`${way} ${address}`)
      if (!known.includes(address)) throw new Error(`no such page: ${address}`)
      return undefined as never
    }
    const detail = '/pages/zw/index'
    const tabs = ['/pages/index/index', '/pages/class/index']
    // The tabs are missing here, which makes a tab fail first and then succeed by `relaunch`.
    vi.spyOn(pages, 'replacePage').mockImplementation(reach('replace', [detail]))
    vi.spyOn(pages, 'relaunch').mockImplementation(reach('relaunch', [detail, ...tabs]))
    return tried
  }
  const home = 'relaunch /pages/index/index'

  it.each([
    ['', [home]],
    ['/pages/my/info/index', [home]],
    ['/pages/zw/index', ['replace /pages/zw/index']],
    ['/pages/class/index', ['replace /pages/class/index', 'relaunch /pages/class/index']],
    ['//elsewhere.example', ['replace //elsewhere.example', 'relaunch //elsewhere.example', home]],
  ])('"%s" is reached by %j', async (redirect, ways) => {
    const tried = followWays()
    await continueAfterLogin(redirect)
    expect(tried).toEqual(ways)
  })

  it.each([
    ['', [home]],
    ['/pages/zw/index', ['relaunch /pages/zw/index']],
    ['/pages/gone', ['relaunch /pages/gone', home]],
  ])('a restart at "%s" takes %j', async (redirect, ways) => {
    const tried = followWays()
    await restartAt(redirect)
    expect(tried).toEqual(ways)
  })
})

it('counts the wait for another code by the clock, even when timers stood still', () => {
  vi.useFakeTimers()
  const scope = effectScope()
  const { secondsLeft, start } = scope.run(useCountdown)!
  expect(secondsLeft.value).toBe(0)
  start()
  expect(secondsLeft.value).toBe(60)
  vi.advanceTimersByTime(1000)
  expect(secondsLeft.value).toBe(59)

  // The clock jumps without running timers. With the two ticks of a second, 1 + 40 + 1 = 42
  // seconds have passed, so 18 of 60 are left.
  vi.setSystemTime(Date.now() + 40_000)
  vi.advanceTimersByTime(1000)
  expect(secondsLeft.value).toBe(18)
  vi.advanceTimersByTime(18_000)
  expect(secondsLeft.value).toBe(0)
  // At zero the countdown must have stopped its own timer, before the scope ends.
  expect(vi.getTimerCount()).toBe(0)
  scope.stop()
})

// Cleaning runs first, so spaces and +86 do no harm. Eleven digits are not enough: the second and
// the last number have them and are refused.
it.each([
  ['', '请先输入手机号'],
  ['12345678901', '请输入正确格式的手机号'],
  ['138001380001', '请输入正确格式的手机号'],
  ['+86 138 0013 8000', undefined],
  ['86138001380', '请输入正确格式的手机号'],
])('the phone number "%s"', (typed, fault) => {
  expect(phoneNumberFault(cleanPhoneNumber(typed))).toBe(fault)
})
