import { onScopeDispose, ref } from 'vue'
import type { ReminderResult } from '@/api/reminders'
import { toast } from '@/platform/dialogs'
import { useBusy } from '@/utils/page/useBusy'
import { copyToClipboard } from '@/utils/sharing/copyToClipboard'
import type { Reader } from './ReadRecords.vue'
import { reminderText } from './reminderText'

interface Reminders {
  /** The first line of the text to copy. */
  title: () => string
  /** Those whose parents have not read it. */
  unread: () => Reader[]
  remind: () => Promise<ReminderResult>
  /** Said in the place of reminding nobody. */
  allRead: string
  copyNotice?: string
}

/** Reminds parents through the service, or with a text to paste into their chat. */
export function useReminders({ title, unread, remind, allRead, copyNotice }: Reminders) {
  /** For a moment after copying. */
  const copied = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  async function copyNames() {
    if (!unread().length) return toast('全员已阅！')
    const names = unread().map(({ studentName }) => studentName ?? '')
    if (!(await copyToClipboard(reminderText(title(), names), copyNotice))) return
    copied.value = true
    clearTimeout(timer)
    timer = setTimeout(() => (copied.value = false), 2000)
  }

  const { busy, run } = useBusy()
  function remindAll() {
    if (!unread().length) return toast(allRead)
    return run(async () => {
      const { successCount, skipCount } = await remind()
      toast(`已提醒${successCount ?? 0}人，跳过${skipCount ?? 0}人`)
    }, '提醒发送失败')
  }

  return { copied, copyNames, busy, remindAll }
}
