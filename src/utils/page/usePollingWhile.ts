import { watch } from 'vue'
import { usePolling } from './usePolling'

/** Polls while `pendingRecord` returns a record, and restarts when it returns a different one. */
export function usePollingWhile<T>(
  pendingRecord: () => object | undefined,
  request: () => Promise<T>,
  isFinal: (reply: T) => boolean,
) {
  const { start, stop } = usePolling(request, isFinal)
  watch(pendingRecord, (record) => (record ? start() : stop()), { immediate: true })
}
