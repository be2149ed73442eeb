import { ref, shallowRef, type Ref } from 'vue'
import type { HomeworkPupil } from '@/api/homework/homework'
import { onPageReturn } from '@/platform/pages'
import { useSwitching } from '@/utils/page/useSwitching'
import { reloadWhenOutdated } from '@/utils/page/reloadWhenOutdated'
import { trackLatest } from '@/utils/page/trackLatest'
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

/** The result of one work, and switching to the other graded ones of its batch or homework. */
export function useGradedWorks<
  Work extends { id: string; name?: string | null },
  Other extends Neighbour = Neighbour,
>({ hasResult = isGraded, ...options }: Options<Work, Other>) {
  const work = ref() as Ref<Work | undefined>
  const neighbours = shallowRef<Array<Other & { name: string }>>([])

  const { load, ...switching } = useSwitching({
    shownId: () => work.value?.id ?? options.id,
    ids: () => neighbours.value.map(({ id }) => id),
    refresh: options.refresh,
  })
  const newRequest = trackLatest()

  async function loadNeighbours() {
    const isLatest = newRequest()
    try {
      const loaded = await options.getNeighbours()
      if (isLatest()) neighbours.value = loaded.filter(hasResult).map(withName)
    } catch (error) {
      // The work is usable without them.
      console.warn(error)
    }
  }

  // Others may have been graded meanwhile.
  onPageReturn(loadNeighbours)
  reloadWhenOutdated(() => {
    void loadNeighbours()
    return options.refresh()
  })

  return {
    work,
    load() {
      if (!neighbours.value.length) void loadNeighbours()
      return load(options.getWork)
    },
    neighbours,
    /** For a work that turns out to belong to another list. */
    loadNeighbours,
    ...switching,
  }
}

const withName = <Other extends Neighbour>(neighbour: Other, index: number) => ({
  ...neighbour,
  // The service may send a number, but an address has text.
  id: String(neighbour.id),
  name: neighbour.name || `第${index + 1}篇`,
})
