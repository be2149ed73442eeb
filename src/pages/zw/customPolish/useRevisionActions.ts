/*
 * Carries out what a user can do with finished or failed revisions, and keeps the task and the
 * opening page up to date. Adopting and revoking go through `change`, which asks first, sends,
 * tells the opener and the caller, and then reloads the task. Retrying skips the question. All of
 * them run through one `useBusy`, so the returned `busy` covers every action.
 */
import {
  adoptPolishRecord,
  adoptPolishRecords,
  retryPolish,
  revokePolish,
  type PolishRecord,
  type RePolishType,
} from '@/api/essays/customPolish'
import { askModal, toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages'
import { useBusy } from '@/utils/page/useBusy'
import { polishTypeLabel } from './requirement'
import { adoptable } from './revisions'

interface Options {
  /** Reloads the task. */
  refresh: () => void
  /** Called when the essay's adopted versions have changed. */
  changed: () => void
}

/** Adopts, revokes and retries revisions. */
export function useRevisionActions(answerId: string, { refresh, changed }: Options) {
  const { opener } = usePage<'pages/zw/customPolish/index'>()
  const { busy, run } = useBusy()

  async function change(
    content: string,
    send: () => Promise<unknown>,
    texts: { done: string; failed: string },
  ) {
    // Anything but a confirmation ends here, with nothing sent and nothing reloaded.
    if ((await askModal({ title: '温馨提示', content })) !== 'confirmed') return
    // There is no catch inside: an error skips the toast and the messages, passes the reload in
    // `finally`, and reaches `run`, which holds the failure text.
    await run(async () => {
      try {
        await send()
        toast(texts.done)
        opener.emit('reloadPage', { isReload: true })
        changed()
      } finally {
        // Also after a refusal, which may mean that somebody else changed it first.
        refresh()
      }
    }, texts.failed)
  }

  const adopted = (done: string) => ({ done, failed: '采纳失败' })

  const adopt = ({ id, polishType }: PolishRecord) =>
    change(
      `采纳后将替换「${polishTypeLabel(polishType)}」的正式内容，可在本页撤销。`,
      () => adoptPolishRecord(id),
      adopted('已采纳'),
    )

  function adoptAll(records: PolishRecord[]) {
    // The ids are collected before the question is asked, so the number it names matches what is
    // sent even if the task is reloaded meanwhile.
    const ids = adoptable(records).map(({ id }) => id)
    return change(
      `采纳后将一次性替换 ${ids.length} 篇润色稿的正式内容。`,
      () => adoptPolishRecords(ids),
      adopted('已全部采纳'),
    )
  }

  const revoke = (type: RePolishType) =>
    change(
      `确定恢复「${polishTypeLabel(type)}」采纳前的正式内容吗？`,
      () => revokePolish(answerId, type),
      { done: '已恢复上一版', failed: '恢复失败' },
    )

  // A retry leaves the adopted texts as they are, so the opener is not told; the task is reloaded
  // only once the service has accepted.
  const retry = (taskId: string, type: RePolishType) =>
    run(async () => {
      await retryPolish(taskId, type)
      toast('已重新提交')
      refresh()
    }, '重试失败')

  return { busy, adopt, adoptAll, revoke, retry }
}
