import { onScopeDispose, readonly, shallowRef } from 'vue'

/** Something that is shown for so many milliseconds; the next one takes its place. */
export function useMomentary<T>(duration: number) {
  const current = shallowRef<T>()
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  function show(value: T | undefined) {
    clearTimeout(timer)
    current.value = value
    timer = setTimeout(() => (current.value = undefined), duration)
  }

  return { current: readonly(current), show }
}
