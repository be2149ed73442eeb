import { askModal, toast } from '@/platform/dialogs'

/** Before a batch is deleted, which takes its works along. */
export const batchDeletion = (works: number) =>
  `是否确认删除这一批的${works}份作业和批改结果？删除后不可恢复`

/** Resolves to whether the record was deleted. */
export async function confirmDelete(question: string, remove: () => Promise<unknown>) {
  if ((await askModal({ content: question, danger: true })) !== 'confirmed') return false
  await remove()
  toast('已删除')
  return true
}
