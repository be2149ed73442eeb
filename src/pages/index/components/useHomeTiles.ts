import { computed } from 'vue'
import { getHomeFunctions, getHomeTopTools } from '@/api/home/home'
import { useIdentityStore } from '@/stores/modules/identity'
import { itemsFor } from '@/utils/tiles/kingKongItems'
import { useKingKong } from '@/utils/tiles/useKingKong'
import { useTaskEntries } from '@/utils/tiles/useTaskEntries'

/** The home page's tiles, filtered by the teacher's identity. */
export function useHomeTiles() {
  const identity = useIdentityStore()
  const tools = useKingKong('topTools', getHomeTopTools)
  const functions = useKingKong('homeFunctions', getHomeFunctions)
  const tasks = useTaskEntries()
  const loads = [tools.load, functions.load, ...tasks.loads]

  const topTools = computed(() => itemsFor(tools.reply.value, identity.currentIdentity))
  const functionItems = computed(() => itemsFor(functions.reply.value, identity.currentIdentity))
  /** A row has failed with nothing cached, or the service has offered nothing at all. */
  const tilesFailed = computed(() => {
    const rows = [tools, functions]
    if (rows.some(({ isAwaited }) => isAwaited.value)) return false
    const isEmpty = !topTools.value.length && !functionItems.value.length
    return isEmpty || rows.some(({ failed, reply }) => failed.value && !reply.value)
  })

  return {
    topTools,
    functions: computed(() => functionItems.value.slice(0, 5)),
    awaitsTopTools: tools.isAwaited,
    awaitsFunctions: functions.isAwaited,
    tilesFailed,
    taskEntries: tasks.entries,
    isLoadingTaskEntries: tasks.isLoading,
    /** Waits until every list has loaded or failed; rejects with the first failure. */
    async load() {
      const results = await Promise.allSettled(loads.map((load) => load()))
      const failure = results.find((result) => result.status === 'rejected')
      if (failure) throw failure.reason
    },
  }
}
