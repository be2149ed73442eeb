import type { CorrectResult } from '@/api/essays/essayResult'
import { getBatchEssays, getEssay, type GradedEssay } from '@/api/essays/essays'
import { getEssayPupils } from '@/api/homework/essayHomework'
import { PupilFilter } from '@/api/homework/homework'
import { toNeighbour, useGradedWorks, type Neighbour } from '@/components/records/useGradedWorks'
import { decodeQueryValue } from '@/platform/pages'

interface Query {
  id?: string
  /** The encoded id, when the page was opened from a shared QR code. */
  scene?: string
  batchId?: string
  homeworkId?: string
}

/** The current essay, with the others of its batch or homework. `refresh` must call `load`. */
export function useEssayResult(query: Query, refresh: () => unknown) {
  const works = useGradedWorks({
    id: decodeQueryValue(query.scene || query.id),
    getWork: getGradedEssay,
    getNeighbours: () => getNeighbours(query),
    refresh,
  })

  /** Shows parts of the result that the teacher has just saved. */
  function change(parts: Partial<CorrectResult>) {
    Object.assign(works.work.value!.correctResult, parts)
    works.changed()
  }

  return { ...works, change }
}

async function getGradedEssay(id: string) {
  const essay = await getEssay(id)
  if (!essay.correctResult) throw { msg: '这篇作文还没有批改结果' }
  return essay as GradedEssay
}

async function getNeighbours({ scene, batchId, homeworkId }: Query): Promise<Neighbour[]> {
  if (scene) return []
  if (batchId) return getBatchEssays(batchId)
  if (!homeworkId) return []
  return (await getEssayPupils(homeworkId, PupilFilter.submitted)).map(toNeighbour)
}
