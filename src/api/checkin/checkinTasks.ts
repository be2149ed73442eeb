import { apiClient } from '@/api/apiClient'
import { creating } from '@/api/creating'
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'

/** How pupils hand in; the service may send others too. */
export type CheckinSubmitType =
  | 'IMAGE'
  | 'VIDEO'
  | 'AUDIO'
  | 'ELECTRONIC_FILE'
  | 'SIGNATURE'
  | 'UNLIMITED'

/** What its teacher decides about a task. Times are local: 2026-03-05 08:00:00. */
interface CheckinRules {
  title: string
  /** What pupils are asked to do. */
  description: string
  submitType: CheckinSubmitType
  /** When the first day opens. Null: at once. */
  publishTime: string | null
  /** How many days are scheduled, 1 to 150. */
  targetDays: number
  /** 1: Monday, 7: Sunday. */
  weekdays: number[]
  allowLateSubmit: boolean
  /** Each day earns points for the class pet. */
  enablePetReward: boolean
  /** Pupils see the rank board. */
  enableRank: boolean
  /** Every day, 19:30. Null: pupils are not reminded. */
  reminderTime: string | null
  attachments: AttachFile[]
}

/** Something that the pupils of one class do on each of many days. */
export interface CheckinTask extends Partial<{
  [Name in keyof CheckinRules]: CheckinRules[Name] | null
}> {
  id?: string
  /** Goes back with a change, so that the service sees whether somebody else was faster. */
  version?: number | null
  /** Days: 2026-03-05. */
  startDate?: string | null
  endDate?: string | null
  status?: 'NOT_STARTED' | 'IN_PROGRESS' | 'FINISHED' | null
  /** How many of the days have opened. */
  openedDays?: number | null
  className?: string | null
  /** What was published together, class by class. */
  classTabs?: Array<{ checkInId: string; className: string }> | null
  /* For the card in a list; see `CheckinInfo`. */
  scheduledDays?: number | null
  latestDayTotal?: number
  latestDaySubmitted?: number
  latestDayRate?: string
}

export interface CheckinTaskBody extends CheckinRules {
  /** Empty for a change: a task keeps its class. */
  classIds: string[]
  subject: '打卡'
}

export interface CheckinScheduleRequest extends Pick<
  CheckinRules,
  'publishTime' | 'targetDays' | 'weekdays'
> {
  /** The task that is changed; null for a new one. The schedule page leaves it out. */
  checkInId?: string | null
}

export interface CheckinSchedulePreview {
  /** The last scheduled day. */
  endDate?: string | null
  /* For a task that is changed. */
  targetDays?: number
  openedDays?: number
  remainingDays?: number
  oldEndDate?: string | null
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/checkin/task/detail/:checkInId': { reply: CheckinTask | null }
    'POST /user/checkin/task/schedule/preview': {
      again: 'reads'
      body: CheckinScheduleRequest
      reply: CheckinSchedulePreview
    }
    /** Creates one task for each class. */
    'POST /user/checkin/task/create': {
      again: 'adds'
      body: CheckinTaskBody
      reply: Array<{ checkInId: string }> | null
    }
    'PUT /user/checkin/task/update/:checkInId': {
      // Its version is then an older one.
      again: 'refused'
      body: CheckinTaskBody & { version: number | null }
      reply: unknown
    }
  }
}

export const getCheckinTask = (checkInId: string) =>
  apiClient.get('/user/checkin/task/detail/:checkInId', { checkInId })

/** For the page that pupils and parents open without an account. */
export const getSharedCheckinTask = (checkInId: string) =>
  apiClient.get('/user/checkin/task/detail/:checkInId', { checkInId }, { keepsSession: true })

export const previewCheckinSchedule = (schedule: CheckinScheduleRequest) =>
  apiClient.post('/user/checkin/task/schedule/preview', schedule)

export async function createCheckinTask(task: CheckinTaskBody) {
  const created = await creating(
    'taskCreated',
    apiClient.post('/user/checkin/task/create', task, { ifLost: 'task' }),
  )
  return Array.isArray(created) ? created : []
}

export const updateCheckinTask = (
  checkInId: string,
  task: CheckinTaskBody & { version: number | null },
) => apiClient.put('/user/checkin/task/update/:checkInId', { checkInId }, task)
