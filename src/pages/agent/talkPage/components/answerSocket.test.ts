/*
 * Runs the answer socket against a real WebSocket server on this machine, while the timers are
 * fake. Each test opens a socket, sends frames from the server's side and compares the events
 * reported. Time passes only as the tests move it, so heartbeats, retries and time limits need no
 * real waiting.
 */
import type { AddressInfo } from 'node:net'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { WebSocket, WebSocketServer } from 'ws'
import { apiClient } from '@/api/apiClient'
import { createAnswerSocket } from './answerSocket'

/** As in a browser, nobody has to listen to its errors. */
class BrowserSocket extends WebSocket {
  /**
   * In Node an 'error' event without a listener throws, so a refused connection would break the
   * test run.
   */
  constructor(address: string) {
    super(address)
    this.on('error', () => {})
  }
}

let server: WebSocketServer
/** The connections to the server, closed ones too, and what has come through them. */
let lines: WebSocket[]
/**
 * The address of each connection and the messages from all of them, in order of arrival.
 */
const received: string[] = []
const events: unknown[] = []

/**
 * Port 0 lets the system choose a free one. A restart passes the old port, because the socket
 * keeps trying the same address.
 */
async function startServer(port = 0) {
  server = new WebSocketServer({ port, host: '127.0.0.1' })
  server.on('connection', (line, { url }) => {
    lines.push(line)
    received.push(url!)
    line.on('message', (data) => received.push(String(data)))
  })
  await new Promise((done) => server.once('listening', done))
  return (server.address() as AddressInfo).port
}

let port: number
beforeEach(async () => {
  vi.useFakeTimers()
  vi.stubGlobal('WebSocket', BrowserSocket)
  received.length = events.length = 0
  lines = []
  port = await startServer()
  vi.spyOn(apiClient, 'baseUrl', 'get').mockReturnValue(`http://127.0.0.1:${port}/xcx/api/`)
})
afterEach(async () => {
  // Closed before the server, or the socket would take the shutdown for a lost line and try to
  // open it again.
  socket.close()
  await stopServer()
  vi.unstubAllGlobals()
})

function stopServer() {
  server.clients.forEach((line) => line.terminate())
  return new Promise((done) => server.close(done))
}

let socket: ReturnType<typeof createAnswerSocket>
const open = () =>
  (socket = createAnswerSocket('a/1', {
    onMessage: (piece) => events.push(piece),
    onEnd: (hasGaps) => events.push({ end: hasGaps }),
    onReopen: () => events.push('reopened'),
    onSilence: () => events.push('silence'),
  }))

const send = (line: number, ...frames: object[]) =>
  frames.forEach((frame) => lines[line].send(JSON.stringify(frame)))
const bot = (result: string) => ({ botType: 'Bot', result })
/** Retries are due after two seconds. */
const reopened = (count: number) =>
  vi.waitFor(() => {
    vi.advanceTimersByTime(200)
    expect(lines).toHaveLength(count)
  })
const seen = (...expected: unknown[]) => vi.waitFor(() => expect(events).toEqual(expected))

it('passes on the pieces until the end, and keeps the line alive', async () => {
  await open().init()
  vi.advanceTimersByTime(10_000)
  await vi.waitFor(() => expect(received).toEqual(['/xcx/api/model/a%2F1', '{"type":"HEART"}']))
  // The socket closes itself at the end, so the late piece must not be reported.
  send(0, { type: 'HEART' }, bot('观'), { type: 'END' }, bot('late'))
  await seen(bot('观'), { end: false })
  await vi.waitFor(() => expect(lines[0].readyState).toBe(WebSocket.CLOSED))
  // Six beats would be due in this minute. The count stays at two, the address and the first beat,
  // so the heart has stopped.
  vi.advanceTimersByTime(60_000)
  expect(received).toHaveLength(2)
  expect(lines).toHaveLength(1)
})

it('opens a lost line again, and says that pieces may be missing', async () => {
  await open().init()
  send(0, bot('观'))
  await seen(bot('观'))
  // Cuts the line without an END, so the socket has to open another and report a gap.
  lines[0].terminate()
  await reopened(2)
  send(1, bot('潮'), { type: 'END' })
  await seen(bot('观'), 'reopened', bot('潮'), { end: true })
})

it('has one line only, also when the next answer begins before the end of the last', async () => {
  await open().init()
  // The list keeps closed lines too: two entries mean that the second call replaced the first
  // line.
  await socket.init()
  expect(lines).toHaveLength(2)
  send(0, bot('old'))
  send(1, bot('new'))
  await seen(bot('new'))
  // Longer than the retry delay of two seconds: a line closed on purpose must not come back.
  vi.advanceTimersByTime(5000)
  expect(lines).toHaveLength(2)
})

it('replaces a silent line when the phone wakes', async () => {
  await open().init()
  // Moves the clock without firing timers, as when a phone sleeps and its heartbeats stand still.
  vi.setSystemTime(Date.now() + 60_000)
  document.dispatchEvent(new Event('visibilitychange'))
  await vi.waitFor(() => expect(lines).toHaveLength(2))
})

it('tells of 30 seconds without a piece', async () => {
  await open().init()
  vi.advanceTimersByTime(20_000)
  send(0, bot('观'))
  await seen(bot('观'))
  // The piece at 20 s set the count back to zero. Beats at 30 s and 40 s make two, and the third,
  // at 50 s, reports the silence.
  vi.advanceTimersByTime(29_000)
  expect(events).toHaveLength(1)
  vi.advanceTimersByTime(1000)
  expect(events.slice(1)).toEqual(['silence'])
})

it('waits for the first connection that opens, but no longer than 15 seconds', async () => {
  await stopServer()
  // The first attempt finds no server; the promise stays pending until a retry gets through.
  const opening = open().init()
  await startServer(port)
  await reopened(1)
  await opening

  await stopServer()
  // The expectation is attached before the time moves, so the rejection never goes unhandled.
  const failed = expect(socket.init()).rejects.toThrow()
  vi.advanceTimersByTime(15_000)
  await failed
})
