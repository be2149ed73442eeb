/*
 * Drives useRunFollower through mounted pages against a stubbed service, on a fake clock. Each
 * test queues replies, opens pages that read at once, moves the clock and counts the calls to see
 * whether polling went on. Followers live in a module-wide map and the tests share homework 1, so
 * each run must end and its pages unmount before the next test.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { useUserStore } from '@/stores/modules/user'
import { stubService } from '@/testSupport'
import { useRunFollower, type RunFollower } from './runFollower'

/** What the service answers to each reading; the last one stays. */
function stubRuns(...replies: unknown[]) {
  vi.useFakeTimers()
  return stubService(() => {
    const reply = replies.length > 1 ? replies.shift() : replies[0]
    if (reply === 'lost') throw new Error('offline')
    return typeof reply === 'string' ? { code: 200, data: { status: reply } } : reply
  })
}

const wait = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds)

function openPage(homeworkId: string) {
  const onCorrected = vi.fn()
  let follower!: RunFollower
  const page = mount({
    setup() {
      follower = useRunFollower(homeworkId, onCorrected)
      void follower.read()
      return () => null
    },
  })
  onTestFinished(() => page.unmount())
  return { page, onCorrected, follower }
}

beforeEach(() => {
  useUserStore().token = 'session'
})

it.each(['Detected', 'Corrected'])('reads a run every 3 s until it is "%s"', async (final) => {
  // Readings fall at 0, 3000 and 6000 ms; the rest of the 20 s shows that a final status sets no
  // further timer.
  const calls = stubRuns('Uploaded', 'Uploaded', final)
  const { onCorrected, follower } = openPage('1')
  await wait(2999)
  expect(calls).toHaveLength(1)
  await wait(20_000)
  expect(calls).toHaveLength(3)
  expect(follower.run.value?.status).toBe(final)
  expect(onCorrected).toHaveBeenCalledTimes(final === 'Corrected' ? 1 : 0)
})

it('ends at a homework without a run', async () => {
  const calls = stubRuns({ code: 200, data: null })
  const { follower } = openPage('1')
  await wait(20_000)
  expect(calls).toHaveLength(1)
  expect(follower.run.value).toBeNull()
})

it('tries again 5 s after a failure, but not once the session has ended', async () => {
  const calls = stubRuns('lost', { code: 500, msg: '系统繁忙' }, { code: 2001, msg: '请登录' })
  openPage('1')
  await wait(4999)
  expect(calls).toHaveLength(1)
  // This lands exactly on 10,000 ms, when the third reading is due after two pauses of 5 s.
  await wait(5001)
  expect(calls).toHaveLength(3)
  await wait(20_000)
  expect(calls).toHaveLength(3)
})

it('tells the openers of closed pages about the end, once, with one reading for all', async () => {
  const calls = stubRuns('Uploaded', 'Uploaded', 'Uploaded', 'Corrected')
  const first = openPage('1')
  await flushPromises()
  first.page.unmount()
  const second = openPage('1')
  expect(second.follower.run.value?.status).toBe('Uploaded')
  await wait(20_000)
  expect(calls).toHaveLength(4)
  expect(first.onCorrected).toHaveBeenCalledOnce()

  // The end of the run dropped the watcher of the page that had left, so only the open page hears
  // of this further reading.
  await second.follower.read()
  expect(first.onCorrected).toHaveBeenCalledOnce()
  expect(second.onCorrected).toHaveBeenCalledTimes(2)
})

const missing = { code: 1002, msg: '内容不存在或已被删除' }

it.each([
  // What was going on is looked for again, until it is known to be gone.
  { replies: ['Uploaded', 'lost', { code: 500 }, missing], readings: 4 },
  { replies: [missing], readings: 1 },
  { replies: ['lost'], readings: 1 },
])('reads $replies $readings times for a page that has closed', async ({ replies, readings }) => {
  // The first case reads at 0, 3, 8 and 13 s. In the others no run is known to be going on when
  // the page closes, so closing cancels the retry due at 5 s.
  const calls = stubRuns(...replies)
  const { page } = openPage('1')
  await flushPromises()
  page.unmount()
  await wait(60_000)
  expect(calls).toHaveLength(readings)
})

it('ends with signing out', async () => {
  const calls = stubRuns('Uploaded')
  openPage('1')
  await flushPromises()
  // The token is compared when the timer fires, at 3 s, so the second reading is never sent.
  useUserStore().token = ''
  await wait(20_000)
  expect(calls).toHaveLength(1)
})
