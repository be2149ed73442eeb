/*
 * Gives the page one button for the picked pupils, whose meaning follows the tab of the list. With
 * status 1 it opens a popup to comment on their work; otherwise it checks them in after a
 * confirmation. The label in action and the choice in act both read list.status, so they agree.
 * The picks end once a check-in is answered or commentsSent is called.
 */
import { IconMessageCheck, IconUserCheck } from '@tabler/icons-vue'
import { computed } from 'vue'
import { checkInFor } from '@/api/checkin/checkinRecords'
import { useFreshPopup } from '@/components/ui/useFreshPopup'
import { askModal, toast, withLoading } from '@/platform/dialogs'
import { useBusy } from '@/utils/page/useBusy'
import BatchComment from './components/BatchComment.vue'
import type { DayPupils } from './useDayPupils'
import { usePicks } from './usePicks'

interface Options {
  className: () => string | null | undefined
  /** Pupils may have been checked in. */
  changed: () => unknown
}

/** What is done for many pupils at once: a comment, or a check-in for those who have none. */
export function useBatchActions(list: DayPupils, { className, changed }: Options) {
  const picks = usePicks(list)
  const { Popup, openPopup } = useFreshPopup()
  const { run } = useBusy()

  /** Asks first, because the pupils get points for it. */
  async function checkIn() {
    // Held here because the list may show another day by the time the dialog is answered: the
    // confirmed date and the day that is sent must be the same.
    const day = list.day!
    const { ids, names } = picks
    const answer = await askModal({
      title: `代打卡 ${names.length} 人`,
      content: [
        `班级：${className() || '--'}`,
        `日期：${day.checkinDate || '--'}`,
        `学生：${names.join('、')}`,
      ].join('\n'),
    })
    if (answer !== 'confirmed') return
    // Also after a lost reply.
    const result = await withLoading('提交中', () => checkInFor(day.id, ids)).finally(
      () => void changed(),
    )
    // Skipped when the request fails, so the same pupils stay picked, while changed has run in
    // either case.
    picks.stop()
    const done = result.successCount ?? 0
    if (result.skippedCount) {
      const skipped = (result.skipped ?? []).map(
        ({ studentName, reason }) => `${studentName || '未知'}（${reason ?? ''}）`,
      )
      const content = [`成功 ${done} 人，跳过 ${result.skippedCount} 人：`, ...skipped].join('\n')
      void askModal({ title: '代打卡完成', content, showCancel: false })
    } else {
      toast(`已代打卡 ${done} 人`)
    }
  }

  return {
    picks,
    Popup,
    action: computed(() =>
      list.status === 1
        ? { name: '批量点评', icon: IconMessageCheck }
        : { name: '代打卡', icon: IconUserCheck },
    ),
    act() {
      if (!picks.ids.length) return toast('请先选择学生')
      if (list.status === 1) return openPopup(BatchComment, { checkInId: list.checkInId, picks })
      return run(checkIn, '代打卡失败')
    },
    // Comments load only the list of pupils again; changed is kept for check-ins.
    commentsSent() {
      picks.stop()
      void list.load()
    },
  }
}
