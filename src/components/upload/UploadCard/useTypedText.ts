import { onScopeDispose, ref, watch } from 'vue'
import { userKey } from '@/platform/storage'

/** Typed text that is not converted to a picture yet, by work id. */
type TypedTexts = Record<string, string>
const key = userKey<TypedTexts>('typedTexts')
const openWorks = new Set<string>()

/**
 * The draft of the text typed for a work. After a restart or an expired session the works may have
 * new ids; the next text box that opens then adopts an orphaned draft.
 */
export function useTypedText(workId: string) {
  const text = ref<string>()
  openWorks.add(workId)
  onScopeDispose(() => openWorks.delete(workId))
  watch(text, saveDraft)

  function restoreDraft() {
    if (text.value) return
    const all = key.get() ?? {}
    const owner = workId in all ? workId : Object.keys(all).find((id) => !openWorks.has(id))
    if (owner === undefined) return
    text.value = all[owner]
    if (owner !== workId) change((texts) => delete texts[owner])
  }

  function saveDraft(typed?: string) {
    change((texts) => {
      if (typed) texts[workId] = typed
      else delete texts[workId]
    })
  }

  return { text, restoreDraft, clearDraft: () => saveDraft() }
}

function change(edit: (texts: TypedTexts) => void) {
  const texts = key.get() ?? {}
  edit(texts)
  if (Object.keys(texts).length) key.set(texts)
  else key.remove()
}
