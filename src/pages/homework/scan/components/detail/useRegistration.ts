import { onScopeDispose } from 'vue'
import { failureMessage, isReplyLost } from '@/api/failure'
import { deleteHandIn, registerHandIn } from '@/api/scanHomework/scanHomework'
import { askModal, toast, withLoading } from '@/platform/dialogs'
import { useBackButton } from '@/platform/pages'
import { useBusy } from '@/utils/page/useBusy'
import {
  changedBy,
  handedIn,
  leftAlone,
  lookOf,
  missing,
  type ScanPupil,
  type Status,
} from './scanPupils'
import { getScanPupils } from './useScanPupils'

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

  const send = ({ id: studentId }: ScanPupil, { id: itemCode }: Status) =>
    itemCode === missing.id
      ? deleteHandIn(homeworkId, studentId)
      : registerHandIn({ homeworkId, studentId, ...(itemCode && { itemCode }) })

  /** A colleague may have registered some of them since: in a batch they keep it. */
  async function setStatus(
    pupils: ScanPupil[],
    status: Status = handedIn,
    isBatch = pupils.length > 1,
  ) {
    const chosen = changedBy(status, pupils, hasRule())
    if (!chosen.length) return
    await run(async () => {
      // Without a rule, a single pupil can have got nothing but the same status.
      const latest =
        isBatch || hasRule() ? await withLoading('登记中', () => getScanPupils(homeworkId)) : chosen
      let targets = leftAlone(chosen, latest)
      if (!isBatch && !targets.length && (await mayReplace(chosen[0], latest, status))) {
        targets = chosen
      }
      const failures = new Map<string, unknown>()
      for (const [index, pupil] of targets.entries()) {
        const progress = targets.length > 1 ? `登记中 ${index + 1}/${targets.length}` : '登记中'
        await withLoading(progress, () => send(pupil, status)).catch((error) =>
          failures.set(pupil.id, error),
        )
        // The session has ended. Where another page only covers this one, the others follow.
        if (isClosed) return
      }
      const done = outcome(targets, status, [...failures.values()])
      const others = chosen.length - targets.length
      toast([done, others && othersText(others)].filter(Boolean).join('，'))
      const ids = targets.map(({ id }) => id)
      const isRefused = (id: string) => failures.has(id) && !isReplyLost(failures.get(id))
      // Not awaited: the next pupil can be registered meanwhile.
      void changed(
        ids.filter((id) => !isRefused(id)),
        status,
      )
    }, '登记失败，请稍后重试')
  }

  async function mayReplace({ id, name }: ScanPupil, latest: ScanPupil[], status: Status) {
    const now = latest.filter((pupil) => pupil.id === id)
    if (!changedBy(status, now, hasRule()).length) return true
    const answer = await askModal({
      title: '提示',
      content: `${name || '该学生'}刚刚已被登记为“${lookOf(now[0]).badge}”，要改为“${status.name}”吗？`,
      confirmText: '保留',
      cancelText: '更改',
      danger: 'cancel',
    })
    return answer === 'refused'
  }

  async function remove({ id, name }: ScanPupil) {
    if (!id) return toast('删除参数缺失')
    const answer = await askModal({
      title: '提示',
      content: `确定删除${name || '该学生'}的提交记录吗？删除后可重新扫码`,
      confirmText: '删除',
      danger: true,
    })
    if (answer !== 'confirmed') return
    await run(async () => {
      await withLoading('删除中', () => deleteHandIn(homeworkId, id))
      toast('提交记录已删除，可重新扫码')
      void changed([id], missing)
    }, '提交记录删除失败，请稍后重试')
  }

  return { setStatus, remove }
}

const othersText = (count: number) => `${count} 名学生刚刚已登记，没有更改`

function outcome(pupils: ScanPupil[], { name: status }: Status, failures: unknown[]): string {
  if (failures.length) {
    return failureMessage(failures.at(-1), `${failures.length} 名学生登记失败`)
  }
  if (!pupils.length) return ''
  return pupils.length > 1
    ? `已将 ${pupils.length} 名学生登记为${status}`
    : `${pupils[0].name || '学生'}：${status}`
}
