/*
 * Exercises the `console.error` wrapper, the text made of logged values and the filter for
 * reports. The wrapper tests replace the calls of `monitor` by mocks and install the wrapper anew
 * each time. The map of texts already sent belongs to the module, so it carries over from one test
 * to the next, and each test logs texts of its own.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { monitor, type MonitorBatch, type MonitorEvent } from '@/platform/monitor'
import { formatLogArg, initMonitoring, keepReportableEvents } from './monitoring'

describe('error lines', () => {
  const realConsole = console.error
  const written = vi.fn()
  const sent = vi.fn()

  beforeEach(() => {
    // `Date.now` is faked as well, so the wait before a repeat can be stepped to the millisecond.
    vi.useFakeTimers()
    written.mockClear()
    // A reset drops the implementation too, as one test makes this mock throw.
    sent.mockReset()
    // Must come before `initMonitoring`, which keeps the `console.error` it finds as the one to
    // write to.
    console.error = written
    vi.spyOn(monitor, 'init').mockImplementation(() => {})
    vi.spyOn(monitor, 'sendException').mockImplementation(sent)
    initMonitoring()
  })
  afterEach(() => {
    console.error = realConsole
  })

  it('are reported with the stack of their error, and written as they are', () => {
    const error = new TypeError('no file')
    // The empty text is left out of the reported message, but still reaches the console.
    console.error('导出失败', '', error)
    expect(sent).toHaveBeenCalledWith({
      name: 'ConsoleError',
      message: '导出失败 TypeError: no file',
      stack: error.stack,
    })
    expect(written).toHaveBeenCalledWith('导出失败', '', error)
  })

  it('are reported once in ten seconds, until a hundred others have come', () => {
    const log = () => console.error('same')
    log()
    // At exactly 10,000 ms the line still counts as a repeat; one millisecond later it is sent
    // again.
    vi.advanceTimersByTime(10_000)
    log()
    expect(sent).toHaveBeenCalledTimes(1)
    vi.advanceTimersByTime(1)
    log()
    expect(sent).toHaveBeenCalledTimes(2)
    // The map is emptied before an entry is added to more than 100. Even with `same` alone in it,
    // it holds 101 texts when the last of these arrives, so `same` is forgotten. Sent in all: 2 +
    // 101 + 1 = 104.
    for (let i = 0; i < 101; i += 1) console.error(`other ${i}`)
    log()
    expect(sent).toHaveBeenCalledTimes(104)
  })

  it('logged while reporting are not reported themselves, even when the report fails', () => {
    sent.mockImplementation(() => {
      console.error('inner')
      throw new Error('monitoring is broken')
    })
    console.error('outer')
    console.error('next')
    // `inner` comes first because a line is reported before it is written. That `next` is reported
    // too shows that the throw did not leave `reporting` set.
    expect(written.mock.calls.flat()).toEqual(['inner', 'outer', 'inner', 'next'])
    expect(sent).toHaveBeenCalledTimes(2)
  })
})

it('turns any logged value into a text', () => {
  const circle: Record<string, unknown> = {}
  circle.self = circle
  // An `errMsg` stands for its whole object. Other objects become JSON cut at 300 characters: 9
  // for `{"long":"` and 291 of the x's.
  const values = ['a', { errMsg: 'request:fail', code: 1 }, { long: 'x'.repeat(500) }, undefined]
  expect(values.map(formatLogArg)).toEqual([
    'a',
    'request:fail',
    `{"long":"${'x'.repeat(291)}`,
    'undefined',
  ])
  // `JSON.stringify` throws on a cycle, which leaves `String(value)`.
  expect(formatLogArg(circle)).toBe('[object Object]')
})

it('reports only failures', () => {
  const event = (type: MonitorEvent['type'], success?: 0 | 1) => ({ type, success }) as MonitorEvent
  const batch = (events: MonitorEvent[]) => ({ events }) as MonitorBatch
  const failures = [event('resource', 0), event('exception')]
  const harmless = [event('view'), event('resource', 1)]
  expect(keepReportableEvents(batch([...harmless, ...failures]))).toEqual(batch(failures))
  // With no failure left the result is undefined, not a batch without events.
  expect(keepReportableEvents(batch(harmless))).toBeUndefined()
})
