import { onScopeDispose } from 'vue'
import { onPageHide, onPageShow, usePage } from '@/platform/pages'

interface Options {
  /** Milliseconds between a reply and the next question. */
  every?: number
  /** The pause after a failed question; without it a failure ends the polling. */
  afterError?: number
}

/**
 * Asks again and again how something is getting on. `isFinal` is handed each reply and says whether
 * it was the last. The polling ends with its component and rests while the page is out of sight; a
 * reply that comes after `stop` or a new `start` is dropped.
 */
export function usePolling<T>(
  ask: () => Promise<T>,
  isFinal: (reply: T) => boolean,
  { every = 3000, afterError }: Options = {},
) {
  let resting = !usePage().isOnTop()
  let ended = false
  /** The last question; none when stopped. */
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
    // A late reply to something else must not start what nobody could stop.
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
