import { onScopeDispose } from 'vue'
import { failureCode } from '@/api/failure'
import { onPageHide, onPageShow, usePage } from '@/platform/pages'

/**
 * Repeats `request` until `isFinal`, which receives every reply, returns true, or until the service
 * refuses; a lost connection does not end the polling. It pauses while the page is hidden and stops
 * when the component unmounts. A reply that arrives after `stop` or a new `start` is dropped.
 * `interval` is the time between a reply and the next request, in milliseconds.
 */
export function usePolling<T>(
  request: () => Promise<T>,
  isFinal: (reply: T) => boolean,
  interval = 3000,
) {
  let isPaused = !usePage().isOnTop()
  let isUnmounted = false
  /** The latest request; undefined when stopped. */
  let current: { answered: boolean } | undefined
  let timer: ReturnType<typeof setTimeout> | undefined

  async function next() {
    const attempt = { answered: false }
    current = attempt
    let isOver = false
    try {
      const reply = await request()
      if (attempt === current) isOver = isFinal(reply)
    } catch (error) {
      console.warn(error)
      isOver = failureCode(error) !== undefined
    }
    if (attempt !== current) return
    attempt.answered = true
    if (isOver) stop()
    else if (!isPaused) timer = setTimeout(next, interval)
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
