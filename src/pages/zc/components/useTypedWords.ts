import { onScopeDispose, ref, watch } from 'vue'
import { draftKey } from '@/platform/drafts'
import { useLeaving } from '@/utils/page/useLeaving'

/**
 * Words that the teacher types, until they are looked up and become a part of her question. A closed
 * app keeps them under the `draftId` of that.
 */
export function useTypedWords(draftId: () => string) {
  const hasLeft = useLeaving()
  const key = () => draftKey<string>(`typedWords_${draftId()}`)
  const text = ref('')
  watch(text, (typed) => (typed ? key().set(typed) : key().remove()))
  onScopeDispose(() => hasLeft() && key().remove())

  return { text, restore: () => (text.value ||= key().get() ?? '') }
}
