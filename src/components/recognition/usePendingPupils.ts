import { computed, ref, shallowRef } from 'vue'
import type { PendingPupil } from './pageResults'

/** The pupils who have not handed in. A failed or late reply leaves the list as it is. */
export function usePendingPupils(request: () => Promise<PendingPupil[]>) {
  const pupils = shallowRef<PendingPupil[]>([])
  const latest = ref(0)
  const answered = ref(0)

  async function load() {
    const number = (latest.value += 1)
    try {
      const reply = await request()
      if (number !== latest.value) return
      // A run names its pupils by text ids, too.
      pupils.value = reply.map((pupil) => ({ ...pupil, id: String(pupil.id) }))
    } catch (error) {
      console.warn(error)
    } finally {
      if (number === latest.value) answered.value = number
    }
  }

  return { pupils, load, isLoading: computed(() => answered.value < latest.value) }
}
