/*
 * Drives the push connection with a fake WebSocket and fake timers: the tests call the socket's
 * handlers themselves and count the sockets opened. The module is imported afresh for each test,
 * because its receivers and its first connection are module state.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'

class FakeSocket {
  static opened: FakeSocket[] = []
  onopen?: () => void
  onclose?: () => void
  onmessage?: (event: { data: string }) => void
  constructor(readonly url: string) {
    FakeSocket.opened.push(this)
  }
}

let push: (typeof import('./push'))['push']
const opened = () => FakeSocket.opened.length

beforeEach(async () => {
  vi.useFakeTimers()
  vi.stubGlobal('WebSocket', FakeSocket)
  FakeSocket.opened = []
  vi.resetModules()
  ;({ push } = await import('./push'))
})
afterEach(() => {
  vi.unstubAllGlobals()
  // The next file would find this one's socket still open.
  vi.resetModules()
})

it('receives messages under the id that the app signs in with', async () => {
  const received = vi.fn()
  push.onReceive(received)
  push.connect('ws://a.cn/push')
  const [socket] = FakeSocket.opened
  // The client id stays pending until the first connection opens, so this must come before the
  // await below.
  socket.onopen!()
  expect(socket.url).toBe(`ws://a.cn/push?cid=${await push.clientId()}`)
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Text that isn't JSON must neither reach the receivers nor stop the message after it.
  socket.onmessage!({ data: 'not JSON' })
  socket.onmessage!({ data: '{"content":"批改完成"}' })
  expect(received.mock.calls).toEqual([[{ content: '批改完成' }]])
})

it('reconnects with exponential backoff, and at once when the network is back', () => {
  push.connect('ws://a.cn/push')
  // The delay starts at 1000 ms and doubles; 1 ms before it ends there must be no new socket.
  for (const pause of [1000, 2000, 4000]) {
    FakeSocket.opened.at(-1)!.onclose!()
    const before = opened()
    vi.advanceTimersByTime(pause - 1)
    expect(opened()).toBe(before)
    vi.advanceTimersByTime(1)
    expect(opened()).toBe(before + 1)
  }
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  FakeSocket.opened.at(-1)!.onclose!()
  vi.advanceTimersByTime(600_000)
  // The first socket and three retries make 4; while offline, waiting opens no more.
  expect(opened()).toBe(4)
  online.mockReturnValue(true)
  window.dispatchEvent(new Event('online'))
  expect(opened()).toBe(5)
})
