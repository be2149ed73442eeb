import { readOnlySampleIds } from '@/config/settings'
import { toast } from '@/platform/dialogs'

/** Shows a toast and returns true when the essay is a read-only sample. */
export function refuseSample(id: string): boolean {
  const isSample = readOnlySampleIds.includes(id)
  if (isSample) toast('不能修改示例内容')
  return isSample
}
