/*
 * Checks the device type against user agents. The same Macintosh agent means a PC without touch
 * points and an iPad with five; an agent of neither kind, even desktop Linux, counts as APP.
 */
import { expect, it, vi } from 'vitest'
import { currentDeviceType } from './signInDetails'

it.each([
  ['(Windows NT 10.0; Win64; x64)', 0, 'XCX_PC'],
  ['(Macintosh; Intel Mac OS X 10_15_7)', 0, 'XCX_PC'],
  ['(Macintosh; Intel Mac OS X 10_15_7)', 5, 'APP_Pad'],
  ['(Linux; Android 13; Pixel 7)', 5, 'APP'],
  ['(Phone; OpenHarmony 5.0)', 5, 'APP'],
  ['(X11; Linux x86_64)', 5, 'APP'],
])('the device %s with %i touch points signs in as %s', (agent, touchPoints, type) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(`Mozilla/5.0 ${agent}`)
  vi.spyOn(navigator, 'maxTouchPoints', 'get').mockReturnValue(touchPoints)
  expect(currentDeviceType()).toBe(type)
})
