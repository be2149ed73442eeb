import { askModal, toast } from '@/platform/dialogs'

/** Tells the teacher that the service has the works, and when to expect the results. */
export async function announceGrading() {
  const answer = await askModal({
    title: '作业提交成功',
    content: '作业批改任务正在执行中，批改完成后会给您发送通知，请您耐心等待',
    showCancel: false,
  })
  if (answer === 'confirmed') toast('作业批改完成后，将会立即给您发送批改结果通知！')
}
