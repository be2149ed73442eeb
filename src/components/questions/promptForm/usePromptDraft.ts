import { computed } from 'vue'
import { useEditDraft } from '@/utils/page/useEditDraft'
import { discardPictures } from '@/utils/pictures/pictureList'
import type { PromptForm } from './promptForm'
import { workIn } from './promptTabs'

/** The draft of a form with a question. Its picture may still be on its way when the app closes. */
export function usePromptDraft<T extends { name?: string; prompt: PromptForm }, Stored = undefined>(
  name: string,
) {
  const draft = useEditDraft<T, Stored>(name, {
    workOf: ({ name, prompt }) => [name, workIn(prompt)],
    discard: () => discardPictures([coverId.value]),
  })
  const coverId = computed(() => `cover_${draft.draftId.value}`)
  return { ...draft, coverId }
}
