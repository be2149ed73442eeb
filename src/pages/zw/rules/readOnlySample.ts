import { readOnlySampleIds } from '@/config/settings'
import { toast } from '@/platform/dialogs'

/** True, and says so, when the essay is one of the service's samples, which nobody may change. */
export function refuseSample(id: string): boolean {
  const isSample = readOnlySampleIds.includes(id)
  if (isSample) toast('不能修改示例内容')
  return isSample
}
