import { onScopeDispose } from 'vue'

/** Runs a search half a second after the last change of its text, or at once. */
export function useSearchDelay(search: () => unknown) {
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  function searchSoon() {
    clearTimeout(timer)
    timer = setTimeout(search, 500)
  }

  function searchNow() {
    clearTimeout(timer)
    search()
  }

  return { searchSoon, searchNow }
}
