/*
 * Checks where a teacher lands after signing in. The first group replaces the navigation with
 * stubs and compares the ways tried, in order, until one works or home is reached. The second uses
 * the real page stack: it opens a page, lets the session expire, signs in again and checks that
 * the page's values and its link to the opener are still there.
 */
import { describe, expect, it, vi } from 'vitest'
import * as pages from '@/platform/pages'
import { useUserStore } from '@/stores/modules/user'
import { openTestPage } from '@/testSupport'
import { continueAfterLogin, restartAt } from './continueAfterLogin'

describe('after signing in', () => {
  /** Stubs a page stack with one detail page and two tabs; returns the navigations attempted. */
  function stubNavigation() {
    const tried: string[] = []
    // The attempt is noted before it can fail, so the lists below include the ways that led
    // nowhere.
    const reach = (way: string, known: string[]) => async (address: string) => {
      tried.push(`${way} ${address}`)
      if (!known.includes(address)) throw new Error(`no such page: ${address}`)
      return undefined as never
    }
    const detail = '/pages/zw/index'
    const tabs = ['/pages/index/index', '/pages/class/index']
    // Tabs are unknown to replacePage, which forces the second way, relaunch, for them.
    vi.spyOn(pages, 'replacePage').mockImplementation(reach('replace', [detail]))
    vi.spyOn(pages, 'relaunch').mockImplementation(reach('relaunch', [detail, ...tabs]))
    return tried
  }
  const home = 'relaunch /pages/index/index'

  // A detail page needs one attempt and a tab two; an unknown address fails both ways and ends at
  // home. The info page goes straight home without being tried.
  it.each([
    ['', [home]],
    ['/pages/my/info/index', [home]],
    ['/pages/zw/index', ['replace /pages/zw/index']],
    ['/pages/class/index', ['replace /pages/class/index', 'relaunch /pages/class/index']],
    ['//elsewhere.example', ['replace //elsewhere.example', 'relaunch //elsewhere.example', home]],
  ])('"%s" is reached by %j', async (redirect, ways) => {
    const tried = stubNavigation()
    await continueAfterLogin(redirect)
    expect(tried).toEqual(ways)
  })

  // A restart never tries to replace the page: it relaunches at the address, and at home if that
  // fails.
  it.each([
    ['', [home]],
    ['/pages/zw/index', ['relaunch /pages/zw/index']],
    ['/pages/gone', ['relaunch /pages/gone', home]],
  ])('a restart at "%s" takes %j', async (redirect, ways) => {
    const tried = stubNavigation()
    await restartAt(redirect)
    expect(tried).toEqual(ways)
  })
})

describe('the page that was left', () => {
  const session = (id: number) => ({ token: `t${id}`, expireTime: 9e12, userInfo: { id } })
  const address = '/pages/zw/editPractice?zwId=5'
  // The login address carries the path without zwId=5, so that value has to be restored from
  // elsewhere.
  const redirect = '/pages/zw/editPractice'

  // The full address returns for the same teacher and for someone who wasn't signed in before.
  // When user 2 follows user 1, the redirect is not followed and home opens.
  it.each([
    ['the same teacher', 1, 1, address],
    ['whoever was not signed in', undefined, 1, address],
    ['another teacher, without its values,', 1, 2, '/pages/index/index'],
  ])('leads %s on', async (_, before, after, opened) => {
    await openTestPage('/pages/index/index')
    const user = useUserStore()
    if (before) user.setLoginInfo(session(before))
    await pages.openPage(address)
    await user.logout({ expired: true })
    expect(location.search).toBe(`?redirect=${redirect}`)
    user.setLoginInfo(session(after))
    await continueAfterLogin(redirect)
    expect(location.pathname + location.search).toBe(opened)
  })

  it('still hears from its opener, and tells it what has changed', async () => {
    await openTestPage('/pages/index/index')
    const user = useUserStore()
    user.setLoginInfo(session(1))
    const changed = vi.fn()
    const detail = '/pages/homework/smart/detail/index?homeworkId=5'
    const page = await pages.openPage(detail, { on: { updateHomeworkItem: changed } })
    // Sent before the logout, while the page has no listener for it yet: the message has to be
    // kept until one is added.
    page.emit('initTeacherPreviewData', 'a form' as never)
    await user.logout({ expired: true })
    user.setLoginInfo(session(1))
    await continueAfterLogin('/pages/homework/smart/detail/index')

    // Taken from the page that was opened after the second sign-in, not from the one that the
    // logout closed.
    const { opener } = pages.topPage()!
    const received = vi.fn()
    opener.on('initTeacherPreviewData', received)
    opener.emit('updateHomeworkItem', 'its counts')
    // Compares the complete call lists, so a message that is lost fails the test, and so does one
    // that is delivered twice.
    expect([received.mock.calls, changed.mock.calls]).toEqual([[['a form']], [['its counts']]])
  })
})
