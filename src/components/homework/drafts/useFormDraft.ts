import { onScopeDispose } from 'vue'
import { discardAttachments, hasPendingAttachments } from '@/components/attachments/drafts'
import {
  formIn,
  toStoredForm,
  type StoredForm,
} from '@/components/homework/pupilPreview/previewedForms'
import { askModal, confirmReplace, toast } from '@/platform/dialogs'
import { draftKey } from '@/platform/drafts'
import { askToLook } from '@/utils/page/askToLook'
import { holdPlace } from '@/utils/page/draftPlaces'
import { useEditDraft } from '@/utils/page/useEditDraft'
import type { Reader } from '@/utils/page/editDraftOptions'
import { useUnsavedWork } from '@/utils/page/useUnsavedWork'

interface WithAttachments {
  /** Attachments that aren't uploaded yet wait under this id, which the form gets as it begins. */
  attachmentsId: string
}

interface SavedDraft<Form> extends StoredForm<Form> {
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
  /** What a saved draft can't keep until it is used. */
  restore?: (draft: Form) => Form
  /** See `useEditDraft`. */
  workOf?: (form: Form) => unknown
  offer: string
  /** Shown when the teacher has deleted the draft. */
  declined?: string
}

const added = { addedTo: '作业列表' }
const found = '删除草稿'

/**
 * A form and its drafts. What was typed comes back by itself after an expired session or a closed
 * app, but not once the teacher has left the page: then only the draft that she saved is offered.
 */
export function useFormDraft<Form extends WithAttachments, Stored = undefined>({
  name,
  id,
  restore = (draft) => draft,
  workOf,
  ...options
}: Options<Form>) {
  const key = draftKey<SavedDraft<Form>>(options.key)
  const savedId = () => formIn(key.get())?.attachmentsId
  const copy = useEditDraft<Form, Stored>(`${name}_${id || 'new'}`, {
    workOf,
    discard({ attachmentsId }, isDone) {
      if (attachmentsId !== savedId()) discardAttachments(attachmentsId)
      else if (isDone) removeDraft()
    },
  })
  const { form, isSent } = copy
  // The saved draft keeps its own.
  useUnsavedWork(() => {
    const id = form.value?.attachmentsId
    return id !== undefined && id !== savedId() && hasPendingAttachments(id)
  })

  const closed = new Promise<void>((resolve) => onScopeDispose(resolve))
  /** Attachments, and the saved draft that has them, belong to the page that has them open. */
  async function hold(attachmentsId: string) {
    const place = await holdPlace(attachmentsId)
    void closed.then(() => place?.release())
    return place
  }

  /** Returns the form's initial value. That of a saved record has a reader. */
  async function begin(loaded: Form, { read, formOf }: Reader<Form, Stored> = {}): Promise<Form> {
    const keepAttachments = (stored: Stored) => ({
      ...formOf!(stored),
      attachmentsId: form.value!.attachmentsId,
    })
    const beginning = id ? { read, formOf: keepAttachments } : added
    await copy.hold(beginning)
    const own = copy.draftId.value
    // Its attachments don't wait among those of the saved draft; some may wait since the app closed.
    const ids = [own, `${own}_2`].filter((other) => other !== savedId())
    const fresh = { ...loaded, attachmentsId: ids.find(hasPendingAttachments) ?? ids[0] }
    const first = await copy.start(fresh, beginning)
    void hold(first.attachmentsId)
    return id || first !== fresh ? first : offerDraft(fresh)
  }

  async function offerDraft(fresh: Form): Promise<Form> {
    const draft = key.get()
    const data = formIn(draft)
    if (!draft || !data) {
      key.remove()
      return fresh
    }
    // Published on two pages, it would exist twice.
    const place = await hold(data.attachmentsId)
    if (!place) return fresh
    const isWanted = draft.isSent ? await askWhetherSent() : await askWhetherWanted()
    if (isWanted === false) {
      removeDraft()
      if (options.declined) toast(options.declined)
    }
    if (!isWanted) {
      place.release()
      return fresh
    }
    toast('已恢复草稿')
    // It is still stored: only what is changed from here on is unsaved.
    return copy.start(restore({ ...fresh, ...data }), added)
  }

  const askWhetherSent = () =>
    askToLook({
      title: '发现草稿',
      content: '草稿可能已经发布，请先到作业列表查看，没有找到再使用。',
      again: '使用草稿',
      found,
      place: added.addedTo,
      closed,
    })

  /** False: it is to be deleted. */
  async function askWhetherWanted() {
    const question = { title: '发现草稿', content: options.offer, confirmText: '使用草稿' }
    const answer = await askModal({ ...question, cancelText: '暂不使用', deleteText: found })
    return answer === 'confirmed' || (answer === 'deleted' ? false : undefined)
  }

  function sendForm<T>(request: (form: Form, stored: Stored) => Promise<T>): Promise<T> {
    const sending = copy.send(request)
    markDraft()
    return sending.finally(markDraft)
  }

  function markDraft() {
    const draft = key.get()
    if (draft?.data?.attachmentsId !== form.value!.attachmentsId) return
    key.set({ ...draft, isSent: isSent.value })
  }

  async function saveDraft() {
    const data = form.value!
    const replaced = savedId()
    const isOther = replaced !== undefined && replaced !== data.attachmentsId
    if (isOther && !(await confirmReplace('会覆盖上次的草稿'))) return
    if (!key.set({ ...toStoredForm(data), isSent: isSent.value })) return toast('草稿保存失败')
    if (isOther) void discardUnused(replaced)
    copy.clearCopy()
    toast('草稿已保存')
  }

  /** Another page may still have the form that the draft was saved from. */
  async function discardUnused(attachmentsId: string) {
    const place = await hold(attachmentsId)
    if (place) discardAttachments(attachmentsId)
  }

  function removeDraft() {
    const attachmentsId = savedId()
    key.remove()
    if (attachmentsId) discardAttachments(attachmentsId)
  }

  return { form, begin, saveDraft, sendForm }
}
