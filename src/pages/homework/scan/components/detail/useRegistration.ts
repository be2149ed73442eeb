/*
 * Sets pupils to a status with one request for each, strictly one after another, and then tells
 * the caller whose status has changed. Both setStatus and remove work through the same run, whose
 * busy flag also governs the back button. hasRule is a function, so each call goes by the rule as
 * it is then.
 */
import { onScopeDispose } from 'vue'
import { failureMessage, isReplyLost } from '@/api/failure'
import { deleteHandIn, registerHandIn } from '@/api/scanHomework/scanHomework'
import { askModal, toast, withLoading } from '@/platform/dialogs'
import { useBackButton } from '@/platform/pages'
import { useBusy } from '@/utils/page/useBusy'
import { changedBy, handedIn, missing, type ScanPupil, type Status } from './scanPupils'

/** Registers hand-ins without scanning, and takes them back. */
export function useRegistration(
  homeworkId: string,
  hasRule: () => boolean,
  /** With the ids of those who have the status now. */
  changed: (ids: string[], status: Status) => Promise<unknown>,
) {
  const { busy, run } = useBusy()
  let isClosed = false
  onScopeDispose(() => (isClosed = true))
  // The cover with the progress would lie over the page beneath.
  useBackButton(() => busy.value)

  // A plain hand-in has an empty id; spreading the empty text adds nothing, so the request then
  // has no itemCode.
  const send = ({ id: studentId }: ScanPupil, { id: itemCode }: Status) =>
    itemCode === missing.id
      ? deleteHandIn(homeworkId, studentId)
      : registerHandIn({ homeworkId, studentId, ...(itemCode && { itemCode }) })

  async function setStatus(pupils: ScanPupil[], status: Status = handedIn) {
    // Those who have the status already are left out. If nobody remains, there is neither a
    // request nor a toast, and changed isn't called.
    const targets = changedBy(status, pupils, hasRule())
    if (!targets.length) return
    await run(async () => {
      // Failures are kept by pupil, so that one of them doesn't stop the rest.
      const failures = new Map<string, unknown>()
      for (const [index, pupil] of targets.entries()) {
        const progress = targets.length > 1 ? `登记中 ${index + 1}/${targets.length}` : '登记中'
        await withLoading(progress, () => send(pupil, status)).catch((error) =>
          failures.set(pupil.id, error),
        )
        // The session has ended. Where another page only covers this one, the others follow.
        if (isClosed) return
      }
      toast(outcome(targets, status, [...failures.values()]))
      const ids = targets.map(({ id }) => id)
      // A lost reply may hide a success, so that pupil is passed on like the others. If 3 of 1, 3
      // and 5 is refused, changed gets 1 and 5.
      const isRefused = (id: string) => failures.has(id) && !isReplyLost(failures.get(id))
      // Not awaited: the next pupil can be registered meanwhile.
      void changed(
        ids.filter((id) => !isRefused(id)),
        status,
      )
    })
  }

  async function remove({ id, name }: ScanPupil) {
    // A pupil whom the service sent without an id has an empty one, and a request couldn't name
    // them.
    if (!id) return toast('删除参数缺失')
    const answer = await askModal({
      title: '提示',
      content: `确定删除${name || '该学生'}的提交记录吗？删除后可重新扫码`,
      confirmText: '删除',
      danger: true,
    })
    if (answer !== 'confirmed') return
    await run(async () => {
      // A failure skips both the toast and changed.
      await withLoading('删除中', () => deleteHandIn(homeworkId, id))
      toast('提交记录已删除，可重新扫码')
      void changed([id], missing)
    }, '提交记录删除失败，请稍后重试')
  }

  return { setStatus, remove }
}

function outcome(pupils: ScanPupil[], { name: status }: Status, failures: unknown[]): string {
  if (failures.length) {
    // The last error speaks for all of them; the text with the count is the fallback.
    return failureMessage(failures.at(-1), `${failures.length} 名学生登记失败`)
  }
  return pupils.length > 1
    ? `已将 ${pupils.length} 名学生登记为${status}`
    : `${pupils[0].name || '学生'}：${status}`
}
