import { apiClient } from '@/api/apiClient'
import type { AnswerImage } from '@/api/essays/essays'

/** What the pages of a run are. The service cuts those of `essayColumns` into their columns. */
export const RunType = { essayColumns: 0, words: 1, essay: 2, smart: 4 } as const

export type RunType = (typeof RunType)[keyof typeof RunType]

export const PageStatus = {
  /** No pupil was found. */
  failed: 0,
  matched: 1,
  /** The pupil had already handed in, so nothing was submitted. */
  duplicate: 2,
  /** The pupil has to hand in the first draft before this one. */
  noFirstDraft: 3,
  /** The day's grading count was used up. */
  noQuota: 4,
} as const

export type PageStatus = (typeof PageStatus)[keyof typeof PageStatus]

/** One page of a run. */
export interface GridPageResult {
  status: PageStatus
  /** The page as it was uploaded. */
  imgUrl: string
  /** What was submitted of it for the pupil: its columns, or the page itself. */
  splitImgUrlList?: string[] | null
  name?: string | null
  studentNo?: string | null
  studentId?: string | null
}

/** The service's latest attempt to find the pupils on the pages of a whole class. */
export interface GridBatchResult {
  type: RunType
  /** "Uploaded" is still running; both others are final. */
  status: 'Uploaded' | 'Detected' | 'Corrected'
  /** Counted in works, not in pages. */
  successNum: number
  failNum: number
  imgResultJson?: GridPageResult[] | null
}

export interface NewRun {
  /** The pages of a class, or a single PDF with all of them. */
  answerList: AnswerImage[]
  homeworkId: string
  type: RunType
}

/** Pages of a run that the teacher has given to a pupil. */
export interface PageAssignment {
  studentId: string
  imgUrlList: string[]
  /** The columns that were submitted in their place. Runs of words have none, and leave it out. */
  splitImgUrlList?: string[]
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/homework/grid/submit/batch/v2': { again: 'refused'; body: NewRun }
    'GET /user/homework/grid/detail/:homeworkId': {
      reply: GridBatchResult | Record<string, never> | null
    }
    'POST /user/homework/grid/updateResult/:homeworkId': { again: 'same'; body: PageAssignment }
  }
}

export const startRecognition = (run: NewRun) =>
  apiClient.post('/user/homework/grid/submit/batch/v2', run, { ifLost: null })

/** The service's ids may be numbers; a pupil is found by comparing them. */
const withTextId = (page: GridPageResult): GridPageResult => ({
  ...page,
  studentId: page.studentId && String(page.studentId),
})

/** Null when the homework has had no run yet. */
export async function getRecognitionRun(homeworkId: string): Promise<GridBatchResult | null> {
  const run = await apiClient.get('/user/homework/grid/detail/:homeworkId', { homeworkId })
  if (!run?.status) return null
  const { imgResultJson, ...result } = run as GridBatchResult
  return { ...result, imgResultJson: imgResultJson?.map(withTextId) }
}

/** Takes pages out of the run's failed ones. */
export const recordAssignment = (homeworkId: string, assignment: PageAssignment) =>
  apiClient.post('/user/homework/grid/updateResult/:homeworkId', { homeworkId }, assignment)
