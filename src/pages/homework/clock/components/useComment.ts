import { useTemplateRef } from 'vue'
import { commentCheckins, type CheckinComment } from '@/api/checkin/checkinRecords'
import { throwUnsent } from '@/api/failure'
import { useFormSending } from '@/components/homework/useFormSending'
import { toast, withLoading } from '@/platform/dialogs'
import { useEditDraft } from '@/utils/page/useEditDraft'
import { discardPictures } from '@/utils/pictures/pictureList'
import {
  commentRequest,
  newComment,
  withLatestMarks,
  withoutSaid,
  type Commented,
  type CommentForm,
  type Marks,
} from './commentRequest'

interface Sending {
  /** Reads what a colleague may have changed meanwhile. */
  refresh: () => Promise<unknown>
  commented: () => Commented
  /** What has been said about the check-in by now. */
  comments?: () => CheckinComment[]
  accepted: () => unknown
  /** Shows what a lost reply left open. */
  reload: () => unknown
}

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
    const record = newComment(marks)
    const left = await start(record, { addedTo: '历史点评', looksFirst: !inSheet })
    form.value = withLatestMarks(left, record.former)
  }

  /** Those of the check-in. What the teacher has chosen meanwhile stays. */
  async function showMarks(marks: Marks) {
    if (form.value) form.value = withLatestMarks(form.value, marks)
    else await begin(marks)
  }

  /** Keeps the form, unless the service has accepted it. */
  const send = ({ refresh, commented, comments, accepted, reload }: Sending) =>
    run(async () => {
      if (!fields.value!.isComplete()) return
      if (!commentRequest(form.value!, commented())) return toast('请填写点评内容或选择评分')
      const request = async (_: CommentForm, __: undefined, earlier?: CommentForm) => {
        await refresh().catch(throwUnsent)
        const left = withoutSaid(form.value!, comments?.() ?? [], earlier)
        const rest = commentRequest(left, commented())
        if (rest) await commentCheckins(rest)
      }
      await withLoading('提交中', () => draft.send(request)).catch((error) => {
        reload()
        throw error
      })
      await accepted()
    }, failed)

  return { form, draftId, busy, begin, send, showMarks, isOpen }
}
