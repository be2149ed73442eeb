import { throwUnsent } from '@/api/failure'
import { commentWork, commentWorks, deleteComment } from '@/api/smartGrading/teacherComments'
import type { Submission } from '@/components/smartGrading/submission'
import { isSame } from '@/utils/mergeEdits'
import { saysSame, toRecordComment, withLatestMarks, type CommentForm } from './commentForm'

interface Commented {
  /** All works as they are now: a colleague may have commented on some meanwhile. */
  everyWork: () => Promise<Submission[]>
  /** Without it, the comment is for all that are picked. */
  submission?: Submission
  picked: string[]
  /** As it was sent before without a reply. */
  earlier?: CommentForm
}

/** Resolves to what the teacher is told. */
export async function sendComment(
  form: CommentForm,
  { everyWork, submission, picked, earlier }: Commented,
): Promise<string> {
  const works = await everyWork().catch(throwUnsent)
  if (submission) {
    const { answerId } = submission
    const latest = works.find((work) => work.answerId === answerId) ?? submission
    const older = submission.comments.map(({ id }) => id)
    const arrived =
      earlier && latest.comments.find((one) => saysSame(one, earlier) && !older.includes(one.id))
    if (arrived && isSame(earlier, form)) return '点评已提交'
    // The service may have left out its id.
    if (arrived?.id) await deleteComment(arrived.id)
    await commentWork(answerId, toRecordComment(withLatestMarks(form, latest)))
    return '点评已提交'
  }
  // Others were deleted since they were picked.
  const isCommented = new Map(works.map((work) => [work.answerId, work.isCommented]))
  const ids = picked.filter((id) => isCommented.get(id) === false)
  const done = picked.filter((id) => isCommented.get(id)).length
  const others = done ? `${done}人刚刚已有点评，没有重复点评` : ''
  if (!ids.length) throwUnsent({ msg: others || '所选作业已被删除' })
  // A work keeps its mark when its comment is deleted.
  const marked = ids.flatMap(
    (id) => works.find((work) => work.answerId === id && (work.score || work.isExcellent)) ?? [],
  )
  for (const work of marked) {
    await commentWork(work.answerId, toRecordComment(withLatestMarks(form, work)))
  }
  const unmarked = ids.filter((id) => !marked.some(({ answerId }) => answerId === id))
  if (unmarked.length)
    await commentWorks(unmarked, { ...toRecordComment(form), isExcellent: false })
  return [`已点评${ids.length}人`, others].filter(Boolean).join('，')
}
