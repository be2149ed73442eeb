import type { GridBatchResult, PageStatus, RunType } from '@/api/homework/recognition'
import type { AnswerImage } from '@/api/essays/essays'
import type { Service } from '@service/core/service'
import { defineValue } from '@service/core/state'
import { defineTable } from '@service/core/tables'
import { pupils, type Pupil } from '@service/school/classes'
import { allHomework } from '@service/school/homework/homework'

export interface StoredPage extends AnswerImage {
  status: PageStatus
  pupilId?: string
  /** What was handed in of it; none while it waits for the teacher. */
  handedIn: AnswerImage[]
}

/** The latest run of a homework, by the homework's id. */
export interface StoredRun {
  homeworkId: string
  type: RunType
  status: GridBatchResult['status']
  pages: StoredPage[]
}

export const recognitionRuns = defineTable<StoredRun>({ belongsTo: { homeworkId: allHomework } })

/** The service imports no values from the app; the types keep both equal. */
export const pageStatus: typeof PageStatus = {
  failed: 0,
  matched: 1,
  duplicate: 2,
  noFirstDraft: 3,
  noQuota: 4,
}
export const runType: typeof RunType = { essayColumns: 0, words: 1, essay: 2, smart: 4 }

export interface Outcome {
  /** After "Detected", the matched pages wait for the teacher to hand them in. */
  status?: 'Detected' | 'Corrected'
  /** What becomes of the first pages. Those after them follow the usual rule. */
  pages?: PageStatus[]
}

/** What tests and journeys want of the next runs: `outcomes(server.state).next = { … }`. */
export const outcomes = defineValue((): { next: Outcome } => ({ next: {} }))

export function toResult({ state, urlOf }: Service, run: StoredRun): GridBatchResult {
  const { type, status, pages } = run
  const matched = pages.filter((page) => page.status === pageStatus.matched)
  return {
    type,
    status,
    successNum: new Set(matched.map(({ pupilId }) => pupilId)).size,
    failNum: pages.filter((page) => page.status === pageStatus.failed).length,
    imgResultJson:
      status === 'Uploaded'
        ? null
        : pages.map((page) => ({
            status: page.status,
            imgUrl: urlOf(page.imgUrl),
            splitImgUrlList: page.handedIn.map(({ imgUrl }) => urlOf(imgUrl)),
            ...pupilFields(pupils(state).get(page.pupilId)),
          })),
  }
}

const pupilFields = (pupil?: Pupil) => ({
  name: pupil?.name,
  studentNo: pupil?.studentNo,
  studentId: pupil?.id,
})
