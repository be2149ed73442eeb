import { computed, ref, watch, type Ref } from 'vue'
import { askModal, dialogs, toast } from '@/platform/dialogs'
import { draftKey } from '@/platform/drafts'
import { useBackButton, usePage } from '@/platform/pages'

interface Draft<T> {
  version: 1
  savedAt: number
  data: T
}

/**
 * Stores a form's unsaved changes as a draft, which the form of the same `name` restores after an
 * expired session or a closed app. Going back asks for confirmation, discards the draft and calls
 * `leave`. Without `leave`, going back is not intercepted and the draft stays.
 */
export function useEditDraft<T>(name: string, leave?: () => unknown) {
  const key = draftKey<Draft<T>>(`editDraft_${name}`)
  const { isOnTop } = usePage()
  const form = ref() as Ref<T | undefined>
  /** The saved record as JSON, to detect changes. */
  const stored = ref<string>()
  const isChanged = computed(
    () => form.value !== undefined && JSON.stringify(form.value) !== stored.value,
  )

  /** Takes the loaded record and returns the form's initial value: the draft, if there is one. */
  function start(record: T): T {
    stored.value = JSON.stringify(record)
    const draft = key.get()
    if (draft?.version !== 1 || draft.data === undefined) return record
    if (JSON.stringify(draft.data) === stored.value) return record
    toast('已恢复上次没有保存的修改')
    return draft.data
  }

  watch(
    form,
    (data) => {
      if (data === undefined) return
      if (isChanged.value) key.set({ version: 1, savedAt: Date.now(), data })
      else key.remove()
    },
    { deep: true },
  )

  let exitModal: (typeof dialogs.modals)[0] | undefined

  /** Deletes the draft, after the changes were saved or discarded. */
  function clearDraft() {
    stored.value = JSON.stringify(form.value)
    key.remove()
    // The save finished while the confirmation was open, so close it.
    if (exitModal && exitModal === dialogs.modals[0]) exitModal.answer('dismissed')
  }

  async function goBack() {
    if (isChanged.value) {
      const content = '修改还没有保存，确定要退出吗？'
      const answer = askModal({ title: '确认退出', content, danger: true })
      exitModal = dialogs.modals.at(-1)
      if ((await answer) !== 'confirmed' || !isOnTop()) return
      clearDraft()
    }
    await leave?.()
  }
  useBackButton(() => leave && isChanged.value, goBack)

  return { form, start, clearDraft, goBack }
}
