import { apiClient } from '@/api/apiClient'
import type { AnswerImage, EssayStatus } from '@/api/essays/essays'
import type { EssayLanguage, EssayQuestion, QuestionForm } from '@/api/questions/questions'
import type { QuestionZcType } from '@/api/words/zcType'

/** When a homework opens and closes. Times are local: 2026-03-05 08:00:00. */
export interface PublishParams {
  /** Null: at once. */
  publishTime: string | null
  /** Null: never closes. */
  deadline: string | null
  /** Null: pupils are not reminded. */
  remindTime: string | null
  /** Settings that the app doesn't know are sent back unchanged. */
  settings: { enableHomeworkReward: boolean; allowResubmit: boolean; [name: string]: unknown }
}

/** What the records of essay and word homework have in common. */
interface HomeworkRecord extends Partial<PublishParams> {
  id: string
  name: string
  createTime: string
  /* The rest is left out for somebody without a session, who follows an invitation. */
  creatorId?: string
  /** See `essayHomeworkType`. */
  type?: number
  classId?: string
  /** Its name, or its grade when it has none. */
  className?: string
  /** With its unit: 3班. */
  classNum?: string
}

export interface EssayHomeworkRecord extends HomeworkRecord {
  subject?: EssayLanguage | null
  /** Its own copy of the question. Null: the general standard, without a score. */
  questionInfo?: EssayQuestion | null
}

export interface WordHomeworkRecord extends HomeworkRecord {
  /** How it is graded; may be empty. */
  correctType?: string | null
  /** Empty: the default standard of its type. */
  zcQuestionId?: string | null
  /** Also set without a question: then it has only a type. */
  questionInfo?: {
    id?: string | null
    type?: QuestionZcType
    typeStr?: string
    name?: string | null
    createTime?: string | null
    /** The question as it was saved, as an object or as JSON. */
    contentJson?: unknown
  } | null
}

/** Which pupils of a homework's class a request lists. */
export const PupilFilter = { all: 0, notSubmitted: 1, submitted: 2 } as const

export type PupilFilter = (typeof PupilFilter)[keyof typeof PupilFilter]

/** In which order they come: that of the class, by their numbers, or by their names. */
export const PupilOrder = { roster: 0, number: 1, name: 2 } as const

export type PupilOrder = (typeof PupilOrder)[keyof typeof PupilOrder]

export interface PupilSearch {
  /** Searched for in names and numbers. */
  studentName: string
  type: PupilFilter
  sortType?: PupilOrder
}

/** A pupil of a homework's class, and what has become of the pupil's work. */
export interface HomeworkPupil {
  /** The pupil's, not the work's. */
  id: string
  name?: string | null
  studentNo?: string | null
  /** The work's id; empty until one is handed in. */
  answerId?: string | null
  status: EssayStatus | 'UnSubmit'
  userScore?: number | null
}

/** The counts are those of the whole class, whatever was searched for. */
export interface HomeworkSubmitInfo {
  students: HomeworkPupil[]
  submittedCount: number
  notSubmittedCount: number
  submitRate: string
}

/** Pages that the teacher hands in for one pupil. */
export interface PupilPages {
  homeworkId: string
  studentId: string
  userImgAnswerList: AnswerImage[]
}

/** The whole record with the changes: a field that is left out may be lost. */
export type EssayHomeworkForm = EssayHomeworkRecord &
  PublishParams & { questionInfo: QuestionForm | null }

declare module '@/api/calls' {
  interface Calls {
    'PUT /user/homework/manage/:homeworkId': {
      again: 'same'
      body: EssayHomeworkForm | (WordHomeworkRecord & PublishParams)
      reply: Partial<HomeworkRecord> | null
    }
    /** Also for the invitation, which pupils and parents open without an account. */
    'GET /user/homework/manage/:homeworkId': { reply: EssayHomeworkRecord | WordHomeworkRecord }
  }
}

/** For those who don't know its kind yet. */
export const getHomework = (homeworkId: string) =>
  apiClient.get('/user/homework/manage/:homeworkId', { homeworkId })

export const getEssayHomework = (homeworkId: string) =>
  getHomework(homeworkId) as Promise<EssayHomeworkRecord>

export const updateEssayHomework = (homework: EssayHomeworkForm) =>
  apiClient.put('/user/homework/manage/:homeworkId', { homeworkId: homework.id }, homework)

export const getWordHomework = (homeworkId: string) =>
  getHomework(homeworkId) as Promise<WordHomeworkRecord>

export const getInvitedHomework = (homeworkId: string) =>
  apiClient.get('/user/homework/manage/:homeworkId', { homeworkId }, { keepsSession: true })
