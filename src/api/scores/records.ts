/*
 * Reads which parents have seen and signed a sheet's scores, fetches and saves one pupil's record,
 * and reminds parents. The calls go through apiClient, and where a reply may be wrapped once more
 * or hide a refusal, unwrapped or checkDone settles that before the caller sees it.
 */
import { apiClient } from '@/api/apiClient'
import type { ReminderResult } from '@/api/reminders'
import { checkDone, unwrapped, type MayBeWrapped, type OutcomeReply } from './replies'
import type { SheetHeader, SheetItem } from './sheets'

type Id = string | number
type RecordStatus = 'PUBLISHED' | 'VIEWED'

/** Whether a pupil's parents have read and signed the scores. */
export interface RecordReadState {
  id?: Id | null
  studentId?: Id | null
  studentName?: string | null
  studentNo?: string | null
  status?: RecordStatus | null
  viewTime?: string | null
  signatureUrl?: string | null
  signatureTime?: string | null
}

/** One pupil's report. All of its figures come from the service. */
export interface ScoreRecordDetail {
  sheetVO?: SheetHeader | null
  recordVO?: PupilRecord | null
  items?: ReportItem[] | null
  className?: string | null
}

interface PupilRecord extends RecordReadState {
  totalScore?: number | null
  totalLevel?: string | null
  classRank?: number | null
  signatureUserId?: Id | null
}

export interface ReportItem extends SheetItem {
  id?: Id | null
  /** Only where parents see the subject as a level. */
  level?: string | null
  avgScore?: number | null
  maxScore?: number | null
  subjectRank?: number | null
}

/**
 * The body of a save, which sends the pupil's identity along with the scores.
 */
export interface EditedScores {
  /** 0 for a pupil who is not on the roster. */
  studentId: Id
  studentName: string
  studentNo: string
  items: Array<{ subject: string; score: number; isAbsent: boolean; remark: string }>
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/private-score/sheet/:id/record/list': {
      again: 'reads'
      body: { status: RecordStatus }
      reply: MayBeWrapped<RecordReadState[]>
    }
    'GET /user/private-score/sheet/:id/record/:recordId': { reply: ScoreRecordDetail }
    'POST /user/private-score/sheet/:id/record/:recordId/save': {
      again: 'same'
      body: EditedScores
      reply: OutcomeReply
    }
    'POST /user/private-score/sheet/:id/remind': {
      again: 'adds'
      reply: MayBeWrapped<ReminderResult>
    }
  }
}

/** Of all pupils; it is known only once both lists are. */
export async function getReadStates(id: string): Promise<RecordReadState[]> {
  // The service lists one status per request. A reply that holds no array, null for instance,
  // counts as no records, while a failed request rejects.
  const list = async (status: RecordStatus) => {
    const path = '/user/private-score/sheet/:id/record/list'
    const records = unwrapped(await apiClient.post(path, { id }, { status }))
    return Array.isArray(records) ? records : []
  }
  // The PUBLISHED records come first whichever reply arrives earlier. If one request fails, the
  // whole call rejects, so a caller can't take half the class for all of it.
  return (await Promise.all([list('PUBLISHED'), list('VIEWED')])).flat()
}

export const getScoreRecord = (id: string, recordId: string) =>
  apiClient.get('/user/private-score/sheet/:id/record/:recordId', { id, recordId })

export async function saveScoreRecord(id: string, recordId: string, scores: EditedScores) {
  const path = '/user/private-score/sheet/:id/record/:recordId/save'
  // A refusal can arrive under a success code: false or { re: false } throws here, with the
  // service's `msg` if it has one. An empty reply passes as saved.
  checkDone(await apiClient.post(path, { id, recordId }, scores, { ifLost: 'reload' }), '保存失败')
}

/**
 * An empty reply becomes {}, so callers can read the result's fields without a null check.
 */
export const remindOfScores = async (id: string): Promise<ReminderResult> =>
  unwrapped(
    await apiClient.post('/user/private-score/sheet/:id/remind', { id }, undefined, {
      ifLost: 'reminder',
    }),
  ) ?? {}
