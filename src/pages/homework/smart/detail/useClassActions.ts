/*
 * Lists the actions of the class page's bar. Most of them open something that the page itself
 * shows, while reminding the pupils runs right here.
 */
import {
  IconBell,
  IconChecks,
  IconDownload,
  IconInbox,
  IconRefresh,
  IconStar,
} from '@tabler/icons-vue'
import { computed } from 'vue'
import type { ClassAction } from '@/components/classOverview/ActionBar.vue'
import { rosterAction } from '@/components/classOverview/rosterAction'
import { remindPupils } from '@/components/smartGrading/remindPupils'
import { useBusy } from '@/utils/page/useBusy'

interface Homework {
  homeworkId: string
  /**
   * A function, since the homework with its class may be loaded after this is set up.
   */
  classId: () => string
  /** Whether pupils see a result only once the teacher has reviewed it. */
  isReviewed: () => boolean
  /** What the page itself shows. */
  open: Record<'sharing' | 'exports' | 'review' | 'regrade' | 'excellent', () => unknown>
  /**
   * Handed to the roster's action together with the class.
   */
  rosterChanged: () => unknown
}

export function useClassActions({
  homeworkId,
  classId,
  isReviewed,
  open,
  rosterChanged,
}: Homework) {
  const { run } = useBusy()

  // Asks `isReviewed` again whenever what it reads changes, so the review entry appears once the
  // homework's settings are known. Its place is between the export and the regrading.
  return computed((): ClassAction[] => [
    { name: '收作业', icon: IconInbox, run: open.sharing },
    { name: '一键提醒', icon: IconBell, run: () => run(() => remindPupils(homeworkId)) },
    { name: '批量导出', icon: IconDownload, run: open.exports },
    ...(isReviewed() ? [{ name: '标记审核', icon: IconChecks, run: open.review }] : []),
    { name: '一键重批', icon: IconRefresh, run: open.regrade },
    { name: '批量优秀', icon: IconStar, run: open.excellent },
    rosterAction(classId, rosterChanged),
  ])
}
