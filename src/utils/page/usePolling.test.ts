/*
 * Checks when polling requests, pauses and ends. `mountPolling` collects the requests without
 * answering them, so that each test decides when a reply comes, while fake timers measure the gaps
 * and the page's own hooks hide and show it.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import { createHooks, pageKey } from '@/platform/pages/hooks'
import { stack } from '@/platform/pages/stack'
import type { OpenPage } from '@/platform/pages/types'
import { usePolling } from './usePolling'

/** Mounts a polling component on an open page; the test answers its requests. */
function mountPolling() {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const page = { route: { path: 'pages/test' }, hooks: createHooks() } as OpenPage
  stack.push(page)
  // The stack is shared by the whole module, so a page left on it would still be there in the next
  // test.
  onTestFinished(() => void stack.splice(0))
  const requests: Array<{ resolve(status: string): void; reject(error: unknown): void }> = []
  const seen: string[] = []
  let polling!: ReturnType<typeof usePolling>
  const component = mount(
    {
      setup() {
        // `push` returns the new length, which is above zero: the reply is recorded first, and
        // only 'done' is final.
        polling = usePolling<string>(
          () => new Promise((resolve, reject) => requests.push({ resolve, reject })),
          (status) => seen.push(status) > 0 && status === 'done',
        )
        polling.start()
        return () => null
      },
    },
    { global: { provide: { [pageKey as symbol]: page } } },
  )
  const answer = async (status: string) => {
    // Answers the newest request; an older one has to be resolved through its index.
    requests[requests.length - 1].resolve(status)
    await flushPromises()
  }
  const run = (hook: 'show' | 'hide') => page.hooks[hook].forEach((handler) => handler(0))
  return { requests, seen, polling, component, answer, run }
}

it('requests at once, then after each reply, until the final one', async () => {
  const { requests, seen, answer } = mountPolling()
  vi.advanceTimersByTime(10_000)
  expect(requests).toHaveLength(1)
  await answer('running')
  // The pause of 3000 ms begins with the reply, not with the request: nothing at 2999, the next
  // request one millisecond later.
  vi.advanceTimersByTime(2999)
  expect(requests).toHaveLength(1)
  vi.advanceTimersByTime(1)
  expect(requests).toHaveLength(2)
  await answer('done')
  vi.advanceTimersByTime(10_000)
  expect(requests).toHaveLength(2)
  expect(seen).toEqual(['running', 'done'])
})

it('survives a lost connection, and ends when the service refuses', async () => {
  const { requests } = mountPolling()
  requests[0].reject(new Error('offline'))
  await vi.advanceTimersByTimeAsync(3000)
  expect(requests).toHaveLength(2)
  // Unlike the plain error before, this one carries a code, which counts as a refusal and ends the
  // polling.
  requests[1].reject({ code: 500, msg: '查询失败' })
  await vi.advanceTimersByTimeAsync(10_000)
  expect(requests).toHaveLength(2)
})

it('pauses while its page is covered, and requests at once when it is shown again', async () => {
  const { requests, answer, run } = mountPolling()
  run('hide')
  // The reply is taken while the page is hidden, but sets no timer; showing the page then finds an
  // answered request and sends the next.
  await answer('running')
  vi.advanceTimersByTime(10_000)
  expect(requests).toHaveLength(1)
  run('show')
  expect(requests).toHaveLength(2)
  // Hidden and shown again while a request is pending: still one request at a time.
  run('hide')
  run('show')
  expect(requests).toHaveLength(2)
})

it('drops replies that arrive after a restart or after unmounting', async () => {
  const { requests, seen, polling, component, answer } = mountPolling()
  // The second `start` makes request 0 outdated, so its 'done' neither reaches `seen` nor ends the
  // polling; 'running' answers request 1.
  polling.start()
  requests[0].resolve('done')
  await answer('running')
  expect(seen).toEqual(['running'])
  vi.advanceTimersByTime(3000)
  expect(requests).toHaveLength(3)
  component.unmount()
  await answer('done')
  // A `start` after unmounting must do nothing, as no later unmount could stop it.
  polling.start()
  vi.advanceTimersByTime(10_000)
  expect(seen).toEqual(['running'])
  expect(requests).toHaveLength(3)
})
