import { toast } from '@/platform/dialogs'
import { goBack, routeBeneath, switchTab } from '@/platform/pages'

/**
 * After the teacher has lost the class, unless she has left the page already. It may have been opened
 * from a homework, which is lost with the class.
 */
export async function returnToClasses(notice: string, isOpen: boolean) {
  const isFromClasses = routeBeneath()?.startsWith('pages/class/')
  if (isOpen) await (isFromClasses ? goBack() : switchTab('/pages/class/index'))
  toast(notice)
}
