import { changedScores, type ChangedScore } from '@/pages/private-score/rules/changedScores'
import { takeSubjects, withScores } from '@/pages/private-score/rules/importedScores'
import { matchRows, pupilIdOf } from '@/pages/private-score/rules/rowPupils'
import type { SheetForm } from '@/pages/private-score/rules/sheetForm'
import type { StudentRecord } from '@/api/classes/pupils'
import { confirmReplace, toast } from '@/platform/dialogs'
import type { ImportResult } from './importResult'

async function mayReplace(scores: ChangedScore[]) {
  const pupils = new Set(scores.map(({ row }) => row)).size
  return !pupils || confirmReplace(`${pupils}名学生已录入的成绩会被覆盖`)
}

/**
 * What comes in for another class begins a new table, where namesakes must not get the scores of this
 * one. Says whether it may: the service need not have them. A class that was chosen by mistake knows
 * few of the pupils.
 */
export async function leaveOtherClass(form: SheetForm): Promise<boolean> {
  const others = form.rows.filter(({ studentId, classId }) => studentId && classId !== form.classId)
  if (others.length <= form.rows.length / 2) return true
  if (!(await mayReplace(changedScores(form, form.saved?.rows ?? [])))) return false
  Object.assign(form, { rows: [], saved: undefined })
  return true
}

/**
 * Puts what the teacher brings along into the table, whose pupils are those of the roster. Says
 * whether it is there: nothing is, if she keeps the scores that it would change.
 */
export async function takeImport(
  form: SheetForm,
  { method, subjects, records, summary, errors }: ImportResult,
  roster?: StudentRecord[],
): Promise<boolean> {
  if (method === 'manual') {
    takeSubjects(form, subjects)
    form.importMethod = method
    return true
  }

  const imported = { subjects, records, hasStandards: method === 'excel' }
  const joined = withScores(form, imported, roster)
  const replaced = changedScores(joined, form.rows).filter(({ before }) => before !== undefined)
  if (!(await mayReplace(replaced))) return false
  form.subjects = joined.subjects
  form.rows = joined.rows
  form.importMethod = method
  // They have been read.
  if (method === 'camera') form.photos = []
  if (roster) matchRows(form, roster)

  const done = method === 'camera' ? '识别成功' : '导入成功'
  const result = errors?.length
    ? `导入完成，${errors.length}条异常`
    : `${done}，共${summary?.totalCount || records.length}条`
  // In a long table, she would not see the rows that say so.
  const unknown = form.rows.filter((row) => !pupilIdOf(row, form.classId)).length
  toast(unknown ? `${result}，${unknown}条不在班级名单` : result)
  return true
}
