import { watch } from 'vue'
import { usePolling } from './usePolling'

/** Polls while `pending` returns something, and restarts when it returns something else. */
export function usePollingWhile<T>(
  pending: () => unknown,
  request: () => Promise<T>,
  isFinal: (reply: T) => boolean,
) {
  const { start, stop } = usePolling(request, isFinal)
  watch(pending, (current) => (current ? start() : stop()), { immediate: true })
}
