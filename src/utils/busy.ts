import { onScopeDispose, ref } from 'vue'
import { hideLoading } from '@/platform/dialogs'
import { topRoute, usePage } from '@/platform/pages'

/**
 * One action of a page at a time: a second tap does nothing, and the page is free again whichever
 * way the first one ends. A reply may come when the teacher has gone back or opened another page:
 * `left()` then tells the action to let him be.
 */
export function useBusy() {
  const { route } = usePage()
  const busy = ref(false)
  let closed = false
  onScopeDispose(() => {
    closed = true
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

  return { busy, once, left: () => closed || topRoute() !== route }
}
