/*
 * Plays a double tap and a later tap under five user agents, to show that a tap ends the choice
 * only where the browser does not report a cancel.
 */
import { expect, it, vi } from 'vitest'
import { openFilePicker } from './fileInput'

it.each([
  ['Android 10) Chrome/99.0.4844.88', true],
  ['Android 14) Chrome/131.0.0.0', false],
  ['iPhone; CPU iPhone OS 16_3 like Mac OS X', true],
  ['iPhone; CPU iPhone OS 17_0 like Mac OS X', false],
  ['Macintosh; Intel Mac OS X 10_15_7', false],
])('with %s a tap on the page ends the choice: %s', async (agent, ends) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent)
  vi.useFakeTimers()
  const choice = openFilePicker({})
  const afterTap = () => {
    window.dispatchEvent(new Event('pointerdown'))
    return Promise.race([choice, Promise.resolve('still open')])
  }
  // The second one of a double tap.
  expect(await afterTap()).toBe('still open')
  vi.advanceTimersByTime(1000)
  expect(await afterTap()).toEqual(ends ? [] : 'still open')
  // A choice that the tap has ended has already removed its input, hence the optional call.
  document.querySelector('input')?.dispatchEvent(new Event('cancel'))
  expect(await choice).toEqual([])
})
