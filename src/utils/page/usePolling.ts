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
  ask: () => Promise<T>,
  isFinal: (reply: T) => boolean,
  { every = 3000, afterError }: Options = {},
) {
  let resting = !usePage().isOnTop()
  let ended = false
  /** The latest request; undefined when stopped. */
  let current: { answered: boolean } | undefined
  let timer: ReturnType<typeof setTimeout> | undefined

  async function next() {
    const question = { answered: false }
    current = question
    let pause: number | undefined
    try {
      const reply = await ask()
      if (question === current && !isFinal(reply)) pause = every
    } catch (error) {
      console.warn(error)
      pause = afterError
    }
    if (question !== current) return
    question.answered = true
    if (pause === undefined) stop()
    else if (!resting) timer = setTimeout(next, pause)
  }

  function start() {
    stop()
    // A late callback may call `start` after unmounting, when nothing would ever stop the polling.
    if (ended) return
    if (resting) current = { answered: true }
    else void next()
  }

  function stop() {
    clearTimeout(timer)
    current = undefined
  }

  onPageHide(() => {
    resting = true
    clearTimeout(timer)
  })
  onPageShow(() => {
    if (resting && current?.answered) void next()
    resting = false
  })
  onScopeDispose(() => {
    ended = true
    stop()
  })

  return { start, stop }
}
