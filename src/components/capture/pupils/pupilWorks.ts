import { reactive } from 'vue'
import type { AnswerImage } from '@/api/essays/essays'
import type { BatchSubmitResult } from '@/api/homework/batchSubmission'
import type { PupilOrder } from '@/api/homework/homework'
import { picturesOf } from '@/utils/pictures/pictureList'

/** A pupil who has not handed in yet. */
export interface WaitingPupil {
  id: string
  name: string
  studentNo?: string | null
}

/** Names the list of a pupil's pictures, which the page of that pupil and the class camera share. */
export const pupilListId = (homeworkId: string, pupilId: string) => `pupil_${homeworkId}_${pupilId}`

/** The works that may have arrived, because the reply got lost. With a further photo it is another. */
export const doubtfulWorks = reactive(new Set<string>())
/** The work that a list of pictures is now. */
export const contentOf = (listId: string) =>
  JSON.stringify([listId, ...picturesOf(listId).map(({ id }) => id)])

export interface CapturedWork {
  pupil: WaitingPupil
  pictures: AnswerImage[]
}

/** Why a pupil's work can't be submitted yet. */
export interface PupilObstacle {
  /** Shown as soon as the pupil is selected. */
  notice: string
  /** Shown in place of a submission. */
  refusal: string
}

/** What the class camera has to know of a kind of homework. */
export interface PupilWorks {
  /** The maximum number of pictures for each pupil. */
  limit: number
  /** The toast when a pupil without pictures is to be submitted. */
  missing: string
  getPupils(search: { studentName: string; sortType: PupilOrder }): Promise<WaitingPupil[]>
  submit(work: CapturedWork): Promise<unknown>
  /** Some may be refused while the others are taken. */
  submitAll(works: CapturedWork[]): Promise<BatchSubmitResult[]>
  getObstacle?(pupil: WaitingPupil): Promise<PupilObstacle | undefined>
}

/**
 * For each of so many works, in the order in which they were sent: why it was refused, or undefined
 * when it was taken. A work that the reply leaves out counts as refused, so that it stays.
 */
export function refusalsOf(results: BatchSubmitResult[], count: number): Array<string | undefined> {
  const hasIndex = ({ index }: BatchSubmitResult) => index != null && index !== ''
  return Array.from({ length: count }, (_, place) => {
    const own = results.find((result) => hasIndex(result) && Number(result.index) === place)
    // A result with another index is that of another pupil.
    const result = own ?? (results[place] && !hasIndex(results[place]) ? results[place] : undefined)
    return result?.success === true ? undefined : result?.errorMsg || '提交失败'
  })
}
