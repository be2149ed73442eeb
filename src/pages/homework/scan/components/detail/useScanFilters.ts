import { computed, reactive, ref, shallowRef } from 'vue'
import { getScanSubmitFilters } from '@/api/scanHomework/scanHomework'
import { trackLatest } from '@/utils/page/trackLatest'
import { ownFilters, passes, toFilters, type ScanFilter } from './scanPupils'
import type { ScanPupils } from './useScanPupils'

/** The filters over a homework's pupils: those of the service, or else the page's own. */
export function useScanFilters(homeworkId: string, list: ScanPupils) {
  const filters = shallowRef<ScanFilter[]>([])
  const chosen = ref(0)
  /** The service has no filters, so the whole class is loaded and filtered here. */
  const isLocal = ref(false)
  const newRequest = trackLatest()

  const getFilters = async () => toFilters((await getScanSubmitFilters(homeworkId)) ?? [])

  async function load() {
    // Numbers that are on their way may be older than these.
    newRequest()
    const offered = await getFilters().catch((error) => {
      console.warn(error)
      return []
    })
    isLocal.value = !offered.length
    filters.value = isLocal.value ? ownFilters : offered
    chosen.value = 0
    await list.show(isLocal.value ? '' : offered[0].key)
  }

  function choose(index: number) {
    if (list.isLoading) return
    chosen.value = index
    list.release()
    if (!isLocal.value) void list.show(filters.value[index].key)
  }

  /** The filters stay, only their numbers change; when that fails, not even these. */
  async function refreshCounts() {
    if (isLocal.value) return
    const isLatest = newRequest()
    const latest = await getFilters().catch(() => [])
    if (!isLatest()) return
    filters.value = filters.value.map((filter) => ({
      ...filter,
      count: latest.find(({ key }) => key === filter.key)?.count ?? filter.count,
    }))
  }

  const names = computed(() =>
    filters.value.map(({ key, label, count }, index) => {
      if (index !== chosen.value || list.isLoading) return label
      return `${label}(${count ?? list.all.filter((pupil) => passes(pupil, key)).length})`
    }),
  )
  const pupils = computed(() => {
    const key = filters.value[chosen.value]?.key ?? ''
    if (!isLocal.value) return list.pupils
    return list.pupils.filter((pupil) => pupil.isHeld || passes(pupil, key))
  })

  return reactive({ names, chosen, choose, pupils, load, refreshCounts })
}

export type ScanFilters = ReturnType<typeof useScanFilters>
