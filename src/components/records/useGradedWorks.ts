import { computed, ref, type Ref } from 'vue'
import type { HomeworkPupil } from '@/api/homework/homework'
import { isGraded } from './recordState'

/** Another work of the same batch or homework. */
export interface Neighbour {
  id: string
  name?: string | null
  status: string
}

/** Of a pupil who has handed in. */
export const toNeighbour = ({ answerId, name, status }: HomeworkPupil): Neighbour => ({
  id: answerId!,
  name,
  status,
})

interface Options<Work> {
  /** The work to begin with. */
  id: string
  getWork: (id: string) => Promise<Work>
  getNeighbours: () => Promise<Neighbour[]>
  /** Must call `load` and keep its result in `work`. */
  refresh: () => unknown
}

/**
 * The result of one work, and switching to the other graded ones of its batch or homework. The
 * previous work stays shown, with its own id, until the next has loaded.
 */
export function useGradedWorks<Work extends { id: string }>(options: Options<Work>) {
  const work = ref() as Ref<Work | undefined>
  const neighbours = ref<Array<{ id: string; name: string }>>([])
  const nextId = ref<string>()
  const indexOf = (id?: string) => neighbours.value.findIndex((neighbour) => neighbour.id === id)

  let pendingLoads = 0

  async function load(): Promise<Work> {
    if (!neighbours.value.length) void loadNeighbours()
    const id = nextId.value ?? work.value?.id ?? options.id
    pendingLoads += 1
    try {
      return await options.getWork(id)
    } finally {
      pendingLoads -= 1
      if (id === nextId.value) nextId.value = undefined
    }
  }

  async function loadNeighbours() {
    try {
      neighbours.value = (await options.getNeighbours()).filter(isGraded).map(withName)
    } catch (error) {
      // The work is usable without them; the next load tries again.
      console.warn(error)
    }
  }

  return {
    work,
    load,
    neighbours,
    isSwitching: computed(() => nextId.value !== undefined),
    nextIndex: computed(() => indexOf(nextId.value)),
    /** The current work's index in `neighbours`; setting it switches to that work. */
    activeIndex: computed({
      get: () => indexOf(work.value?.id),
      set(activeIndex) {
        const { id } = neighbours.value[activeIndex]
        if (id === nextId.value) return
        nextId.value = id
        void options.refresh()
      },
    }),
    /** Call it when a change to the work was saved: the reply on its way may be older. */
    changed() {
      if (pendingLoads) void options.refresh()
    },
  }
}

const withName = ({ id, name }: Neighbour, index: number) => ({
  id,
  name: name || `第${index + 1}篇`,
})
