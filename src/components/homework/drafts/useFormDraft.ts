import { discardAttachments } from '@/components/attachments/drafts'
import { askModal, toast } from '@/platform/dialogs'
import { draftKey } from '@/platform/drafts'
import { useEditDraft } from '@/utils/page/useEditDraft'

interface WithAttachments {
  /** Attachments that aren't uploaded yet wait under this id. */
  attachmentsId: string
}

/** Earlier versions of the app have stored other forms. */
const version = 2

interface SavedDraft<Form> {
  version: typeof version
  /** In milliseconds. */
  savedAt: number
  data: Form
  /** It may have been published: unlike the form's own copy, it lasts until the teacher decides. */
  isSent?: boolean
}

interface Options<Form> {
  /** Says what is edited: `smartHomework`. */
  name: string
  /** Of the record that is edited; empty for a new one, which alone has a saved draft. */
  id: string
  /** Where "存草稿" stores a new form. */
  key: string
  /** What a saved draft needs after a while. */
  renew?: (form: Form) => Form
  offer: string
  /** Shown when the teacher doesn't want the draft. */
  declined?: string
}

const sentText = '草稿可能已经发布，请先到作业列表查看，没有找到再使用。'

/**
 * A form and its drafts. What was typed comes back by itself after an expired session or a closed
 * app, but not once the teacher has left the page: then only the draft that she saved is offered.
 */
export function useFormDraft<Form extends WithAttachments>({
  name,
  id,
  renew = (form) => form,
  ...options
}: Options<Form>) {
  const key = draftKey<SavedDraft<Form>>(options.key)
  const savedId = () => key.get()?.data?.attachmentsId
  const { form, start, send, isSent, clearDraft } = useEditDraft<Form>(`${name}_${id || 'new'}`, {
    discard({ attachmentsId }, isDone) {
      if (attachmentsId !== savedId()) discardAttachments(attachmentsId)
      else if (isDone) removeDraft()
    },
  })
  /** Where a new form's attachments wait for their upload: not among those of the saved draft. */
  const newAttachmentsId = () => [`${name}_1`, `${name}_2`].find((other) => other !== savedId())!

  /** Returns the form's initial value; for `state` see `useEditDraft`. */
  async function begin(fresh: Form, state?: unknown): Promise<Form> {
    const first = await start(fresh, id ? { state } : { addedTo: '作业列表' })
    return id || first !== fresh ? first : offerDraft(fresh)
  }

  async function offerDraft(fresh: Form): Promise<Form> {
    const draft = key.get()
    if (!draft) return fresh
    if (draft.version !== version) {
      removeDraft()
      toast('旧版本保存的草稿已无法使用')
      return fresh
    }
    const answer = await askModal({
      title: '发现草稿',
      content: draft.isSent ? sentText : options.offer,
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
    return renew({ ...fresh, ...draft.data })
  }

  function sendForm<T>(request: () => Promise<T>): Promise<T> {
    const sending = send(request)
    markDraft()
    return sending.finally(markDraft)
  }

  function markDraft() {
    const draft = key.get()
    if (draft?.data?.attachmentsId !== form.value!.attachmentsId) return
    key.set({ ...draft, isSent: isSent.value })
  }

  function saveDraft() {
    const data = form.value!
    const replaced = savedId()
    const draft = { version, savedAt: Date.now(), data, isSent: isSent.value } as const
    if (!key.set(draft)) return toast('草稿保存失败')
    if (replaced && replaced !== data.attachmentsId) discardAttachments(replaced)
    clearDraft()
    toast('草稿已保存')
  }

  function removeDraft() {
    const attachmentsId = savedId()
    key.remove()
    if (attachmentsId) discardAttachments(attachmentsId)
  }

  return { form, newAttachmentsId, begin, saveDraft, sendForm }
}
