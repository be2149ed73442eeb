import { describe, expect, it, vi } from 'vitest'
import * as pages from '@/platform/pages'
import { continueAfterLogin, restartAt } from './continueAfterLogin'

describe('after signing in', () => {
  /** Stubs a page stack with one detail page and two tabs; returns the navigations attempted. */
  function stubNavigation() {
    const tried: string[] = []
    const reach = (way: string, known: string[]) => async (address: string) => {
      tried.push(`${way} ${address}`)
      if (!known.includes(address)) throw new Error(`no such page: ${address}`)
      return undefined as never
    }
    const detail = '/pages/zw/index'
    const tabs = ['/pages/index/index', '/pages/class/index']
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
    const tried = stubNavigation()
    await continueAfterLogin(redirect)
    expect(tried).toEqual(ways)
  })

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
