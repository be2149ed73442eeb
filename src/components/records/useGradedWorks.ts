import { computed, ref, shallowRef, type Ref } from 'vue'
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

interface Options<Work, Other> {
  /** The work to begin with. */
  id: string
  getWork: (id: string) => Promise<Work>
  getNeighbours: () => Promise<Other[]>
  /** Says which of them can be switched to; `isGraded` by default. */
  hasResult?: (work: Neighbour) => boolean
  /** Must call `load` and keep its result in `work`. */
  refresh: () => unknown
}

/**
 * The result of one work, and switching to the other graded ones of its batch or homework. The
 * previous work stays shown, with its own id, until the next has loaded.
 */
export function useGradedWorks<Work extends { id: string }, Other extends Neighbour = Neighbour>({
  hasResult = isGraded,
  ...options
}: Options<Work, Other>) {
  const work = ref() as Ref<Work | undefined>
  const neighbours = shallowRef<Array<Other & { name: string }>>([])
  const nextId = ref<string>()
  const indexOf = (id?: string) => neighbours.value.findIndex((neighbour) => neighbour.id === id)

  /** The latest load, while it runs. Whoever keeps the result drops the replies to earlier ones. */
  let loading: object | undefined

  async function load(): Promise<Work> {
    if (!neighbours.value.length) void loadNeighbours()
    const id = nextId.value ?? work.value?.id ?? options.id
    const thisLoad = (loading = {})
    try {
      return await options.getWork(id)
    } finally {
      if (loading === thisLoad) loading = nextId.value = undefined
    }
  }

  let listRequests = 0

  async function loadNeighbours() {
    const request = (listRequests += 1)
    try {
      const loaded = await options.getNeighbours()
      if (request === listRequests) neighbours.value = loaded.filter(hasResult).map(withName)
    } catch (error) {
      // The work is usable without them; the next load tries again.
      console.warn(error)
    }
  }

  return {
    work,
    load,
    neighbours,
    /** For a work that turns out to belong to another list. */
    loadNeighbours,
    isSwitching: computed(() => nextId.value !== undefined),
    nextIndex: computed(() => indexOf(nextId.value)),
    /** The current work's index in `neighbours`; setting it switches to that work. */
    activeIndex: computed({
      get: () => indexOf(work.value?.id ?? options.id),
      set(activeIndex) {
        const { id } = neighbours.value[activeIndex]
        if (id === nextId.value) return
        nextId.value = id
        void options.refresh()
      },
    }),
    /** Call it when a change to the work was saved: the reply on its way may be older. */
    changed() {
      if (loading) void options.refresh()
    },
  }
}

const withName = <Other extends Neighbour>(neighbour: Other, index: number) => ({
  ...neighbour,
  // The service may send a number, but an address has text.
  id: String(neighbour.id),
  name: neighbour.name || `第${index + 1}篇`,
})
