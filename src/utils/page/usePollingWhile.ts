import { watch } from 'vue'
import { failureCode } from '@/api/failure'
import { usePolling } from './usePolling'

const lost = Symbol('lost')

/**
 * Polls while `pendingRecord` returns a record, and restarts when it returns a different one. A
 * refusal by the service stops the polling; a network error does not.
 */
export function usePollingWhile<T>(
  underWay: () => object | undefined,
  ask: () => Promise<T>,
  isFinal: (reply: T) => boolean,
) {
  const { start, stop } = usePolling(
    () =>
      ask().catch((error): typeof lost => {
        if (failureCode(error) !== undefined) throw error
        return lost
      }),
    (reply) => reply !== lost && isFinal(reply),
  )
  watch(underWay, (record) => (record ? start() : stop()), { immediate: true })
}
