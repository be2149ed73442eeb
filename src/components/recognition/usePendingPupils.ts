import { ref, shallowRef } from 'vue'
import { trackLatest } from '@/utils/page/trackLatest'
import type { PendingPupil } from './pageResults'

/** The pupils who have not handed in. A failed or late reply leaves the list as it is. */
export function usePendingPupils(request: () => Promise<PendingPupil[]>) {
  /** Undefined until the service has told them. */
  const pupils = shallowRef<PendingPupil[]>()
  const isLoading = ref(false)
  const newRequest = trackLatest()

  /** Rejects when the service doesn't answer. */
  async function ask() {
    const isLatest = newRequest()
    isLoading.value = true
    try {
      // A run names its pupils by text ids, too.
      const listed = (await request()).map((pupil) => ({ ...pupil, id: String(pupil.id) }))
      if (isLatest()) pupils.value = listed
      return listed
    } finally {
      if (isLatest()) isLoading.value = false
    }
  }

  return { pupils, isLoading, ask, load: () => ask().catch(console.warn) }
}
