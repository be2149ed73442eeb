import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest'
import { initNetworkListener, onLaunch } from './appLaunch'
import { appEvents } from './platform/appEvents'
import { clickNotification, notifications } from './platform/notifications'
import { openTestPage } from './testSupport'

describe('push messages', () => {
  const socket = {} as { onmessage: (event: { data: string }) => void }
  const receive = (message: object) => socket.onmessage({ data: JSON.stringify(message) })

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

  it.each([
    [{ title: '批改完成', payload: '{"title":"inner"}' }, '批改完成', { title: 'inner' }],
    [{ title: '', payload: '{"title":"inner"}' }, 'inner', { title: 'inner' }],
    [{ title: '', payload: { title: 'inner' } }, 'inner', { title: 'inner' }],
    [{ title: '', payload: '/pages/zw/index?id=1' }, '', '/pages/zw/index?id=1'],
    [{ title: '', payload: 'null' }, '', null],
  ])('%j becomes a notification titled "%s"', (message, title, payload) => {
    receive({ content: '点击查看', ...message })
    expect(notifications).toMatchObject([{ content: '点击查看', title, payload }])
  })

  it('open the page they name when tapped, on top of the others', async () => {
    await openTestPage('/pages/index/index')
    for (const payload of ['', '/pages/gone/index', '/pages/zw/index?id=1']) {
      receive({ content: '点击查看', payload })
      clickNotification(notifications[0])
    }
    await vi.waitFor(() => expect(location.search).toBe('?id=1'))
    expect(history.state.pages).toHaveLength(2)
  })
})

it('announces a connection that has come back, once and half a second later', async () => {
  vi.useFakeTimers()
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true)
  const recovered = vi.fn()
  const stop = appEvents.on('networkRecovered', recovered)
  initNetworkListener()
  await vi.advanceTimersByTimeAsync(0)

  const change = (connected: boolean) => {
    online.mockReturnValue(connected)
    window.dispatchEvent(new Event(connected ? 'online' : 'offline'))
  }
  change(true)
  vi.advanceTimersByTime(1000)
  expect(recovered).not.toHaveBeenCalled()
  change(false)
  change(true)
  change(true)
  vi.advanceTimersByTime(499)
  expect(recovered).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(recovered).toHaveBeenCalledOnce()
  stop()
})
