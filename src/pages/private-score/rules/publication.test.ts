/*
 * Checks what the opener is told about a published sheet, built from the form alone. Ids and names
 * come from the rows, while the form's switches for parents become `enabledStats` under other
 * names.
 */
import { expect, it } from 'vitest'
import { publicationOf } from './publication'
import { newRow, newSheetForm } from './sheetForm'

it('tells the opener of the published sheet, with its rows and what parents see', () => {
  // A name of spaces is trimmed to nothing and gives way to the default.
  const form = { ...newSheetForm(), classId: '9', className: '苹果班', name: ' ' }
  form.examDay = '2026年03月05日'
  form.visible.showSubjectMax = true
  form.rows = [newRow({ studentId: '7', name: '王小明', studentNo: '01' }, form)]
  // Renaming after `newRow` leaves `originalName` as it was. The row then counts as no pupil of
  // the class: `studentId` is null, and the old id remains in `sourceStudentId`.
  form.rows[0].name = '王小红'
  // The id and the publishing day depend on the clock, so patterns stand in for them.
  expect(publicationOf(form)).toEqual({
    id: expect.stringMatching(/^exam-\d{13}$/),
    name: '考试成绩',
    className: '苹果班',
    subjects: ['语文', '数学'],
    examTime: '2026年03月05日',
    publishTime: expect.stringMatching(/^\d{4}年\d\d月\d\d日$/),
    attachmentName: '在线手工创建表格.xlsx',
    grades: [
      {
        studentId: null,
        sourceStudentId: '7',
        name: '王小红',
        originalName: '王小明',
        studentNo: '01',
        isRead: false,
        scores: { 语文: null, 数学: null },
      },
    ],
    signatureRequired: false,
    isGradeMode: false,
    enabledStats: {
      subjectScore: true,
      totalScore: true,
      classRank: false,
      avgScore: false,
      maxScore: true,
      subjectRank: false,
    },
  })
  expect(publicationOf({ ...form, importMethod: 'excel' }).attachmentName).toBe(
    '导入上传清单表.xlsx',
  )
})
