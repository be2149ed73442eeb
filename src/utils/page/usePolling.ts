import { onScopeDispose } from 'vue'
import { onPageHide, onPageShow, usePage } from '@/platform/pages'

interface Options {
  /** Milliseconds between a reply and the next request. */
  every?: number
  /** Milliseconds to wait after a failed request; without it a failure stops the polling. */
  afterError?: number
}

/**
 * Repeats `request` until `isFinal`, which receives every reply, returns true. Polling pauses while
 * the page is hidden and stops when the component unmounts. A reply that arrives after `stop` or a
 * new `start` is dropped.
 */
export function usePolling<T>(
  request: () => Promise<T>,
  isFinal: (reply: T) => boolean,
  { every = 3000, afterError }: Options = {},
) {
  let isPaused = !usePage().isOnTop()
  let isUnmounted = false
  /** The latest request; undefined when stopped. */
  let current: { answered: boolean } | undefined
  let timer: ReturnType<typeof setTimeout> | undefined

  async function next() {
    const attempt = { answered: false }
    current = attempt
    let delay: number | undefined
    try {
      const reply = await request()
      if (attempt === current && !isFinal(reply)) delay = every
    } catch (error) {
      console.warn(error)
      delay = afterError
    }
    if (attempt !== current) return
    attempt.answered = true
    if (delay === undefined) stop()
    else if (!isPaused) timer = setTimeout(next, delay)
  }

  function start() {
    stop()
    // A late callback may call `start` after unmounting, when nothing would ever stop the polling.
    if (isUnmounted) return
    if (isPaused) current = { answered: true }
    else void next()
  }

  function stop() {
    clearTimeout(timer)
    current = undefined
  }

  onPageHide(() => {
    isPaused = true
    clearTimeout(timer)
  })
  onPageShow(() => {
    if (isPaused && current?.answered) void next()
    isPaused = false
  })
  onScopeDispose(() => {
    isUnmounted = true
    stop()
  })

  return { start, stop }
}
