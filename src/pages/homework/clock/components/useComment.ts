import { useTemplateRef } from 'vue'
import { commentCheckins } from '@/api/checkin/checkinRecords'
import { useFormSending } from '@/components/homework/useFormSending'
import { toast, withLoading } from '@/platform/dialogs'
import { useEditDraft } from '@/utils/page/useEditDraft'
import { discardPictures } from '@/utils/pictures/pictureList'
import {
  commentRequest,
  newComment,
  type Commented,
  type CommentForm,
  type Marks,
} from './commentRequest'

/** A comment that is being written in the `<CommentFields ref="fields">` of the component. */
export function useComment(name: string, failed: string, { inSheet }: { inSheet?: boolean } = {}) {
  const fields = useTemplateRef<{ isComplete(): boolean; isPending(): boolean }>('fields')
  const { form, draftId, start, isOpen, ...draft } = useEditDraft<CommentForm>(
    `checkinComment_${name}`,
    {
      inSheet,
      discard: () => discardPictures([draftId.value]),
      // A mark is soon there again.
      workOf: ({ text, pictures }) => [text, pictures],
      isPending: () => Boolean(fields.value?.isPending()),
    },
  )
  const { busy, run } = useFormSending()

  /** A new comment, or the one that a closed app has left. */
  async function begin(marks?: Marks) {
    form.value = await start(newComment(marks), { addedTo: '打卡详情' })
  }

  /** Keeps the form, unless the service has accepted it. */
  const send = (commented: Commented, accepted: () => unknown) =>
    run(async () => {
      if (!fields.value!.isComplete()) return
      const request = commentRequest(form.value!, commented)
      if (!request) return toast('请填写点评内容或选择评分')
      await withLoading('提交中', () => draft.send(() => commentCheckins(request)))
      await accepted()
    }, failed)

  return { form, draftId, busy, begin, send, isOpen }
}
