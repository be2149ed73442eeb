/*
 * Opens the comment sheet for one work or for the picked ones, with one batch and one store of
 * quick comments shared by every opening. Once a sheet reports that it has sent, the counts are
 * moved, the picking ends and the list loads again.
 */
import { useFreshPopup } from '@/components/ui/useFreshPopup'
import type { Submission } from '@/components/smartGrading/submission'
import type { SubmissionList } from '@/pages/homework/common/components/detail/useSubmissions'
import { toast } from '@/platform/dialogs'
import CommentSheet from './CommentSheet.vue'
import { createQuickComments } from './quickComments'
import { useBatch } from './useBatch'

/** What the teacher says about the works of a list: about one, or about many at once. */
export function useComments(list: SubmissionList, homeworkId: string) {
  const batch = useBatch(list)
  const quickComments = createQuickComments()
  const { Popup, openPopup } = useFreshPopup()

  function commentOn(submission: Submission) {
    if (!submission.answerId) return toast('暂无可点评的提交记录')
    openPopup(CommentSheet, {
      homeworkId,
      submission,
      batch,
      quickComments,
      onSent: () => sent(submission.isCommented ? 0 : 1),
    })
  }

  function commentOnPicked() {
    if (!batch.ids.length) return toast('请先选择学生')
    openPopup(CommentSheet, {
      homeworkId,
      batch,
      quickComments,
      // Read only on sending, before `stop` empties the ids.
      onSent: () => sent(batch.ids.length),
    })
  }

  // Counting comes before loading, since a searched list keeps the known split: [2, 1] must be [1,
  // 2] by then.
  function sent(count: number) {
    list.countCommented(count)
    batch.stop()
    void list.load()
  }

  return { batch, Popup, commentOn, commentOnPicked }
}
