import { toast } from '@/platform/dialogs'
import { openPage } from '@/platform/pages'
import { useBusy } from '@/utils/page/useBusy'

/** Opens the report of a class, unless nobody's work is graded yet. */
export function useClassReport(hasGraded: () => Promise<boolean>, address: string) {
  const { run, hasLeft } = useBusy()

  return () =>
    run(async () => {
      const isAnyGraded = await hasGraded()
      if (hasLeft()) return
      if (isAnyGraded !== true) return toast('暂无统计信息，请至少完成一份作业的批改')
      await openPage(address)
    }, '查询失败，请稍后重试')
}
