import { onScopeDispose, ref, watch } from 'vue'
import { storage } from '@/platform/storage'

/** By work: what was typed and is no picture yet. */
type TypedTexts = Record<string, string>
const key = 'typedTexts'
const openWorks = new Set<string>()

/**
 * The text typed for a work. When the app is closed or the session expires, the works may have new
 * ids afterwards: the next box that is opened then has what was typed.
 */
export function useTypedText(workId: string) {
  const text = ref<string>()
  openWorks.add(workId)
  onScopeDispose(() => openWorks.delete(workId))
  watch(text, keep)

  function recall() {
    if (text.value) return
    const all = storage.get<TypedTexts>(key) ?? {}
    const owner = workId in all ? workId : Object.keys(all).find((id) => !openWorks.has(id))
    if (owner === undefined) return
    text.value = all[owner]
    if (owner !== workId) change((texts) => delete texts[owner])
  }

  function keep(typed?: string) {
    change((texts) => {
      if (typed) texts[workId] = typed
      else delete texts[workId]
    })
  }

  return { text, recall, forget: () => keep() }
}

function change(edit: (texts: TypedTexts) => void) {
  const texts = storage.get<TypedTexts>(key) ?? {}
  edit(texts)
  storage.set(key, Object.keys(texts).length ? texts : undefined)
}
