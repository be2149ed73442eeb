import { watch } from 'vue'
import { failureCode } from '@/api/failure'
import { usePolling } from './usePolling'

const lost = Symbol('lost')

/**
 * Follows a record for as long as it is under way, also when that begins anew. `underWay` gives the
 * record then, so that one that was loaded afresh is followed afresh. The service can end it by a
 * refusal; a bad network can't.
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
