import { askModal, toast } from '@/platform/dialogs'
import type { OverviewPupil, PupilList } from './usePupilList'

/** Once the teacher has confirmed it, deletes a pupil's work. The pupil can then hand in again. */
export async function deleteWork<Pupil extends OverviewPupil>(
  list: PupilList<Pupil>,
  { name, answerId }: OverviewPupil,
  request: (answerId: string) => Promise<unknown>,
) {
  const content = `您需要删除${name ?? ''}的作业吗？删除后可以重新提交`
  if ((await askModal({ title: '提示', content, danger: true })) !== 'confirmed') return
  await request(answerId!)
  void list.load({ thenReport: true })
  toast('已删除')
}
