import { isGraded } from '@/components/records/recordState'
import { toggled } from '@/utils/lists/toggled'

export const maxExported = 100

/** The selection after a tap on a work, with a notice when the tap was rejected. */
export function pickWork(
  ids: string[],
  { id, status }: { id: string; status: string },
): { ids: string[]; notice?: string } {
  if (!isGraded({ status })) return { ids, notice: '当前作文未批改完成' }
  const chosen = toggled(ids, id)
  if (chosen.length > maxExported) return { ids, notice: `最多批量导出${maxExported}份` }
  return { ids: chosen }
}
