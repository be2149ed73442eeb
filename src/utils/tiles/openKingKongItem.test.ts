/*
 * Checks where a tap on an entry leads, for tiles and popups, with and without a session. The
 * functions that would leave the page are replaced by ones that write to a shared log, so each
 * case compares the whole log and also notices a second or unwanted opening. AI tools are tested
 * apart, since their target depends on a reply of the service.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import type { KingKongItem } from '@/api/home/home'
import { h5BaseUrl } from '@/config/settings'
import * as pages from '@/platform/pages'
import { useUserStore } from '@/stores/modules/user'
import { stubService } from '@/testSupport'
import * as miniPrograms from '@/utils/sharing/launchMiniProgram'
import { openKingKongItem, type KingKongMode } from './openKingKongItem'

/** What has been opened, and how. */
let opened: string[]
beforeEach(() => {
  opened = []
  sessionStorage.setItem('device', 'android,wechat')
  // Ordinary pages are logged by their bare address; the two replacements below add a prefix or
  // the launch type, so the kind of opening can be told from the log.
  vi.spyOn(pages, 'openPage').mockImplementation(async (address) => {
    opened.push(address)
    return undefined as never
  })
  vi.spyOn(pages, 'relaunch').mockImplementation(async (address) => {
    opened.push(`relaunch ${address}`)
  })
  vi.spyOn(miniPrograms, 'launchMiniProgram').mockImplementation(async (id, path, type) => {
    opened.push(`${id} ${path} ${type}`)
  })
})

/**
 * An expiry time of 0 lies in the past and gives a user without a valid session. The plus sign in
 * the token shows whether it is encoded: it must arrive as `%2B`, because a bare plus in a query
 * can be read as a space.
 */
const signIn = (expireTime = Date.now() + 60_000) =>
  useUserStore().setLoginInfo({ token: 'a+b', expireTime, userInfo: { id: 1 } })
const popups = { addHomeworkRef: () => opened.push('the create-task popup') }

const essays: KingKongItem = { jumpType: 'Native', appNativeUrl: '/pages/zw/upload/index' }
/**
 * Covers the rewriting of `/package/` to `/pages/`, and an address that already has a query, to
 * which parameters are added with `&`.
 */
const sheets = { ...essays, appNativeUrl: '/package/private-score/index?a=1' }
/**
 * With 'constructor' as the value, this tests that only the page's own popups count. Every plain
 * object inherits a property of that name, which a simple lookup would find and call.
 */
const named = (value: string) => ({ ...essays, nativeParams: [{ key: 'popupRef', value }] })
/**
 * The parameter does two jobs: it makes a tile relaunch, and it stays in the address. In a popup
 * it is only passed on.
 */
const started = { ...sheets, appNativeParams: [{ key: 'reLaunch', value: 'true' }] }
const parent: KingKongItem = {
  jumpType: 'MiniProgram',
  miniProgramOriginalId: 'gh_1',
  miniProgramPath: '/pages/index',
}

// An empty list means that nothing opens because a field is missing or the type is unknown. Among
// the parameters, one with an empty key is dropped, a null value becomes `d=`, and an address with
// `?` or `&` is encoded, so that its own query does not mix with that of the page.
it.each<[KingKongMode, KingKongItem, string[]]>([
  ['tile', essays, ['/pages/zw/upload/index']],
  ['tile', sheets, ['/pages/private-score/index?a=1']],
  ['tile', named('addHomeworkRef'), ['the create-task popup']],
  ['tile', named('constructor'), ['/pages/zw/upload/index']],
  ['popup', named('addHomeworkRef'), ['/pages/zw/upload/index']],
  ['tile', started, ['relaunch /pages/private-score/index?a=1&reLaunch=true']],
  ['popup', started, ['/pages/private-score/index?a=1&reLaunch=true']],
  ['popup', { ...essays, appNativeUrl: '/pages/upload/index' }, ['/pages/zw/upload/index']],
  ['popup', { ...essays, jumpType: 'NATIVE' }, ['/pages/zw/upload/index']],
  ['tile', { ...essays, jumpType: 'NATIVE' }, []],
  [
    'tile',
    {
      jumpType: 'Native',
      appNativeUrl: '/pages/h5/h5',
      appNativeParams: [
        { key: 'toUrl', value: 'https://a.cn/?b=1&c=2' },
        { key: '', value: 'x' },
        { key: 'd', value: null },
      ],
    },
    ['/pages/h5/h5?toUrl=https%3A%2F%2Fa.cn%2F%3Fb%3D1%26c%3D2&d='],
  ],
  [
    'tile',
    { jumpType: 'Custom', customUrl: 'https://a.cn/?b=1&c=2' },
    ['/pages/h5/h5?toUrl=https%3A%2F%2Fa.cn%2F%3Fb%3D1%26c%3D2'],
  ],
  [
    'popup',
    { jumpType: 'custom', customUrl: `${h5BaseUrl}/a` },
    [`/pages/h5/h5?toUrl=${encodeURIComponent(`${h5BaseUrl}/a?token=`)}`],
  ],
  ['tile', parent, ['gh_1 /pages/index?token=a%2Bb 0']],
  ['tile', { ...parent, miniProgramWithToken: false }, ['gh_1 /pages/index 0']],
  ['tile', { ...parent, miniProgramPath: '/p?token=c', miniProgramType: 2 }, ['gh_1 /p?token=c 2']],
  ['tile', { jumpType: 'Native' }, []],
  ['tile', { jumpType: 'Webview' }, []],
  ['tile', { jumpType: 'Custom' }, []],
  ['tile', { ...parent, miniProgramPath: '' }, []],
  ['tile', {}, []],
  ['tile', { jumpType: null }, []],
  ['popup', { jumpType: null }, []],
])('as a %s, %j opens %j', async (mode, item, expected) => {
  signIn()
  // The popups are passed in both modes, so it is the mode alone that keeps an entry in a popup
  // from opening them.
  await openKingKongItem(item, mode, popups)
  expect(opened).toEqual(expected)
})

// A tile needs a session whatever its target is. In a popup, the agent page and mini programs that
// do not explicitly ask for a token open without one.
it.each<[KingKongMode, KingKongItem, string]>([
  ['tile', essays, '/pages/login/index'],
  ['tile', parent, '/pages/login/index'],
  ['popup', essays, '/pages/login/index'],
  ['popup', { ...essays, appNativeUrl: '/pages/agent/index' }, '/pages/agent/index'],
  ['popup', parent, 'gh_1 /pages/index?token=a%2Bb 0'],
  ['popup', { ...parent, miniProgramWithToken: true }, '/pages/login/index'],
])('without a session, as a %s, %j leads to %s', async (mode, item, expected) => {
  signIn(0)
  await openKingKongItem(item, mode, popups)
  expect(opened).toEqual([expected])
})

describe('an AI tool', () => {
  const tool: KingKongItem = { jumpType: 'Webview', agentId: '7', name: '备课' }
  const html = 'https://a.cn/?b=1'

  // The tool's own page needs both an address and `isCompatible`; with either missing, the teacher
  // is sent to the page about using a computer. The name there comes from the reply, or else from
  // the tile.
  it.each([
    [
      { htmlUrl: '', url: html, isCompatible: true },
      '/pages/agent/html/index?htmlUrl=https%3A%2F%2Fa.cn%2F%3Fb%3D1',
    ],
    [{ htmlUrl: html, name: 'A&B' }, '/pages/agent/useOnComputer/index?agentName=A%26B'],
    [
      { isCompatible: true },
      `/pages/agent/useOnComputer/index?agentName=${encodeURIComponent('备课')}`,
    ],
    [undefined, `/pages/agent/useOnComputer/index?agentName=${encodeURIComponent('备课')}`],
    [null, `/pages/agent/useOnComputer/index?agentName=${encodeURIComponent('备课')}`],
  ])('that is %j opens %s', async (data, address) => {
    signIn()
    // Undefined stands for a request that the service refuses, null for a successful one without
    // details. Both end with the tile's name.
    stubService(() => (data === undefined ? { code: 500 } : { code: 200, data }))
    await openKingKongItem(tool, 'tile')
    expect(opened).toEqual([address])
  })

  it('opens nothing when the session has ended, and reports a lost connection', async () => {
    signIn()
    // This error carries no code from the service, so it is passed on to the caller instead of
    // being taken for an incompatible tool.
    stubService(() => Promise.reject(new Error('offline')))
    await expect(openKingKongItem(tool, 'tile')).rejects.toThrow()
    stubService(() => ({ code: 2001 }))
    await openKingKongItem(tool, 'tile')
    expect(opened).toEqual([])
  })

  it('counts the visit', async () => {
    signIn()
    const calls = stubService(() => ({ code: 200, data: { reserveId: '9' } }))
    await openKingKongItem(tool, 'tile')
    // The details come first, because the visit is counted under their `reserveId` 9 and not under
    // the tool's id 7.
    expect(calls.map(({ path }) => path)).toEqual([
      '/user/agent/teaching/agent/detail/7',
      '/user/agent/teaching/agent/visit/9',
    ])
  })
})
