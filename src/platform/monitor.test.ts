/*
 * Runs the monitoring client from incoming event to finished batch. `beforeEach` loads the module
 * afresh, because its settings, user and queue live in module variables and would leak from one
 * test into the next. The stubbed `Blob` parses each body into `sent`, so tests see batches after
 * filtering and redaction, at the moment they are built. Fake timers decide when the batch delay
 * runs out.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { MonitorBatch, MonitorSettings } from './monitor'

let sent: MonitorBatch[]
let monitor: (typeof import('./monitor'))['monitor']

const settings: MonitorSettings = {
  endpoint: 'https://a.cn/monitoring',
  environment: 'prod',
  collectors: { scriptErrors: true },
}

beforeEach(async () => {
  vi.useFakeTimers()
  vi.resetModules()
  sent = []
  vi.stubGlobal(
    'Blob',
    class {
      constructor([text]: string[]) {
        sent.push(JSON.parse(text))
      }
    },
  )
  // A beacon that reports success ends `post`, so these batches never reach `fetch`.
  Object.defineProperty(navigator, 'sendBeacon', { value: () => true, configurable: true })
  ;({ monitor } = await import('./monitor'))
})
afterEach(() => {
  // Removes the event listeners of this test's client.
  monitor.init({ ...settings, collectors: {} })
  vi.unstubAllGlobals()
  Reflect.deleteProperty(navigator, 'sendBeacon')
})

const failure = (message: string) => ({ name: 'ConsoleError', message })
const messages = () => sent.map(({ events }) => events.map((event) => event.message))

it('batches events by user and redacts secrets', () => {
  monitor.sendException(failure('before the start'))
  monitor.init({ ...settings, user: { name: '1' } })
  monitor.sendException(failure('POST https://a.cn/login?token=abc {"password":"abc"}'))
  // A different user name flushes at once, so one batch exists before the clock moves. It includes
  // the event queued before `init`, which therefore counts as user 1's.
  monitor.setUser({ name: '2' })
  monitor.sendException(failure('third'))
  expect(sent).toHaveLength(1)
  vi.advanceTimersByTime(5000)
  expect(messages()).toEqual([
    ['before the start', 'POST https://a.cn/login {"password":***}'],
    ['third'],
  ])
  expect(sent.map(({ user }) => user.name)).toEqual(['1', '2'])
})

it('lets the filter drop events or the whole batch, and survives its failure', () => {
  const beforeReport = vi.fn<NonNullable<MonitorSettings['beforeReport']>>()
  monitor.init({ ...settings, beforeReport })
  beforeReport.mockReturnValueOnce(undefined).mockImplementationOnce(() => {
    throw new Error('no')
  })
  // The two one-time answers go first, to a and b; this one then cuts c from the batch of c and d.
  beforeReport.mockImplementation((batch) => ({ ...batch, events: batch.events.slice(1) }))
  for (const name of ['a', 'b']) {
    monitor.sendException(failure(name))
    // Longer than the batch delay, so a and b form separate batches.
    vi.advanceTimersByTime(5000)
  }
  monitor.sendException(failure('c'))
  monitor.sendException(failure('d'))
  vi.advanceTimersByTime(5000)
  expect(messages()).toEqual([['d']])
})

it('keeps a bounded number of reports until the network is back', () => {
  monitor.init(settings)
  const online = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  for (let i = 1; i <= 150; i += 1) monitor.sendException(failure(`${i}`))
  // The timer fires, but offline `flush` returns early and leaves the queue alone. The `online`
  // event then sends it without a timer: of 150 events the newest 100 remain, 51 to 150.
  vi.advanceTimersByTime(5000)
  expect(sent).toEqual([])
  online.mockReturnValue(true)
  window.dispatchEvent(new Event('online'))
  expect(messages()[0]).toHaveLength(100)
  expect(messages()[0].at(-1)).toBe('150')
})

it('collects script errors, unhandled rejections and failed resources', () => {
  monitor.init(settings)
  window.dispatchEvent(new ErrorEvent('error', { error: new TypeError('broken') }))
  const refusal = Object.assign(new Event('unhandledrejection'), { reason: { code: 1, msg: '忙' } })
  window.dispatchEvent(refusal)
  // It must be in the document: the event does not bubble, and the window's capture listener only
  // sees it on its way down to the element.
  const picture = document.body.appendChild(document.createElement('img'))
  picture.src = 'https://a.cn/a.png?signature=1'
  picture.dispatchEvent(new Event('error'))
  vi.advanceTimersByTime(5000)
  expect(sent[0].events).toMatchObject([
    { type: 'exception', name: 'TypeError', message: 'broken' },
    { type: 'exception', message: '忙' },
    { type: 'resource', url: 'https://a.cn/a.png', success: 0 },
  ])
})

it('resolves or rejects depending on whether feedback arrived', async () => {
  monitor.init({ ...settings, user: { name: '1' } })
  const post = vi.fn().mockResolvedValueOnce({ ok: true }).mockResolvedValueOnce({ ok: false })
  vi.stubGlobal('fetch', post.mockRejectedValueOnce(new Error('offline')))
  const send = () => monitor.sendFeedback({ name: 'EssayReported', message: '评语不当' })
  await send()
  // Feedback skips the queue, so its batch is there without advancing the timers.
  expect(messages()).toEqual([['评语不当']])
  await expect(send()).rejects.toThrow()
  await expect(send()).rejects.toThrow('offline')
})
