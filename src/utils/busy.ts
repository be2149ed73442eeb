import { onScopeDispose, ref } from 'vue'
import { hideLoading } from '@/platform/dialogs'

/**
 * One action of a page at a time: a second tap does nothing, and the page is free again whichever
 * way the first one ends. A reply may come after the teacher has gone: `left()` then tells the
 * action to let everything be.
 */
export function useBusy() {
  const busy = ref(false)
  let gone = false
  onScopeDispose(() => {
    gone = true
    if (busy.value) hideLoading()
  })

  async function once(action: () => Promise<unknown>) {
    if (busy.value) return
    busy.value = true
    try {
      await action()
    } finally {
      busy.value = false
    }
  }

  return { busy, once, left: () => gone }
}
