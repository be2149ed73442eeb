import { isNothingFound } from '@/api/failure'
import { appEvents } from '@/platform/appEvents'
import { withLoading } from '@/platform/dialogs'
import { useBackButton } from '@/platform/pages'
import { useBusy } from '@/utils/page/useBusy'

/**
 * Sends a form, with its attachments if it has any. The page cannot be left meanwhile: that would
 * lose the form if the request fails. If another page covers it, the form goes on when it is back.
 */
export function useFormSending(
  finishUploads = async () => true,
  /** That of the form's copy, if it has one: see `useEditDraft`. */
  sendForm = <T>(request: () => Promise<T>) => request(),
) {
  const { busy, run: runOnce, hasLeft, uncovered } = useBusy()
  const run: typeof runOnce = (action, failed) => runOnce(() => action().catch(tellMissing), failed)
  const stay = () => {}
  useBackButton(() => busy.value, stay)

  /** Resolves to nothing when an attachment could not be uploaded. */
  const send = <T>(text: string, request: () => Promise<T>) =>
    withLoading(text, async () => {
      if (await finishUploads()) return sendForm(request)
    }).finally(uncovered)

  return { busy, run, hasLeft, send }
}

/** One of the chosen classes was dissolved on another phone: the form's list then drops it. */
function tellMissing(error: unknown): never {
  if (isNothingFound(error)) appEvents.emit('listsOutdated')
  throw error
}
