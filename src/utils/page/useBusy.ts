import { onScopeDispose, ref, watch } from 'vue'
import { failureMessage } from '@/api/failure'
import { hideLoading, toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'

/**
 * Runs one action at a time: a second tap is ignored, and `busy` is reset however the action ends.
 * A reply may arrive after the teacher has left the page, so check `hasLeft()` before navigating or
 * showing a dialog, and end the page with `endPage`.
 */
export function useBusy() {
  const { isOnTop } = usePage()
  const busy = ref(false)
  let closed = false
  let stopWaiting = () => {}
  onScopeDispose(() => {
    closed = true
    stopWaiting()
    if (busy.value) hideLoading()
  })
  const hasLeft = () => closed || !isOnTop()

  /**
   * With `failed`, an error is shown as a toast (the service's message, else `failed`); without it,
   * it is rethrown.
   */
  async function run(action: () => Promise<unknown>, failed?: string) {
    if (busy.value) return
    busy.value = true
    try {
      await action()
    } catch (error) {
      if (failed === undefined) throw error
      // Refusals by the service are not logged: they are not bugs, and may contain secrets.
      if (error instanceof Error) console.warn(error)
      if (!hasLeft()) toast(failureMessage(error, failed))
    } finally {
      busy.value = false
    }
  }

  /**
   * Takes the step that leads away from the page once its work is done. While another page covers
   * this one, the step waits until the teacher returns: what is done must not be there to do again.
   */
  async function endPage(step: () => unknown) {
    if (closed) return
    if (isOnTop()) await step()
    else stopWaiting = watch(isOnTop, () => step(), { once: true })
  }

  return { busy, run, hasLeft, endPage }
}
