import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { ignoreStrayTaps } from './strayTaps'

beforeAll(ignoreStrayTaps)
beforeEach(() => {
  vi.useFakeTimers()
  // The last test's taps were on another clock: a tap far away follows them.
  tap(document.body, -1000)
})

/** A button that logs its taps, in place of whatever was there. */
async function show(name: string, log: string[], bar = '') {
  const button = document.createElement('button')
  button.addEventListener('click', () => log.push(name))
  const around = document.createElement('nav')
  around.className = bar
  around.append(button)
  document.body.replaceChildren(around)
  // The observer of new elements runs first.
  await Promise.resolve()
  return button
}

/** A tap of a finger, on the same place unless `x` says otherwise. */
const tap = (button: Element, x = 100) =>
  button.dispatchEvent(
    new PointerEvent('click', {
      bubbles: true,
      cancelable: true,
      detail: 1,
      pointerType: 'touch',
      clientX: x,
      clientY: 700,
    }),
  )

it('ignores an impatient tap that hits what a slow page has only just brought there', async () => {
  const log: string[] = []
  /** Taps on a button; 600 ms later the page has another one there, which is tapped `after` that. */
  async function tapTwice(after: number, x?: number) {
    const next = await show('next', log)
    vi.advanceTimersByTime(1000)
    tap(next)
    vi.advanceTimersByTime(600)
    const save = await show('save', log)
    vi.advanceTimersByTime(16 + after)
    tap(save, x)
    return log.splice(0)
  }
  expect(await tapTwice(100)).toEqual(['next'])
  expect(await tapTwice(400)).toEqual(['next', 'save'])
  const elsewhere = 200
  expect(await tapTwice(100, elsewhere)).toEqual(['next', 'save'])
})

it('takes every tap on a button that stays, however fast', async () => {
  const log: string[] = []
  const key = await show('key', log)
  vi.advanceTimersByTime(1000)
  for (let taps = 0; taps < 3; taps += 1) {
    tap(key)
    vi.advanceTimersByTime(120)
  }
  expect(log).toEqual(['key', 'key', 'key'])
})

it('takes a tap on the next tab while a slow phone still builds the page of the last one', async () => {
  const log: string[] = []
  const first = await show('first tab', log, 'tab-bar')
  vi.advanceTimersByTime(1000)
  tap(first)
  vi.advanceTimersByTime(400)
  tap(await show('second tab', log, 'tab-bar'), 200)
  expect(log).toEqual(['first tab', 'second tab'])
})
