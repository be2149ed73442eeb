import type { AnswerCardBlock, Answers } from '@/api/answerCards/answerSheets'
import { defineTable } from '@service/core/tables'
import { classes, pupils } from '@service/school/classes'
import { teachers } from '@service/school/teachers'

/** An exam whose answer sheets have one page. */
export interface SheetExam {
  id: string
  teacherId: string
  title: string
  classIds: string[]
  blocks: AnswerCardBlock[]
  key: Answers
  templatePicture: string
}

export const sheetExams = defineTable<SheetExam>({ belongsTo: { teacherId: teachers } })

/** What was read from a pupil's sheet, and filed. Each pupil has one in an exam. */
export interface SheetResult {
  id: string
  examId: string
  studentNo: string
  studentName: string
  classId: string | null
  studentId: string | null
  answers: Answers
  score: number
  imageUrl: string
  originalImageUrl: string
  /** Local: 2026-03-05 08:00:00. */
  scanTime: string
}

export const sheetResults = defineTable<SheetResult>({
  belongsTo: { examId: sheetExams, classId: classes, studentId: pupils },
})
