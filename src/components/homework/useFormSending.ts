import { withLoading } from '@/platform/dialogs'
import { useBackButton } from '@/platform/pages'
import { useBusy } from '@/utils/page/useBusy'

type Sender<Given extends unknown[]> = <T>(request: (...given: Given) => Promise<T>) => Promise<T>

/**
 * Sends a form, with its attachments if it has any. The page cannot be left meanwhile: that would
 * lose the form if the request fails. If another page covers it, the form goes on when it is back.
 */
export function useFormSending<Given extends unknown[] = []>(
  finishUploads = async () => true,
  /** That of the form's copy, if it has one: see `useEditDraft`. */
  sendForm: Sender<Given> = (request) => request(...([] as unknown[] as Given)),
) {
  const { busy, run, hasLeft, uncovered } = useBusy()
  useBackButton(() => busy.value)

  /** Resolves to nothing when an attachment could not be uploaded. */
  const send = <T>(text: string, request: (...given: Given) => Promise<T>) =>
    withLoading(text, async () => {
      if (await finishUploads()) return sendForm(request)
    }).finally(uncovered)

  return { busy, run, hasLeft, send }
}
