import { computed, ref, type WritableComputedRef } from 'vue'
import type { Roster } from './useRoster'

/** The ids of chosen pupils. Whoever leaves the roster, here or elsewhere, leaves the choice too. */
export function useChosenPupils(roster: Roster, ids: string[] = []): WritableComputedRef<string[]> {
  const chosen = ref(ids)
  return computed({
    get() {
      const present = new Set(roster.pupils.map(({ id }) => id))
      return chosen.value.filter((id) => present.has(id))
    },
    set: (value) => (chosen.value = value),
  })
}
