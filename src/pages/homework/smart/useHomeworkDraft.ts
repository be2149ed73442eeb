import { discardAttachments } from '@/components/attachments/drafts'
import { formIn, toStoredForm } from '@/components/homework/pupilPreview/previewedForms'
import { askModal, toast } from '@/platform/dialogs'
import { onPageUnload } from '@/platform/pages'
import { useUserStore } from '@/stores/modules/user'
import { useEditDraft } from '@/utils/page/useEditDraft'
import { createDraftKey, restoredForm, type SmartHomeworkDraft } from './homeworkDraft'

/**
 * The form and its drafts. What was typed comes back by itself after an expired session or a closed
 * app, but not once the teacher has left the page: then only the draft that she saved is offered.
 */
export function useHomeworkDraft(homeworkId: string) {
  const { form, start, clearDraft } = useEditDraft<SmartHomeworkDraft>(
    `smartHomework_${homeworkId || 'new'}`,
  )
  const user = useUserStore()
  const savedId = () => createDraftKey.get()?.data?.attachmentsId
  /** Where a new form's attachments wait for their upload: not among those of the saved draft. */
  const newAttachmentsId = () =>
    ['smartHomework_1', 'smartHomework_2'].find((id) => id !== savedId())!

  onPageUnload(() => {
    if (!user.isLogin) return
    clearDraft()
    const id = form.value?.attachmentsId
    if (id && id !== savedId()) discardAttachments(id)
  })

  /** Returns the form's initial value. */
  async function begin(fresh: SmartHomeworkDraft): Promise<SmartHomeworkDraft> {
    const first = start(fresh)
    return homeworkId || first !== fresh ? first : offerDraft(fresh)
  }

  async function offerDraft(fresh: SmartHomeworkDraft): Promise<SmartHomeworkDraft> {
    const data = formIn(createDraftKey.get())
    if (!data) {
      createDraftKey.remove()
      return fresh
    }
    const answer = await askModal({
      title: '发现草稿',
      content: '检测到上次保存的AI批改作业草稿，是否使用？',
      confirmText: '使用',
      cancelText: '不使用',
      danger: 'cancel',
    })
    if (answer === 'refused') {
      removeDraft()
      toast('已清除草稿')
    }
    if (answer !== 'confirmed') return fresh
    toast('已恢复草稿')
    return start(restoredForm(fresh, data, Date.now()))
  }

  function saveDraft(data: SmartHomeworkDraft) {
    const replaced = savedId()
    if (!createDraftKey.set(toStoredForm(data))) return toast('草稿保存失败')
    if (replaced && replaced !== data.attachmentsId) discardAttachments(replaced)
    clearDraft()
    toast('草稿已保存')
  }

  function removeDraft() {
    const id = savedId()
    createDraftKey.remove()
    if (id) discardAttachments(id)
  }

  /** A draft that the teacher has not taken up is of another homework, and stays. */
  function endDraft() {
    if (savedId() === form.value?.attachmentsId) removeDraft()
  }

  return { form, newAttachmentsId, begin, saveDraft, endDraft }
}
