import { askModal, toast } from '@/platform/dialogs'

/**
 * Says that an edited homework was saved. What is graded already keeps its result, so a new standard
 * asks for more of the teacher.
 */
export async function tellSaved(isNewStandard: boolean, hasGradedWorks: () => Promise<boolean>) {
  toast('保存成功')
  if (!isNewStandard || !(await hasGradedWorks().catch(() => false))) return
  await askModal({
    title: '已批改的作业没有改变',
    content: '它们仍是按原来的标准批改的。要按新的标准批改，请在作业页面点“一键重批”。',
    confirmText: '知道啦',
    showCancel: false,
  })
}
