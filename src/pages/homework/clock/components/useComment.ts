import { computed, ref, useTemplateRef } from 'vue'
import { commentCheckins } from '@/api/checkin/checkinRecords'
import { isReplyLost } from '@/api/failure'
import { useFormSending } from '@/components/homework/useFormSending'
import { toast, withLoading } from '@/platform/dialogs'
import { deepClone } from '@/utils/deepClone'
import { useUnsavedWork } from '@/utils/page/useUnsavedWork'
import { commentRequest, newComment, type Commented, type CommentForm } from './commentRequest'

/** A sheet with the comment, where that doesn't belong to the page. */
interface Sheet {
  isOpen: () => boolean
  leave: () => unknown
}

/** A comment that is being written in the `<CommentFields ref="fields">` of the component. */
export function useComment(failed: string, { isOpen = () => true, leave }: Partial<Sheet> = {}) {
  const fields = useTemplateRef<{ isComplete(): boolean; isPending(): boolean }>('fields')
  const form = ref(newComment())
  /** What the service has, or may have, of it. */
  const sent = ref(newComment())
  const isChanged = computed(() => JSON.stringify(form.value) !== JSON.stringify(sent.value))
  const { busy, run } = useFormSending()
  const { goBack } = useUnsavedWork(
    () => isOpen() && (isChanged.value || Boolean(fields.value?.isPending())),
    { leave, isSending: () => busy.value },
  )

  /** Those of the check-in. What the teacher has chosen meanwhile stays. */
  function showMarks(marks: Pick<CommentForm, 'score' | 'isExcellent'>) {
    const { score, isExcellent } = sent.value
    const isOwn = form.value.score !== score || form.value.isExcellent !== isExcellent
    if (!isOwn) Object.assign(form.value, marks)
    Object.assign(sent.value, marks)
  }

  /** Keeps the form, unless the service has accepted it. `reload` shows what a lost reply left open. */
  const send = (commented: Commented, accepted: () => unknown, reload?: () => unknown) =>
    run(async () => {
      if (!fields.value!.isComplete()) return
      const request = commentRequest(form.value, commented)
      if (!request) return toast('请填写点评内容或选择评分')
      await withLoading('提交中', () => commentCheckins(request)).catch((error) => {
        if (isReplyLost(error)) sent.value = deepClone(form.value)
        reload?.()
        throw error
      })
      sent.value = deepClone(form.value)
      accepted()
    }, failed)

  /** For the next comment on the same check-in. */
  function clear() {
    for (const comment of [form, sent]) Object.assign(comment.value, { text: '', pictures: [] })
  }

  return { form, busy, send, showMarks, clear, goBack }
}
