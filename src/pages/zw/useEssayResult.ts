import { computed, ref } from 'vue'
import type { CorrectResult } from '@/api/essays/essayResult'
import { getBatchEssays, getEssay, type GradedEssay } from '@/api/essays/essays'
import { getEssayPupils } from '@/api/homework/essayHomework'
import { PupilFilter, type HomeworkPupil } from '@/api/homework/homework'
import { isGraded } from '@/components/records/recordState'
import { decodeQueryValue } from '@/platform/pages'

interface Query {
  id?: string
  /** The encoded id, when the page was opened from a shared QR code. */
  scene?: string
  batchId?: string
  homeworkId?: string
}

/**
 * The current essay, and switching to the others of its batch or homework. The previous essay stays
 * shown, with its own id, until the next has loaded. `refresh` must call `load`.
 */
export function useEssayResult(query: Query, refresh: () => unknown) {
  const essay = ref<GradedEssay>()
  const neighbours = ref<Array<{ id: string; name: string }>>([])
  const firstId = decodeQueryValue(query.scene || query.id)
  const nextId = ref<string>()
  const indexOfEssay = (id?: string) =>
    neighbours.value.findIndex((neighbour) => neighbour.id === id)

  let pendingLoads = 0

  async function load() {
    if (!neighbours.value.length) void loadNeighbours()
    const id = nextId.value ?? essay.value?.id ?? firstId
    pendingLoads += 1
    try {
      const record = await getEssay(id)
      if (!record.correctResult) throw { msg: '这篇作文还没有批改结果' }
      return record as GradedEssay
    } finally {
      pendingLoads -= 1
      if (id === nextId.value) nextId.value = undefined
    }
  }

  /** Shows parts of the result that the teacher has just saved. */
  function change(parts: Partial<CorrectResult>) {
    Object.assign(essay.value!.correctResult, parts)
    // The reply that is on its way may be older than the change.
    if (pendingLoads) void refresh()
  }

  async function loadNeighbours() {
    try {
      neighbours.value = (await getNeighbours(query)).filter(isGraded).map(withName)
    } catch (error) {
      // The essay is usable without them; the next load tries again.
      console.warn(error)
    }
  }

  return {
    essay,
    load,
    change,
    neighbours,
    isSwitching: computed(() => nextId.value !== undefined),
    nextIndex: computed(() => indexOfEssay(nextId.value)),
    /** The current essay's index in `neighbours`; setting it switches to that essay. */
    activeIndex: computed({
      get: () => indexOfEssay(essay.value?.id),
      set(activeIndex) {
        const { id } = neighbours.value[activeIndex]
        if (id === nextId.value) return
        nextId.value = id
        void refresh()
      },
    }),
  }
}

interface Neighbour {
  id: string
  name: string
  status: HomeworkPupil['status']
}

async function getNeighbours({ scene, batchId, homeworkId }: Query): Promise<Neighbour[]> {
  if (scene) return []
  if (batchId) return getBatchEssays(batchId)
  if (!homeworkId) return []
  const pupils = await getEssayPupils(homeworkId, PupilFilter.submitted)
  return pupils.map(({ answerId, name, status }) => ({ id: answerId!, name: name ?? '', status }))
}

const withName = ({ id, name }: Neighbour, index: number) => ({
  id,
  name: name || `第${index + 1}篇`,
})
