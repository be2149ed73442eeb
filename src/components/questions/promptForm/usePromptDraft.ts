import { navigateBackOrHome } from '@/platform/pages'
import { useEditDraft } from '@/utils/page/useEditDraft'
import { discardPictures } from '@/utils/pictures/pictureList'

/** The draft of a form with a question. Its picture may still be on its way when the app closes. */
export function usePromptDraft<T>(name: string) {
  const coverId = `cover_${name}`
  const { form, start, clearDraft } = useEditDraft<T>(name, leave)

  /** Goes back without the picture, which is saved by now or given up. */
  async function leave() {
    discardPictures([coverId])
    await navigateBackOrHome()
  }

  return { form, start, clearDraft, leave, coverId }
}
