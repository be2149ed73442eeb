import { onScopeDispose } from 'vue'

export const easeOutQuad = (time: number) => time * (2 - time)
export const easeOutCubic = (time: number) => 1 - (1 - time) ** 3

type Values = Array<number | null>

/** The values on their way from the old to the new ones. A missing value counts as 0. */
export function getTransitionData(old: Values, now: Values, progress: number): number[] {
  return now.map((value, index) => {
    const to = value ?? 0
    // Added categories start from the last old value, an added dataset at its own values.
    const from = old.length ? (old[Math.min(index, old.length - 1)] ?? 0) : to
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
