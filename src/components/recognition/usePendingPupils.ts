import { computed, ref, shallowRef } from 'vue'
import { trackLatest } from '@/utils/page/trackLatest'
import type { PendingPupil } from './pageResults'

/** The pupils who have not handed in. A failed or late reply leaves the list as it is. */
export function usePendingPupils(request: () => Promise<PendingPupil[]>) {
  /** Undefined until the service has told them. */
  const pupils = shallowRef<PendingPupil[]>()
  const state = ref<'loading' | 'current' | 'failed'>()
  const newRequest = trackLatest()

  async function load() {
    const isLatest = newRequest()
    state.value = 'loading'
    try {
      const reply = await request()
      if (!isLatest()) return
      // A run names its pupils by text ids, too.
      pupils.value = reply.map((pupil) => ({ ...pupil, id: String(pupil.id) }))
      state.value = 'current'
    } catch (error) {
      console.warn(error)
      if (isLatest()) state.value = 'failed'
    }
  }

  return {
    pupils,
    load,
    isLoading: computed(() => state.value === 'loading'),
    /** The list is what the service has said last. */
    isCurrent: () => state.value === 'current',
  }
}
