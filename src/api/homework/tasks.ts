import { apiClient } from '@/api/apiClient'
import type { PageRequest, PageResult } from '@/api/paging'
import type { EssayLanguage, QuestionType } from '@/api/questions/questions'
import { TaskKind, type ClassTaskKind } from './taskKind'

/** An entry of the lists of all the teacher's work. Only its own kind's field is set. */
export interface HomeworkTaskItem {
  dataType: TaskKind
  /** Essay and word homework. */
  homeworkInfo?: HomeworkInfo
  sheetInfo?: SheetInfo
  commentInfo?: CommentInfo
  /** Common and AI-graded homework. */
  smartHomeworkInfo?: SmartHomeworkInfo
  batchInfo?: GradingBatch
  checkinInfo?: CheckinInfo
  scanHomeworkInfo?: ScanHomeworkInfo
}

/** Times are local, 2026-03-05 08:00:00; rates are ready to be shown: 85%. */
interface TaskRecord {
  id: string
  className?: string
  createTime: string
  /** A key of `homeworkTypeNames`. */
  correctType?: string
}

export interface HomeworkInfo extends TaskRecord {
  name?: string
  correctTypeStr?: string
  /** 0: essays. Anything else: words. */
  type: number
  questionInfo?: {
    subject?: string
    typeStr?: string
    questionType?: QuestionType
    isOfficial?: boolean
  } | null
  classId: string
  published: boolean
  deadline?: string | null
  submitNum?: number
  totalNum?: number
  correctedNum?: number
  submitRate?: string
}

export interface SheetInfo extends TaskRecord {
  name?: string
  /** Parents who have seen it, and those who have not. */
  viewed?: number
  unviewed?: number
  viewedRate?: string
}

export interface CommentInfo extends TaskRecord {
  theme?: string
  viewed?: number
  totalNum?: number
  viewedRate?: string
}

export interface SmartHomeworkInfo extends TaskRecord {
  name?: string
  publishStatus?: 'Published' | 'Un_Publish'
  deadline?: string | null
  submitNum?: number
  unSubmitNum?: number
  totalNum?: number
  submitRate?: string
  /** AI-graded only: the reference answer; its status is "Analysis" until it is analysed. */
  questionId?: string | null
  analysisStatus?: string
  /** AI-graded only: the number of graded works. */
  correctNum?: number
}

export interface CheckinInfo extends Omit<TaskRecord, 'createTime'> {
  title?: string
  status?: 'NOT_STARTED' | 'IN_PROGRESS' | 'FINISHED'
  openedDays?: number
  scheduledDays?: number
  /** Days: 2026-03-05. */
  startDate?: string | null
  endDate?: string | null
  publishTime?: string
  latestDayTotal?: number
  latestDaySubmitted?: number
  latestDayRate?: string
}

export interface ScanHomeworkInfo extends TaskRecord {
  title?: string
  submittedCount?: number
  totalNum?: number
  submitRate?: string
  submitNum?: number
  correctedNum?: number
}

/**
 * Works that were submitted together, without a class, to be graded under one standard. Their calls
 * are in gradingBatches.ts.
 */
export interface GradingBatch extends GradingProgress {
  id: string
  /** "Zw" or empty: essays. "SmartHomework": graded by AI. Any other: a type of word exercise. */
  correctType?: string
  correctTypeStr?: string
  questionName?: string
  /** Empty: the general standard. */
  questionId?: string
  grade?: string | null
  score?: number | null
  subject?: EssayLanguage
  createTime: string
}

export interface GradingProgress {
  /** Also counts the works that could not be graded. */
  correctedNum: number
  totalNum: number
}

export interface HomeTaskSearch extends PageRequest {
  /** Names from `getHomeTaskTypes`. Null or an empty list: every type. */
  types: string[] | null
  /** A value of the dictionary "TaskTimeRangeEnum". */
  timeRange: string
  /** Searched for in the remark names. */
  remark: string
}

export type HomeTaskRequest = HomeTaskSearch & { includeCheckinScan: boolean }

export interface ClassTaskSearch extends PageRequest {
  /** Null: every kind. */
  type: ClassTaskKind | null
  /** Searched for in the names. */
  name: string
  /** Missing: all classes. */
  classId?: string
}

export interface HomeTaskType {
  name: string
  desc?: string | null
}

declare module '@/platform/appEvents' {
  interface AppEvents {
    /** Classes were given something, on a page above the lists that show it. */
    taskCreated: void
    /**
     * Something was deleted that tasks consist of: a question with all homework that belonged to it,
     * or an essay of a batch.
     */
    tasksDeleted: void
  }
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/homework/task/homePageTypes': { reply: HomeTaskType[] }
    'POST /user/homework/task/homePage': {
      again: 'reads'
      body: HomeTaskRequest
      reply: PageResult<HomeworkTaskItem>
    }
    /** What the classes were given; without the batches that belong to no class. */
    'POST /user/homework/task/page': {
      again: 'reads'
      body: ClassTaskSearch & { includeCheckinScan: boolean }
      reply: PageResult<HomeworkTaskItem>
    }
    /** "Analysis" while the service is still analysing the reference answer. */
    'GET /user/smartGrading/question/analysisStatus/:id': { reply: string }

    'DELETE /user/homework/manage/:id': { again: 'same'; reply: unknown }
    'DELETE /user/private-score/sheet/:id/delete': { again: 'same'; reply: unknown }
    'DELETE /user/comment/delete/:id': { again: 'same'; reply: unknown }
    'DELETE /user/smartGrading/homework/:id': { again: 'same'; reply: unknown }
    'DELETE /user/checkin/task/:id': { again: 'same'; reply: unknown }
    'DELETE /user/scanHomework/:id': { again: 'same'; reply: unknown }
  }
}

export const getHomeTaskTypes = () => apiClient.get('/user/homework/task/homePageTypes')

export const getHomeTasks = (search: HomeTaskSearch) =>
  apiClient.post('/user/homework/task/homePage', { ...search, includeCheckinScan: true })

export const getClassTasks = (search: ClassTaskSearch) =>
  apiClient.post('/user/homework/task/page', { ...search, includeCheckinScan: true })

const deletionPaths = {
  [TaskKind.essayHomework]: '/user/homework/manage/:id',
  [TaskKind.wordHomework]: '/user/homework/manage/:id',
  [TaskKind.scoreSheet]: '/user/private-score/sheet/:id/delete',
  [TaskKind.classComment]: '/user/comment/delete/:id',
  [TaskKind.commonHomework]: '/user/smartGrading/homework/:id',
  [TaskKind.smartHomework]: '/user/smartGrading/homework/:id',
  [TaskKind.checkin]: '/user/checkin/task/:id',
  [TaskKind.scanHomework]: '/user/scanHomework/:id',
} as const

/** Except for essay, word and scan homework, a reply of null, false, 0 or '' means "not deleted". */
export const deleteTask = (kind: ClassTaskKind, id: string) =>
  apiClient.delete(deletionPaths[kind], { id })

export const getAnalysisStatus = (questionId: string) =>
  apiClient.get('/user/smartGrading/question/analysisStatus/:id', { id: questionId })
