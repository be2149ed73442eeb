import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import { createHooks, pageKey } from '@/platform/pages/hooks'
import { stack } from '@/platform/pages/stack'
import type { OpenPage } from '@/platform/pages/types'
import { usePolling } from './usePolling'

/** A component on an open page that follows a job; the test answers its questions. */
function follow(options?: Parameters<typeof usePolling>[2]) {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const page = { route: { path: 'pages/test' }, hooks: createHooks() } as OpenPage
  stack.push(page)
  onTestFinished(() => void stack.splice(0))
  const questions: Array<{ resolve(status: string): void; reject(error: Error): void }> = []
  const seen: string[] = []
  let polling!: ReturnType<typeof usePolling>
  const component = mount(
    {
      setup() {
        polling = usePolling<string>(
          () => new Promise((resolve, reject) => questions.push({ resolve, reject })),
          (status) => seen.push(status) > 0 && status === 'done',
          options,
        )
        polling.start()
        return () => null
      },
    },
    { global: { provide: { [pageKey as symbol]: page } } },
  )
  const answer = async (status: string | Error) => {
    const question = questions[questions.length - 1]
    if (status instanceof Error) question.reject(status)
    else question.resolve(status)
    await flushPromises()
  }
  const run = (hook: 'show' | 'hide') => page.hooks[hook].forEach((handler) => handler(0))
  return { questions, seen, polling, component, answer, run }
}

it('requests at once, then after each reply, until the final one', async () => {
  const { questions, seen, answer } = follow()
  vi.advanceTimersByTime(10_000)
  expect(questions).toHaveLength(1)
  await answer('running')
  vi.advanceTimersByTime(2999)
  expect(questions).toHaveLength(1)
  vi.advanceTimersByTime(1)
  expect(questions).toHaveLength(2)
  await answer('done')
  vi.advanceTimersByTime(10_000)
  expect(questions).toHaveLength(2)
  expect(seen).toEqual(['running', 'done'])
})

it.each([
  { afterError: undefined, asked: 1 },
  { afterError: 500, asked: 2 },
])('after an error with the delay $afterError it has made $asked requests', async (case_) => {
  const { questions, answer } = follow({ afterError: case_.afterError })
  await answer(new Error('offline'))
  vi.advanceTimersByTime(500)
  expect(questions).toHaveLength(case_.asked)
})

it('pauses while its page is covered, and requests at once when it is shown again', async () => {
  const { questions, answer, run } = follow()
  run('hide')
  await answer('running')
  vi.advanceTimersByTime(10_000)
  expect(questions).toHaveLength(1)
  run('show')
  expect(questions).toHaveLength(2)
  // Hidden and shown again while a request is pending: still one request at a time.
  run('hide')
  run('show')
  expect(questions).toHaveLength(2)
})

it('drops replies that arrive after a restart or after unmounting', async () => {
  const { questions, seen, polling, component, answer } = follow()
  polling.start()
  questions[0].resolve('done')
  await answer('running')
  expect(seen).toEqual(['running'])
  vi.advanceTimersByTime(3000)
  expect(questions).toHaveLength(3)
  component.unmount()
  await answer('done')
  polling.start()
  vi.advanceTimersByTime(10_000)
  expect(seen).toEqual(['running'])
  expect(questions).toHaveLength(3)
})
