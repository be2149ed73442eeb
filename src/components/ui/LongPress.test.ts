/*
 * Replays gestures on fake timers and compares the events that the component emits. In a list of
 * steps a number lets that many milliseconds pass, and an array is a DOM event with its
 * properties.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import LongPress from './LongPress.vue'

beforeEach(() => void vi.useFakeTimers())

const press = ['pointerdown', { clientX: 5, clientY: 5 }]
const lift = ['pointerup']
const click = ['click']

// The press starts at x 5: a move to 9 still ends as a tap, but one to 40 rules out both events,
// even after 600 ms and a click.
it.each([
  ['a tap', [press, 300, lift, click], ['handleClick']],
  ['a long press', [press, 600, lift, click], ['handleLongPress']],
  ['a trembling finger', [press, ['pointermove', { clientX: 9 }], lift, click], ['handleClick']],
  ['a finger that moves', [press, ['pointermove', { clientX: 40 }], 600, lift, click], []],
  ['a finger that scrolls', [press, ['pointercancel'], 600], []],
  [
    'a tap after a long press',
    [press, 600, lift, press, lift, click],
    ['handleLongPress', 'handleClick'],
  ],
])('%s', async (_, steps, events) => {
  const view = mount(LongPress, { slots: { default: '作业' } })
  for (const step of steps) {
    if (typeof step === 'number') vi.advanceTimersByTime(step)
    else await view.trigger(step[0] as string, step[1] as object)
  }
  // `emitted` also records native events, hence the filter.
  expect(Object.keys(view.emitted()).filter((name) => name.startsWith('handle'))).toEqual(events)
})

it('keeps the end of a long press from tapping what it has opened', async () => {
  const view = mount(LongPress)
  const isTap = (held: number) => {
    view.element.dispatchEvent(new MouseEvent('pointerdown'))
    vi.advanceTimersByTime(held)
    // `dispatchEvent` returns false when a listener has prevented the default, which for
    // `touchend` keeps the browser from sending a click.
    return view.element.dispatchEvent(new Event('touchend', { cancelable: true }))
  }
  expect([isTap(300), isTap(600), isTap(300)]).toEqual([true, false, true])
})
