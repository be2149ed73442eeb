import { onScopeDispose } from 'vue'

export const easeOutQuad = (time: number) => time * (2 - time)
export const easeOutCubic = (time: number) => 1 - (1 - time) ** 3

/** One per category; null where there is none. */
export type Values = Array<number | null>

/** The values on their way from the old to the new ones. */
export function getTransitionData(old: Values, now: Values, progress: number): Values {
  return now.map((to, index) => {
    if (to === null || progress === 1) return to
    // Added categories start from the last old value; what had none, at its own.
    const from = old[Math.min(index, old.length - 1)] ?? to
    return from + (to - from) * easeOutQuad(progress)
  })
}

/** Calls `step` every 16 ms until it returns false or the component ends. */
export function useSteps(step: () => boolean) {
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  return function start() {
    clearTimeout(timer)
    if (step()) timer = setTimeout(start, 16)
  }
}
