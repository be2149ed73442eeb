import { apiClient } from '@/api/apiClient'
import { TaskKind } from '@/api/homework/taskKind'
import { deleteTask, type SheetInfo } from '@/api/homework/tasks'
import type { PageRequest, PageResult } from '@/api/paging'
import { appEvents } from '@/platform/appEvents'
import type { SubjectAnalysis } from './analysis'
import { checkDone, unwrapped, type MayBeWrapped, type Outcome, type OutcomeReply } from './replies'

type Id = string | number
/** Local text (2026-03-05 08:00:00) or milliseconds. */
export type ServiceTime = string | number | null

/** Which subjects parents see as a level instead of a score. */
export type LevelScope = 'NONE' | 'PART' | 'ALL'

/** What parents see on the report card. */
export interface StatConfig {
  showSubjectScore: boolean
  showTotalScore: boolean
  showClassRank: boolean
  showSubjectAvg: boolean
  showSubjectMax: boolean
  showSubjectRank: boolean
}

/** One exam's scores for one class, without the scores. */
export interface SheetHeader {
  id?: Id | null
  name?: string | null
  classId?: Id | null
  className?: string | null
  /** The day of the exam. */
  examTime?: ServiceTime
  /** In the place of `examTime`. */
  scoreTime?: ServiceTime
  /** Parents confirm with a handwritten signature. */
  requireSignature?: boolean | null
  levelScope?: LevelScope | null
  levelSubjects?: string[] | null
  statConfig?: Partial<StatConfig> | null
  /** The step of the wizard at which a draft was last saved. */
  step?: number | null
  createTime?: ServiceTime
  updateTime?: ServiceTime
}

/** How a subject's scores become levels. */
export interface LevelStandard {
  subjectName?: string | null
  fullScore?: number | null
  /** The level of a full score. */
  fullLabel?: string | null
  /** From the highest down. */
  levels?: Array<{ label: string; minScore: number }> | null
}

export interface SheetSubject {
  subject?: string | null
  fullScore?: number | null
  sort?: number | null
  scoreLevel?: LevelStandard | null
  /** What the teacher has set for the analysis. */
  analysisRule?: SubjectAnalysis['analysisRule']
}

/** A pupil's score in one subject. */
export interface SheetItem {
  subject?: string | null
  score?: number | string | null
  isAbsent?: boolean | null
  remark?: string | null
}

/** A pupil's scores. One whom the teacher typed in has no `studentId`. */
export interface SheetRecord {
  id?: Id | null
  studentId?: Id | null
  studentName?: string | null
  name?: string | null
  studentNo?: string | null
  items?: SheetItem[] | null
}

export interface ScoreSheet {
  header: SheetHeader
  className: string
  subjects: SheetSubject[]
  /** In the order of the teacher's table. */
  records: SheetRecord[]
}

/** The service names some parts in several ways. */
interface SheetReply extends Pick<
  SheetHeader,
  'id' | 'className' | 'levelScope' | 'levelSubjects' | 'statConfig' | 'step'
> {
  sheetId?: Id | null
  sheetVO?: SheetHeader | null
  sheet?: SheetHeader | null
  subjects?: SheetSubject[] | null
  records?: SheetRecord[] | null
  recordList?: SheetRecord[] | null
  studentRecords?: SheetRecord[] | null
  scoreRecords?: SheetRecord[] | null
  students?: SheetRecord[] | null
}

export interface SheetSettings {
  name: string
  /** Midnight of the exam's day, in milliseconds. */
  examTime: number
  levelScope: LevelScope
  levelSubjects: string[]
  /** Without a rule for the analysis, the one that the teacher has set stays. */
  subjects: Array<Required<SheetSubject> & { analysisRule: null }>
  requireSignature: boolean
  statConfig: StatConfig
}

/** Pupils are matched by `studentId`, since the body names no record. */
export interface EditedRecord {
  studentId: string | null
  studentName: string
  studentNo: string
  items: Array<{ subject: string; score: number; isAbsent: boolean; remark?: string }>
}

export interface SheetDraft extends SheetSettings {
  /** Null for a new one. */
  sheetId: string | null
  /** 0 without a class. */
  classId: Id
  step: number
  records: EditedRecord[]
}

/** The first record is the one that a preview shows. */
export interface SavedDraft {
  sheetId?: Id | null
  recordId?: Id | null
}

/** A published sheet in the teacher's list. */
export interface PublishedSheet extends SheetInfo {
  subjects?: string[] | null
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/private-score/sheet/page': {
      again: 'reads'
      body: PageRequest
      reply: PageResult<PublishedSheet>
    }
    'GET /user/private-score/sheet/:id': { reply: MayBeWrapped<SheetReply> }
    'GET /user/private-score/sheet/hasDraft/:classId': { reply: MayBeWrapped<Id> }
    'POST /user/private-score/sheet/draft/save': {
      again: 'adds'
      body: SheetDraft
      reply: SavedDraft
    }
    'POST /user/private-score/sheet/:id/publish': {
      again: 'same'
      body: SheetSettings
      reply: OutcomeReply
    }
    'POST /user/private-score/sheet/:id/edit': {
      again: 'same'
      body: SheetSettings & { records: EditedRecord[] }
      reply: OutcomeReply
    }
    'GET /user/private-score/sheet/:id/excel': { again: 'adds'; reply: OutcomeReply }
  }
}

export const getPublishedSheets = (request: PageRequest) =>
  apiClient.post('/user/private-score/sheet/page', request)

export const getScoreSheet = async (id: string): Promise<ScoreSheet> =>
  readSheet(await apiClient.get('/user/private-score/sheet/:id', { id }))

export function readSheet(wrapped: MayBeWrapped<SheetReply>): ScoreSheet {
  const reply = unwrapped(wrapped)
  const header = reply?.sheetVO ?? reply?.sheet
  if (!reply || !header) throw new Error('The reply has no score sheet')
  const { recordList, studentRecords, scoreRecords, students } = reply
  return {
    header: {
      ...header,
      id: header.id ?? reply.sheetId ?? reply.id,
      examTime: header.examTime ?? header.scoreTime,
      levelScope: header.levelScope ?? reply.levelScope,
      levelSubjects: header.levelSubjects ?? reply.levelSubjects,
      statConfig: header.statConfig ?? reply.statConfig,
      step: header.step ?? reply.step,
    },
    className: header.className || reply.className || '',
    subjects: reply.subjects ?? [],
    records: reply.records ?? recordList ?? studentRecords ?? scoreRecords ?? students ?? [],
  }
}

/** The id of the class's unfinished sheet, if it has one. */
export async function findDraft(classId: string): Promise<string | undefined> {
  const reply = await apiClient.get('/user/private-score/sheet/hasDraft/:classId', { classId })
  const id = unwrapped(reply)
  return typeof id === 'string' || typeof id === 'number' ? String(id) : undefined
}

export async function deleteDraft(id: string) {
  const outcome = unwrapped((await deleteTask(TaskKind.scoreSheet, id)) as OutcomeReply)
  if (outcome !== true && (outcome as Outcome | null)?.re !== true) throw { msg: '删除失败' }
}

export const saveDraft = (draft: SheetDraft) =>
  apiClient.post('/user/private-score/sheet/draft/save', draft, { ifLost: null })

/** Publishes the scores of the draft that was saved last. */
export async function publishSheet(id: string, settings: SheetSettings) {
  const reply = await apiClient.post('/user/private-score/sheet/:id/publish', { id }, settings, {
    ifLost: 'reload',
  })
  checkDone(reply, '发布失败')
  appEvents.emit('taskCreated')
}

export async function editSheet(id: string, sheet: SheetSettings & { records: EditedRecord[] }) {
  const reply = await apiClient.post('/user/private-score/sheet/:id/edit', { id }, sheet, {
    ifLost: 'reload',
  })
  checkDone(reply, '编辑失败')
  appEvents.emit('taskCreated')
}

/** The service makes the spreadsheet in the background. An empty reply means that it doesn't. */
export async function exportSheet(id: string) {
  const reply = await apiClient.get(
    '/user/private-score/sheet/:id/excel',
    { id },
    { ifLost: 'export' },
  )
  checkDone(reply || false, '导出出错了')
}
