import { computed, shallowRef, watch } from 'vue'
import { keyOf, withKey } from './entryKeys'
import type { GridProps } from './gridProps'

/**
 * What a grid shows: the caller's list, or what one of the operations has put in its place, until
 * the caller's list changes again.
 */
export function useShownList<T extends object>(props: Readonly<GridProps<T>>) {
  const own = shallowRef<readonly T[]>()
  const shown = computed(() => own.value ?? props.list)
  watch(
    () => props.list,
    () => (own.value = undefined),
    { deep: true },
  )

  /** Shows these entries in new cells. */
  function initList(list: readonly T[]) {
    own.value = list.map((entry) => withKey({ ...entry }))
  }

  /** Puts new contents into the cells; with another number of entries, only if `force` is set. */
  function updateListGently(list: readonly T[], force = false) {
    const before = shown.value
    if (list.length !== before.length && !force) return initList(list)
    own.value = list.map((entry, place) =>
      withKey({ ...entry }, before[place] && keyOf(before[place], props.idField)),
    )
  }

  /** Adds these fields to the entries in the same places. */
  function updataList(list: ReadonlyArray<Partial<T>>) {
    if (props.isStopPropagation) return
    own.value = shown.value.map((entry, place) =>
      withKey({ ...entry, ...list[place] }, keyOf(entry, props.idField)),
    )
  }

  /** Called with the new order after a drop. */
  function reorder(list: readonly T[]) {
    if (own.value) own.value = list
  }

  return { shown, reorder, initList, updateListGently, updataList }
}
