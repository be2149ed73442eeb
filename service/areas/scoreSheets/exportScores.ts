/*
 * Exports a score sheet as an xlsx file. The records are read when the export starts, and the job
 * calls `make` for the bytes. The table has one row for each record and three rows of class
 * figures, which count only the pupils who were there.
 */
import { spreadsheet } from '@service/core/documents'
import { startExport } from '@service/school/exportJobs'
import type { TeacherCall } from '@service/school/route'
import { figuresOf, rankOf, scoresIn, totalOf, totalsOf } from './figures'
import { recordsOf, type SheetHomework } from './sheets'

/** All scores as a table, with the figures of the class below them. */
export function exportScores(call: TeacherCall, sheet: SheetHomework) {
  const records = recordsOf(call.state, sheet.id)
  startExport(call, call.teacher, {
    name: sheet.name,
    totalNum: records.length,
    make: async () => ({ bytes: await spreadsheet([tableOf(sheet, records)]), suffix: 'xlsx' }),
  })
}

function tableOf({ name, details }: SheetHomework, records: ReturnType<typeof recordsOf>) {
  const subjects = details.subjects.map(({ subject }) => subject)
  const totals = totalsOf(records)
  // In the order of the headings after name and number: the subjects, then the total. The rows of
  // figures therefore line up, and leave rank and view empty.
  const columns = [...subjects.map((subject) => scoresIn(records, subject)), totals].map(figuresOf)
  return {
    name,
    rows: [
      ['学生姓名', '学号', ...subjects, '总分', '排名', '家长查阅'],
      ...records.map((record) => {
        const total = totalOf(record)
        return [
          record.studentName,
          record.studentNo,
          ...subjects.map((subject) => {
            // A subject missing from the record reads as absent. Without any score, total and rank
            // stay empty.
            const item = record.items.find((other) => other.subject === subject)
            return !item || item.isAbsent ? '缺考' : item.score
          }),
          total,
          total === undefined ? undefined : rankOf(total, totals),
          record.viewTime ? '已查看' : '未查看',
        ]
      }),
      ['平均分', '', ...columns.map((figures) => figures?.average)],
      ['最高分', '', ...columns.map((figures) => figures?.highest)],
      ['中位数', '', ...columns.map((figures) => figures?.median)],
    ],
  }
}
