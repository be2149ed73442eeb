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
  const { busy, run, hasLeft, uncovered } = useBusy()
  useBackButton(() => busy.value)

  /** Resolves to nothing when an attachment could not be uploaded. */
  const send = <T>(text: string, request: () => Promise<T>) =>
    withLoading(text, async () => {
      if (await finishUploads()) return sendForm(request)
    }).finally(uncovered)

  return { busy, run, hasLeft, send }
}
