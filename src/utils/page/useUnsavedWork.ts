import { onScopeDispose } from 'vue'
import { askModal } from '@/platform/dialogs'
import { navigateBackOrHome, useBackButton, usePage } from '@/platform/pages'
import { addUnsavedWork } from '@/platform/unfinishedWork'

/** For buttons that drop work where nothing else closes it. */
export async function confirmLoss(): Promise<boolean> {
  const content = '修改还没有保存，确定要退出吗？'
  return (await askModal({ title: '确认退出', content, danger: true })) === 'confirmed'
}

interface Options {
  /** Closes what holds the work, where that isn't the page: a sheet. */
  leave?: () => unknown
  /** The work is on its way: until then nobody knows whether it would be lost. */
  isSending?: () => boolean
}

/**
 * Asks before unsaved work is lost: what the teacher has typed, photographed, recorded or corrected.
 * A form as it was opened isn't, nor is what was sent.
 */
export function useUnsavedWork(
  isUnsaved: () => boolean,
  { leave, isSending = () => false }: Options = {},
) {
  const { isOnTop, isTab } = usePage()
  const isHeld = () => isSending() || isUnsaved()

  async function goBack() {
    if (isSending()) return
    if (isUnsaved() && (!(await confirmLoss()) || !isOnTop())) return
    await (leave ?? navigateBackOrHome)()
  }
  useBackButton(() => (leave || !isTab()) && isHeld(), goBack)
  onScopeDispose(addUnsavedWork(isHeld))

  /** For buttons that close the form: they ask like the back button. */
  return { goBack }
}
