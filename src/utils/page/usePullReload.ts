import { failureMessage } from '@/api/failure'
import { toast } from '@/platform/dialogs'
import { onPullDownRefresh } from '@/platform/pages'

/**
 * Reloads a tab page when it is pulled down, and says whether everything was reloaded. A load fails
 * by rejecting or by resolving to false.
 */
export function usePullReload(reload: () => Array<Promise<unknown> | undefined>) {
  onPullDownRefresh(async () => {
    const results = await Promise.allSettled(reload())
    const failure = results.find((result) => result.status === 'rejected' || result.value === false)
    const reason = failure?.status === 'rejected' ? failure.reason : undefined
    toast(failure ? failureMessage(reason, '刷新失败，请稍后再试') : '刷新成功')
  })
}
