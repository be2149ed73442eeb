/*
 * Sends works to be graded again after checking the quota and asking the teacher, then reloads the
 * list.
 */
import { regradeSmartWorks } from '@/api/smartGrading/smartSubmissions'
import type { PupilList } from '@/components/classOverview/usePupilList'
import { toast } from '@/platform/dialogs'
import { useBusy } from '@/utils/page/useBusy'
import { confirmRegrading, isQuotaEnough } from '@/utils/upload/gradingQuota'
import type { SmartPupil } from './smartPupils'

/** Has works graded again, which counts against the day's quota. */
export function useRegrading(list: PupilList<SmartPupil>) {
  const { busy, run, hasLeft } = useBusy()

  /** `done` is told once the service has begun. */
  const regrade = (pupils: SmartPupil[], done?: () => void) =>
    run(async () => {
      // Pupils without an answer id drop out: ids 1 and null leave ['1'], which needs a quota of
      // one.
      const ids = pupils.map(({ answerId }) => String(answerId ?? '').trim()).filter(Boolean)
      if (!ids.length) return toast('暂无可重批的作业')
      // The page may have been left while the quota was requested, and the question mustn't appear
      // on another one.
      if (!(await isQuotaEnough(ids.length)) || hasLeft()) return
      const works = ids.length > 1 ? `选中的${ids.length}个作业` : '当前作业'
      if (!(await confirmRegrading(works))) return
      await regradeSmartWorks(ids)
      // Not awaited, so the success is shown without waiting for the list.
      void list.load()
      done?.()
      toast('重批成功!')
    }, '重批失败')

  return { busy, regrade }
}
