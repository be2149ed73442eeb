import { watch } from 'vue'
import { usePolling } from '@/utils/usePolling'

/**
 * Follows a record for as long as it is under way, also when that begins anew. `underWay` gives the
 * record then, so that one that was loaded afresh is followed afresh.
 */
export function usePollingWhile<T>(
  underWay: () => object | undefined,
  ask: () => Promise<T>,
  isFinal: (reply: T) => boolean,
) {
  const { start, stop } = usePolling(ask, isFinal)
  watch(underWay, (record) => (record ? start() : stop()), { immediate: true })
}
