import { computed, ref } from 'vue'

interface Options {
  /** The id of the record that is shown, or that the page begins with. */
  shownId: () => string
  /** Those that can be switched to, in the order of the tabs. */
  ids: () => string[]
  /** Must call `load` and show its result, unless it was called once more meanwhile. */
  refresh: () => unknown
}

/**
 * Switches a page between records, such as classes or pupils. The previous one stays shown, with its
 * own id, until the next has loaded. The last tap counts, also one that goes back to it.
 */
export function useSwitching({ shownId, ids, refresh }: Options) {
  const nextId = ref<string>()
  /** The latest load, while it runs. */
  let loading: object | undefined

  return {
    async load<T>(request: (id: string) => Promise<T>): Promise<T> {
      const thisLoad = (loading = {})
      try {
        return await request(nextId.value ?? shownId())
      } finally {
        if (loading === thisLoad) loading = nextId.value = undefined
      }
    },
    isSwitching: computed(() => nextId.value !== undefined),
    /** For the tabs: the one that is still loading. */
    nextIndex: computed(() =>
      nextId.value === undefined ? undefined : ids().indexOf(nextId.value),
    ),
    /** The index of the shown record; setting it switches to another one. */
    activeIndex: computed({
      get: () => ids().indexOf(shownId()),
      set(index) {
        const id = ids()[index]
        if (id === (nextId.value ?? shownId())) return
        nextId.value = id === shownId() ? undefined : id
        void refresh()
      },
    }),
    /** Call it when a change to the record was saved: the reply on its way may be older. */
    changed() {
      if (loading) void refresh()
    },
  }
}
