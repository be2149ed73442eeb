import type { AnalysisRule } from '@/api/scores/analysis'
import type { LevelScope, StatConfig } from '@/api/scores/sheets'
import { Refusal } from '@service/core/http/refusal'
import type { Context } from '@service/core/service'
import type { State } from '@service/core/state'
import { defineTable } from '@service/core/tables'
import { classes, labelOfClass, pupils } from '@service/school/classes'
import { cardFields } from '@service/school/homework/cards'
import { allHomework, type Homework } from '@service/school/homework/homework'
import { defineHomeworkKind } from '@service/school/homework/kinds'
import { taskKind } from '@service/school/taskTypes'
import type { TeacherContext } from '@service/school/teachers'

export interface SheetDetails {
  /** Only its teacher sees it yet. */
  isDraft: boolean
  /** The step of the wizard at which the draft was saved. */
  step: number
  /** Midnight of the exam's day, in milliseconds. */
  examTime: number
  updateTime: string
  subjects: StoredSubject[]
  requireSignature: boolean
  levelScope: LevelScope
  levelSubjects: string[]
  statConfig: StatConfig
  /** The rate standards that the teacher has set, by subject. Edits of the sheet leave them alone. */
  analysisRules?: Record<string, AnalysisRule>
}

export interface StoredSubject {
  subject: string
  scoreLevel: LevelStandard
}

export interface LevelStandard {
  fullScore: number
  /** The level of a full score. */
  fullLabel: string
  /** From the highest down. */
  levels: Array<{ label: string; minScore: number }>
}

export type SheetHomework = Homework<SheetDetails>

/** A pupil's scores in one exam. */
export interface ScoreRecord {
  id: string
  sheetId: string
  /** Missing for a pupil whom the teacher typed in. */
  pupilId?: string
  studentName: string
  studentNo: string
  items: StoredScore[]
  /** When the parents have read it. */
  viewTime?: string
  signature?: { url: string; time: string }
}

export interface StoredScore {
  subject: string
  score: number
  isAbsent: boolean
  remark: string
}

export const scoreRecords = defineTable<ScoreRecord>({
  belongsTo: { sheetId: allHomework, pupilId: pupils },
})

/** In the order of the teacher's table. */
export const recordsOf = (state: State, sheetId: string) =>
  scoreRecords(state).filter((record) => record.sheetId === sheetId)

/** The scores of an exam. Parents see only those of their own child. */
export const scoreSheets = defineHomeworkKind<SheetDetails>({
  name: 'PrivateScore',
  dataType: taskKind.scoreSheet,
  label: '成绩单',
  order: 100,
  deletePath: '/user/private-score/sheet/:id/delete',
  isListed: ({ details }) => !details.isDraft,
  toCard: ({ state }, sheet) => ({
    sheetInfo: {
      ...cardFields(state, sheet),
      ...sheetCard(state, sheet),
      correctType: 'PrivateScore',
    },
  }),
})

export function sheetCard(state: State, sheet: SheetHomework) {
  const records = recordsOf(state, sheet.id)
  const viewed = records.filter(({ viewTime }) => viewTime).length
  const { id, className, createTime } = cardFields(state, sheet)
  return {
    id,
    name: sheet.name,
    className,
    createTime,
    viewed,
    unviewed: records.length - viewed,
    viewedRate: `${records.length ? Math.round((viewed / records.length) * 100) : 0}%`,
  }
}

export function findSheet(call: TeacherContext, id: string): SheetHomework {
  const sheet = scoreSheets.find(call, id)
  const isForeignDraft = sheet.details.isDraft && sheet.creatorId !== call.teacher.id
  if (isForeignDraft) throw new Refusal(1002, '成绩单不存在或已被删除')
  return sheet
}

export const classNameOf = ({ state }: Context, { classId }: SheetHomework) =>
  labelOfClass(classes(state).get(classId)!)

export function headerOf({ id, name, classId, createTime, details }: SheetHomework) {
  const { examTime, updateTime, requireSignature, levelScope, levelSubjects, statConfig } = details
  return {
    id,
    name,
    classId,
    examTime,
    requireSignature,
    levelScope,
    levelSubjects,
    statConfig,
    step: details.step,
    createTime,
    updateTime,
  }
}
