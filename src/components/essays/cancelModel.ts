import { cancelModelEssay, type ModelEssayRecord } from '@/api/essays/modelEssays'
import { askModal, toast } from '@/platform/dialogs'

/** Asks the teacher first. Resolves to whether the essay has left the model essays. */
export async function cancelModel({ answerId }: ModelEssayRecord): Promise<boolean> {
  const answer = await askModal({
    title: '是否确认取消范文',
    content: '取消范文后，该范文将不再显示在作文列表中，但可以再次添加',
  })
  if (answer !== 'confirmed') return false
  await cancelModelEssay(answerId)
  toast('已取消范文')
  return true
}
