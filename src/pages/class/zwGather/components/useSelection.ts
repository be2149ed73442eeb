import { computed, reactive, ref, type Ref } from 'vue'

export type Selection<T extends { id: string }> = ReturnType<typeof useSelection<T>>

/** Everything in a list, or the part of it that was confirmed in a sheet. */
export function useSelection<T extends { id: string }>() {
  /** Undefined until it has loaded. */
  const items = ref() as Ref<T[] | undefined>
  const isPart = ref(false)
  const isChoosing = ref(false)
  /** The check marks of the sheet. They outlast it, but count only once they are confirmed. */
  const marked = ref<string[]>([])
  const confirmed = ref<string[]>([])

  const chosen = computed(() =>
    (items.value ?? []).filter(({ id }) => confirmed.value.includes(id)),
  )

  return reactive({
    items,
    isPart,
    isChoosing,
    marked,
    chosen,
    /** What the choice comes to; empty when something is missing. */
    ids: computed(() => (isPart.value ? chosen.value : (items.value ?? [])).map(({ id }) => id)),

    setItems: (loaded?: T[]) => (items.value = loaded),
    takeAll() {
      confirmed.value = []
      isPart.value = false
    },
    takePart() {
      isPart.value = true
      isChoosing.value = true
    },
    confirm() {
      confirmed.value = marked.value
      isChoosing.value = false
    },
    remove(id: string) {
      marked.value = marked.value.filter((other) => other !== id)
      confirmed.value = confirmed.value.filter((other) => other !== id)
    },
  })
}
