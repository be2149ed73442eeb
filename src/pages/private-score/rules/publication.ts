import { examDayOf } from './examDay'
import { pupilIdOf } from './rowPupils'
import { defaultName, type SheetForm } from './sheetForm'

export type Publication = ReturnType<typeof publicationOf>

/** What the wizard tells the page that opened it about a sheet that was just published. */
export const publicationOf = (form: SheetForm) => ({
  /** Not the service's: the sheet has another one there. */
  id: `exam-${Date.now()}`,
  name: form.name.trim() || defaultName,
  className: form.className,
  subjects: form.subjects.map(({ name }) => name),
  examTime: form.examDay,
  publishTime: examDayOf(Date.now()),
  attachmentName: form.importMethod === 'excel' ? '导入上传清单表.xlsx' : '在线手工创建表格.xlsx',
  grades: form.rows.map((row) => ({
    studentId: pupilIdOf(row, form.classId),
    sourceStudentId: row.studentId,
    name: row.name,
    originalName: row.originalName,
    studentNo: row.studentNo,
    isRead: false,
    scores: row.scores,
  })),
  signatureRequired: form.requireSignature,
  isGradeMode: false,
  enabledStats: {
    subjectScore: form.visible.showSubjectScore,
    totalScore: form.visible.showTotalScore,
    classRank: form.visible.showClassRank,
    avgScore: form.visible.showSubjectAvg,
    maxScore: form.visible.showSubjectMax,
    subjectRank: form.visible.showSubjectRank,
  },
})
