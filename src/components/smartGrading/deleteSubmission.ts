import { deleteSmartWork } from '@/api/smartGrading/smartSubmissions'
import { deleteWork, type WorkList } from '@/components/classOverview/deleteWork'
import { toast, withLoading } from '@/platform/dialogs'

interface Work {
  /** The pupil's. */
  name?: string | null
  answerId?: string | null
}

/** Once the teacher has confirmed it, deletes what a pupil has handed in. */
export async function deleteSubmission(list: WorkList, work: Work) {
  if (!work.answerId) return toast('暂无可删除的提交记录')
  const question = {
    title: '确认删除',
    content: `确定删除${work.name || '该学生'}的提交记录吗？删除后不可恢复。`,
    confirmText: '删除',
  }
  const request = (answerId: string) => withLoading('删除中', () => deleteSmartWork(answerId))
  await deleteWork(list, work, request, { question, done: '删除成功' })
}
