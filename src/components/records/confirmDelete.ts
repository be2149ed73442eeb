import { askModal, toast } from '@/platform/dialogs'

/** Resolves to whether the record was deleted. */
export async function confirmDelete(question: string, remove: () => Promise<unknown>) {
  if ((await askModal({ content: question, danger: true })) !== 'confirmed') return false
  await remove()
  toast('已删除')
  return true
}
