import { deleteComment } from '@/api/smartGrading/teacherComments'
import type { Submission, TeacherComment } from '@/components/smartGrading/submission'
import {
  reviewedTab,
  type SubmissionList,
} from '@/pages/homework/common/components/detail/useSubmissions'
import { askModal, toast, withLoading } from '@/platform/dialogs'

/** Once the teacher has confirmed it, deletes one of her comments. The mark stays. */
export async function deleteTeacherComment(
  list: SubmissionList,
  { key }: Submission,
  { id }: TeacherComment,
) {
  if (!id) return toast('暂无可删除的点评记录')
  const answer = await askModal({
    title: '确认删除',
    content: '确定删除这条老师点评吗？删除后不可恢复。',
    confirmText: '删除',
    danger: true,
  })
  if (answer !== 'confirmed') return
  await withLoading('删除中', () => deleteComment(id))
  removeComment(list, key, id)
  toast('删除成功')
}

/** A work without any comment waits for one again. */
function removeComment(list: SubmissionList, key: string, id: string) {
  const work = list.pupils.find((submission) => submission.key === key)
  // The list may have been loaded anew meanwhile.
  if (!work?.comments.some((comment) => comment.id === id)) return
  const comments = work.comments.filter((comment) => comment.id !== id)
  const isCommented = comments.length > 0
  const changed = { ...work, comments, isCommented, level: isCommented ? work.level : '待点评' }
  if (!isCommented) list.countCommented(-1)
  const leaves = !isCommented && list.commentTab === reviewedTab
  list.pupils = list.pupils.flatMap((other) => (other !== work ? other : leaves ? [] : changed))
}
