import { toast } from '@/platform/dialogs'
import { goBack, switchTab } from '@/platform/pages'

/** After the teacher has lost the class, unless she has left the page already. */
export async function returnToClasses(notice: string, hasLeft: boolean) {
  if (!hasLeft) await goBack().catch(() => switchTab('/pages/class/index'))
  toast(notice)
}
