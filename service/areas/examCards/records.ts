import type { AnswerCardBlock, Answers } from '@/api/answerCards/answerSheets'
import type { VisibleConfig } from '@/api/answerCards/examPublication'
import { defineTable } from '@service/core/tables'
import { classes, pupils } from '@service/school/classes'
import { teachers } from '@service/school/teachers'

/** An exam whose answer cards have several pages. */
export interface CardExam {
  id: string
  teacherId: string
  title: string
  classIds: string[]
  /** The questions of each page. */
  pages: AnswerCardBlock[][]
  key: Answers
}

export const cardExams = defineTable<CardExam>({ belongsTo: { teacherId: teachers } })

export type CardStatus =
  | 'scan_pending'
  | 'scan_running'
  | 'scan_failed'
  | 'layout_pending'
  | 'ai_pending'
  | 'ai_running'
  | 'ai_failed'
  | 'success'

/** One pupil's card, with all its pages. */
export interface CardSubmission {
  id: string
  examId: string
  status: CardStatus
  /** The class that the teacher has named; the service may file the card elsewhere. */
  classId: string | null
  /** Null while nobody knows whose card it is. */
  studentId: string | null
  /** As read from the card, until it is assigned to a pupil. */
  studentNo: string
  studentName: string
  score: number
  /** Paths of the stored pages: as photographed, and turned upright. */
  photos: string[]
  alignedPages: string[]
  needsReview: boolean
  /** When the parents got the result. */
  sentAt?: number
}

export const cardSubmissions = defineTable<CardSubmission>({
  belongsTo: { examId: cardExams, classId: classes, studentId: pupils },
})

/** The results of an exam are published for one class at a time. */
export interface Publication {
  examId: string
  classId: string
  /** False once it was revoked; the choice of what parents see stays. */
  isPublished: boolean
  visibleConfig: VisibleConfig
}

export const publications = defineTable<Publication>({
  belongsTo: { examId: cardExams, classId: classes },
})
