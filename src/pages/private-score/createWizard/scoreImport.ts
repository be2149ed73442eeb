import { replaceTable } from '@/pages/private-score/rules/importedScores'
import { unknownRows } from '@/pages/private-score/rules/pupilWarning'
import type { SheetForm } from '@/pages/private-score/rules/sheetForm'
import type { ImportResult } from './importResult'

/** Puts what the teacher brings along in the place of the table. */
export function takeImport(form: SheetForm, { method, subjects, records }: ImportResult) {
  replaceTable(form, { subjects, records, hasStandards: method === 'excel' })
  form.importMethod = method
  // They have been read.
  if (method === 'camera') form.photos = []
  // The draft of another class keeps its own scores.
  if (form.saved?.classId !== form.classId) form.saved = undefined
}

/** What has come in, once the pupils were looked up. */
export function describeImport(form: SheetForm, { method, summary, errors }: ImportResult) {
  const done = method === 'camera' ? '识别成功' : '导入成功'
  const result = errors?.length
    ? `导入完成，${errors.length}条异常`
    : `${done}，共${summary?.totalCount || form.rows.length}条`
  // In a long table, she would not see the rows that say so.
  const unknown = unknownRows(form).length
  return unknown ? `${result}，${unknown}条不在班级名单` : result
}
