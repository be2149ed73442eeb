import { computed } from 'vue'
import { useEditDraft } from '@/utils/page/useEditDraft'
import { discardPictures } from '@/utils/pictures/pictureList'
import type { PromptForm } from './promptForm'
import { workIn } from './promptTabs'

/** The draft of a form with a question. Its picture may still be on its way when the app closes. */
export function usePromptDraft<T extends { prompt: PromptForm }, Stored = undefined>(
  name: string,
  isNew: boolean,
) {
  const draft = useEditDraft<T, Stored>(name, {
    workOf: (form) => ({ ...form, prompt: workIn(form.prompt, isNew) }),
    discard: () => discardPictures([coverId.value]),
  })
  const coverId = computed(() => `cover_${draft.draftId.value}`)
  return { ...draft, coverId }
}
