import { ref, useTemplateRef } from 'vue'
import { commentCheckins } from '@/api/checkin/checkinRecords'
import { useFormSending } from '@/components/homework/useFormSending'
import { toast, withLoading } from '@/platform/dialogs'
import { commentRequest, newComment, type Commented } from './commentRequest'

/** A comment that is being written in the `<CommentFields ref="fields">` of the component. */
export function useComment(failed: string) {
  const fields = useTemplateRef<{ isComplete(): boolean }>('fields')
  const form = ref(newComment())
  const { busy, run } = useFormSending()

  /** Keeps the form, unless the service has accepted it. `reload` shows what a lost reply left open. */
  const send = (commented: Commented, accepted: () => unknown, reload?: () => unknown) =>
    run(async () => {
      if (!fields.value!.isComplete()) return
      const request = commentRequest(form.value, commented)
      if (!request) return toast('请填写点评内容或选择评分')
      await withLoading('提交中', () => commentCheckins(request)).catch((error) => {
        reload?.()
        throw error
      })
      accepted()
    }, failed)

  return { form, busy, send }
}
