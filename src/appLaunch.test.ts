/*
 * Runs the launch once against a fake socket, then feeds it messages, taps, visibility changes and
 * network events. The listeners that onLaunch registers stay in place for the whole describe
 * block, so its tests share them and the list of notifications. The last test stands apart: it
 * starts the network listener itself and steps through its delay with fake timers.
 */
import { beforeAll, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest'
import { initNetworkListener, onLaunch } from './appLaunch'
import { appEvents } from './platform/appEvents'
import { layers, openLayer } from './platform/layers'
import { clickNotification, notifications } from './platform/notifications'
import { openTestPage } from './testSupport'

describe('after the launch', () => {
  // The stubbed constructor returns this object, so `new WebSocket` yields it and the push code
  // puts its handler here. Calling receive therefore works only after the launch has connected.
  const socket = {} as { onmessage: (event: { data: string }) => void }
  const receive = (message: object) => socket.onmessage({ data: JSON.stringify(message) })

  // The launch runs under fake timers, and going back to real ones drops those still pending, so
  // the fonts due after 500 ms are never loaded.
  beforeAll(() => {
    vi.useFakeTimers()
    vi.stubGlobal('WebSocket', function () {
      return socket
    })
    // The service is unreachable, so no update is offered.
    vi.stubGlobal('XMLHttpRequest', undefined)
    vi.spyOn(console, 'warn').mockImplementation(() => {})
    onLaunch()
    vi.unstubAllGlobals()
    vi.useRealTimers()
  })
  beforeEach(() => void notifications.splice(0))

  // The message's own title wins; an empty one falls back to the title inside the payload. Text
  // that is not JSON stays as it is, and 'null' parses to null, which has no title, so the result
  // is empty.
  it.each([
    [{ title: '批改完成', payload: '{"title":"inner"}' }, '批改完成', { title: 'inner' }],
    [{ title: '', payload: '{"title":"inner"}' }, 'inner', { title: 'inner' }],
    [{ title: '', payload: { title: 'inner' } }, 'inner', { title: 'inner' }],
    [{ title: '', payload: '/pages/zw/index?id=1' }, '', '/pages/zw/index?id=1'],
    [{ title: '', payload: 'null' }, '', null],
  ])('message %j becomes a notification titled "%s"', (message, title, payload) => {
    receive({ content: '点击查看', ...message })
    expect(notifications).toMatchObject([{ content: '点击查看', title, payload }])
  })

  it('opens the page that a tapped message names, on top of the others', async () => {
    await openTestPage('/pages/index/index')
    // The empty payload opens nothing, and the failure to open the unknown page is swallowed. Only
    // the third adds a page, which makes two with the index.
    for (const payload of ['', '/pages/gone/index', '/pages/zw/index?id=1']) {
      receive({ content: '点击查看', payload })
      clickNotification(notifications[0])
    }
    await vi.waitFor(() => expect(location.search).toBe('?id=1'))
    expect(history.state.pages).toHaveLength(2)
  })

  it('opens it only when the camera closes, which would hide it', async () => {
    await openTestPage('/pages/index/index')
    void openLayer('拍照', async () => ({ default: {} }))
    receive({ content: '点击查看', payload: '/pages/zw/index?id=2' })
    clickNotification(notifications[0])
    // Lets pending promises run first; otherwise the count of one page would hold merely because
    // the tap had not been handled yet.
    await new Promise((resolve) => setTimeout(resolve))
    expect(history.state.pages).toHaveLength(1)
    layers[0].close()
    await vi.waitFor(() => expect(location.search).toBe('?id=2'))
  })

  // The limit is ten minutes. Coming back offline leaves the start of the absence untouched, so
  // the reload still happens once the network returns.
  it.each([
    { minutes: 9, online: true, loads: 0 },
    { minutes: 11, online: true, loads: 1 },
    { minutes: 11, online: false, loads: 1 },
  ])('loads the lists again after $minutes minutes elsewhere', ({ minutes, online, loads }) => {
    vi.useFakeTimers()
    const [isOnline, isHidden] = [
      vi.spyOn(navigator, 'onLine', 'get'),
      vi.spyOn(document, 'hidden', 'get'),
    ]
    const reload = vi.fn()
    onTestFinished(appEvents.on('listsOutdated', reload))
    // The handler reads document.hidden besides being called by the event, so both have to change
    // together.
    function show(isShown: boolean) {
      isHidden.mockReturnValue(!isShown)
      const detail = isShown ? 'visible' : 'hidden'
      document.dispatchEvent(new CustomEvent('visibilitychange', { detail }))
    }
    show(false)
    vi.advanceTimersByTime(minutes * 60_000)
    isOnline.mockReturnValue(online)
    show(true)
    // A phone that wakes up has no network at first.
    expect(reload).toHaveBeenCalledTimes(online ? loads : 0)
    // For a return that was already handled, the start of the absence is back at Infinity, so this
    // event loads nothing more. The brief hide and show after it must not count as a long absence
    // either.
    isOnline.mockReturnValue(true)
    window.dispatchEvent(new Event('online'))
    show(false)
    show(true)
    expect(reload).toHaveBeenCalledTimes(loads)
  })
})

it('announces a connection that has come back, once and half a second later', async () => {
  vi.useFakeTimers()
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true)
  const recovered = vi.fn()
  const stop = appEvents.on('networkRecovered', recovered)
  initNetworkListener()
  // Lets the promise of networkType settle, so that the listener knows its starting state before
  // the first event.
  await vi.advanceTimersByTimeAsync(0)

  const change = (connected: boolean) => {
    online.mockReturnValue(connected)
    window.dispatchEvent(new Event(connected ? 'online' : 'offline'))
  }
  change(true)
  vi.advanceTimersByTime(1000)
  expect(recovered).not.toHaveBeenCalled()
  // Going offline arms the listener. The first online event starts the 500 ms timer, and the
  // second finds the connection already up and starts none.
  change(false)
  change(true)
  change(true)
  vi.advanceTimersByTime(499)
  expect(recovered).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(recovered).toHaveBeenCalledOnce()
  stop()
})
