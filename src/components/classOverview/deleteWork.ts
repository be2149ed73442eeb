import { askModal, toast, type ModalOptions } from '@/platform/dialogs'

/** Loaded anew once a work is gone. */
export interface WorkList {
  load: () => unknown
}

/** For homework that says it otherwise. */
interface Texts {
  question: ModalOptions
  done: string
}

/** Once the teacher has confirmed it, deletes a pupil's work. The pupil can then hand in again. */
export async function deleteWork(
  list: WorkList,
  { name, answerId }: { name?: string | null; answerId?: string | null },
  request: (answerId: string) => Promise<unknown>,
  texts?: Texts,
) {
  const content = `您需要删除${name ?? ''}的作业吗？删除后可以重新提交`
  const question = texts?.question ?? { title: '提示', content }
  if ((await askModal({ ...question, danger: true })) !== 'confirmed') return
  await request(answerId!)
  void list.load()
  toast(texts?.done ?? '已删除')
}
