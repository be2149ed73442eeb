import { watch } from 'vue'
import { failureCode } from '@/api/failure'
import { usePolling } from './usePolling'

const networkError = Symbol('lost')

/**
 * Polls while `pendingRecord` returns a record, and restarts when it returns a different one. A
 * refusal by the service stops the polling; a network error does not.
 */
export function usePollingWhile<T>(
  pendingRecord: () => object | undefined,
  request: () => Promise<T>,
  isFinal: (reply: T) => boolean,
) {
  const { start, stop } = usePolling(
    () =>
      request().catch((error): typeof networkError => {
        if (failureCode(error) !== undefined) throw error
        return networkError
      }),
    (reply) => reply !== networkError && isFinal(reply),
  )
  watch(pendingRecord, (record) => (record ? start() : stop()), { immediate: true })
}
