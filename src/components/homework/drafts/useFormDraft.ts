import { discardAttachments } from '@/components/attachments/drafts'
import {
  formIn,
  toStoredForm,
  type StoredForm,
} from '@/components/homework/pupilPreview/previewedForms'
import { askModal, toast } from '@/platform/dialogs'
import { onPageUnload } from '@/platform/pages'
import type { StorageKey } from '@/platform/storage'
import { useUserStore } from '@/stores/modules/user'
import { useEditDraft } from '@/utils/page/useEditDraft'

interface WithAttachments {
  /** Attachments that aren't uploaded yet wait under this id. */
  attachmentsId: string
}

interface Options<Form, Data> {
  /** Says what is edited: `smartHomework`. */
  name: string
  /** Of the record that is edited; empty for a new one, which alone has a saved draft. */
  id: string
  /** Where "存草稿" stores a new form. */
  key: StorageKey<StoredForm<Data>>
  toData: (form: Form) => Data
  /** A new form with what a draft has stored. */
  restore: (fresh: Form, data: Data, savedAt: number) => Form
  offer: string
  /** Shown when the teacher doesn't want the draft. */
  declined?: string
  /** A draft that another version of the app has stored stays. */
  keepsForeign?: boolean
}

/**
 * A form and its drafts. What was typed comes back by itself after an expired session or a closed
 * app, but not once the teacher has left the page: then only the draft that she saved is offered.
 */
export function useFormDraft<Form extends WithAttachments, Data extends Partial<WithAttachments>>({
  name,
  id,
  key,
  ...options
}: Options<Form, Data>) {
  const { form, start, clearDraft } = useEditDraft<Form>(`${name}_${id || 'new'}`)
  const user = useUserStore()
  const savedId = () => key.get()?.data?.attachmentsId
  /** Where a new form's attachments wait for their upload: not among those of the saved draft. */
  const newAttachmentsId = () => [`${name}_1`, `${name}_2`].find((other) => other !== savedId())!

  onPageUnload(() => {
    if (!user.isLogin) return
    clearDraft()
    const attachmentsId = form.value?.attachmentsId
    if (attachmentsId && attachmentsId !== savedId()) discardAttachments(attachmentsId)
  })

  /** Returns the form's initial value. */
  async function begin(fresh: Form): Promise<Form> {
    const first = start(fresh)
    return id || first !== fresh ? first : offerDraft(fresh)
  }

  async function offerDraft(fresh: Form): Promise<Form> {
    const stored = key.get()
    const data = formIn(stored)
    if (!stored || !data) {
      if (!options.keepsForeign) key.remove()
      return fresh
    }
    const answer = await askModal({
      title: '发现草稿',
      content: options.offer,
      confirmText: '使用',
      cancelText: '不使用',
      danger: 'cancel',
    })
    if (answer === 'refused') {
      removeDraft()
      if (options.declined) toast(options.declined)
    }
    if (answer !== 'confirmed') return fresh
    toast('已恢复草稿')
    return start(options.restore(fresh, data, stored.savedAt))
  }

  function saveDraft() {
    const { attachmentsId } = form.value!
    const replaced = savedId()
    if (!key.set(toStoredForm(options.toData(form.value!)))) return toast('草稿保存失败')
    if (replaced && replaced !== attachmentsId) discardAttachments(replaced)
    clearDraft()
    toast('草稿已保存')
  }

  function removeDraft() {
    const attachmentsId = savedId()
    key.remove()
    if (attachmentsId) discardAttachments(attachmentsId)
  }

  /** A draft that the teacher has not taken up is of another form, and stays. */
  function endDraft() {
    if (savedId() === form.value?.attachmentsId) removeDraft()
  }

  return { form, newAttachmentsId, begin, saveDraft, endDraft }
}
