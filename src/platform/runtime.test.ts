/*
 * Checks which device is read from the browser's user agent and touch points, how a choice in
 * session storage overrides it, and how an address is opened by its scheme. The browser's getters
 * and functions are replaced by spies, so no window opens and the page stays.
 */
import { expect, it, vi } from 'vitest'
import { appVersion, deviceInfo, openExternal, setAppVersion } from './runtime'

const mozilla = 'Mozilla/5.0'

it.each([
  ['(iPhone; CPU iPhone OS 17_4 like Mac OS X)', 0, 'ios', 'iPhone', 'iOS 17.4'],
  ['(iPad; CPU OS 12_5 like Mac OS X)', 0, 'ios', 'iPad', 'iOS 12.5'],
  ['(Macintosh; Intel Mac OS X 10_15_7)', 5, 'ios', 'iPad', 'iOS'],
  ['(Macintosh; Intel Mac OS X 10_15_7)', 0, 'mac', 'Mac', 'macOS 10.15.7'],
  ['(Linux; Android 13; Pixel 7 Build/TQ3A)', 5, 'android', 'Pixel 7', 'Android 13'],
  ['(Windows NT 10.0; Win64; x64)', 0, 'windows', '', 'Windows 10.0'],
])('knows the device %s', (agent, touchPoints, platform, model, system) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(`${mozilla} ${agent}`)
  vi.spyOn(navigator, 'maxTouchPoints', 'get').mockReturnValue(touchPoints)
  expect(deviceInfo()).toMatchObject({ platform, model, system, wechatInstalled: false })
})

it('simulates the device that was chosen for this tab', () => {
  setAppVersion({ name: '3.0.74', code: 330 })
  expect(appVersion().code).toBe(330)
  // The chosen version replaces the code 330 but not the name.
  sessionStorage.setItem('device', 'ios,wechat,model:iPad,version:400')
  expect(deviceInfo()).toMatchObject({ platform: 'ios', model: 'iPad', wechatInstalled: true })
  expect(appVersion()).toEqual({ name: '3.0.74', code: 400 })
})

it('opens web addresses outside, and none that would run inside the app', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  const assign = vi.spyOn(location, 'assign').mockImplementation(() => {})
  openExternal('https://a.cn/')
  openExternal('itms-apps://a.cn/')
  openExternal('javascript:alert(1)')
  expect(open.mock.calls.map(([url]) => url)).toEqual(['https://a.cn/'])
  expect(assign.mock.calls).toEqual([['itms-apps://a.cn/']])
})
