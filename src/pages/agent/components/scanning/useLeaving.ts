import { onScopeDispose } from 'vue'
import { askModal } from '@/platform/dialogs'
import { navigateBackOrHome, useBackButton } from '@/platform/pages'
import { addUnsavedWork } from '@/platform/unfinishedWork'

/** Leaves the page, also by the back button; asks first while that would lose cards. */
export function useLeaving(options: {
  isScanning(): boolean
  /** Photos whose cards the service doesn't have yet. */
  unread(): number
  /** Cards about which the teacher has been asked. */
  undecided?(): number
}) {
  const counts = () => [options.unread(), options.undecided?.() ?? 0]
  const isUnfinished = () => counts().some((count) => count > 0)
  // Not only while cards wait: each change would cost an entry of the browser's history.
  useBackButton(() => options.isScanning() || isUnfinished(), leave)
  onScopeDispose(addUnsavedWork(isUnfinished))

  async function leave() {
    if (isUnfinished() && (await askToLeave()) !== 'confirmed') return
    await navigateBackOrHome()
  }

  function askToLeave() {
    const [unread, undecided] = counts()
    const cards = [
      unread > 0 && `${unread} 张正在识别`,
      undecided > 0 && `${undecided} 条成绩冲突待处理`,
    ]
    return askModal({
      title: unread ? '还有未识别的答题卡' : '还有未处理的成绩冲突',
      content: `还有 ${cards.filter(Boolean).join('、')}，现在返回会丢失这些结果，确定返回吗？`,
      confirmText: '仍要返回',
      cancelText: '再等等',
      danger: true,
    })
  }

  return leave
}
