import { onScopeDispose, ref } from 'vue'
import { failureMessage } from '@/api/failure'
import { hideLoading, toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'

/**
 * One action of a page at a time: a second tap does nothing, and the page is free again whichever
 * way the first one ends. A reply may come when the teacher has gone back or opened another page:
 * `hasLeft()` then tells the action to let him be.
 */
export function useBusy() {
  const { isOnTop } = usePage()
  const busy = ref(false)
  let closed = false
  onScopeDispose(() => {
    closed = true
    if (busy.value) hideLoading()
  })
  const hasLeft = () => closed || !isOnTop()

  /** When the action fails, the teacher is told why: in the service's words, else in `failed`. */
  async function run(action: () => Promise<unknown>, failed?: string) {
    if (busy.value) return
    busy.value = true
    try {
      await action()
    } catch (error) {
      if (failed === undefined) throw error
      // What the service refuses is no fault of the app, and its reply may hold secrets.
      if (error instanceof Error) console.warn(error)
      if (!hasLeft()) toast(failureMessage(error, failed))
    } finally {
      busy.value = false
    }
  }

  return { busy, run, hasLeft }
}
