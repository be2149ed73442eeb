import { navigateBackOrHome } from '@/platform/pages'
import { useEditDraft } from '@/utils/page/useEditDraft'
import { discardPictures } from '@/utils/pictures/pictureList'

/** The draft of a form with a question. Its picture may still be on its way when the app closes. */
export function usePromptDraft<T>(name: string) {
  const coverId = `cover_${name}`
  const { form, start: restore, clearDraft } = useEditDraft<T>(name, () => leave())

  /** Returns the form's initial value. Without a draft, the pictures of an earlier visit go too. */
  function start(record: T): T {
    const first = restore(record)
    if (first === record) discardPictures([coverId])
    return first
  }

  /** Leaves without the picture's file: it is saved by now, or given up. */
  async function leave(navigate: () => Promise<unknown> = navigateBackOrHome) {
    discardPictures([coverId])
    await navigate()
  }

  return { form, start, clearDraft, leave, coverId }
}
