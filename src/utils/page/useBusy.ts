import { onScopeDispose, ref, watch } from 'vue'
import { failureMessage, isNothingFound } from '@/api/failure'
import { appEvents } from '@/platform/appEvents'
import { hideLoading, toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'

/**
 * Runs one action at a time: a second tap is ignored, and `busy` is reset however the action ends.
 * A reply may arrive after the teacher has left the page, so check `hasLeft()` before navigating or
 * showing a dialog. Work that is done ends its page: see `uncovered()`.
 */
export function useBusy() {
  const { isOnTop } = usePage()
  const busy = ref(false)
  const closed = ref(false)
  onScopeDispose(() => {
    closed.value = true
    if (busy.value) hideLoading()
  })
  const hasLeft = () => closed.value || !isOnTop()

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
      // A class was dissolved or a work deleted on another phone: the lists drop it.
      if (isNothingFound(error)) appEvents.emit('listsOutdated')
      if (failed === undefined) throw error
      // Refusals by the service are not logged: they are not bugs, and may contain secrets.
      if (error instanceof Error) console.warn(error)
      if (!hasLeft()) toast(failureMessage(error, failed))
    } finally {
      busy.value = false
    }
  }

  /**
   * Resolves once no other page covers this one, to whether it is still open. A covered page that
   * only stayed would offer again what is done. Not within `withLoading`, which would cover the other
   * page.
   */
  async function uncovered() {
    const isOver = () => closed.value || isOnTop()
    if (!isOver()) await new Promise((resolve) => watch(isOver, resolve, { once: true }))
    return !closed.value
  }

  return { busy, run, hasLeft, uncovered }
}
