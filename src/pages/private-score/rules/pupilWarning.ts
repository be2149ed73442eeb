import type { StudentRecord } from '@/api/classes/pupils'
import type { ModalOptions } from '@/platform/dialogs'
import { haveOneName, pupilIdOf } from './rowPupils'
import { missesScores, type SheetForm } from './sheetForm'

/** The rows whose scores no parent will see. */
export const unknownRows = ({ rows, classId }: SheetForm) =>
  rows.filter((row) => !pupilIdOf(row, classId))

/**
 * Those of other classes, as in a table of the whole grade. A pupil's name may stand for that pupil, and
 * without a roster nobody is known to be of another class.
 */
export const foreignRows = (form: SheetForm, roster?: StudentRecord[]) =>
  unknownRows(form).filter((row) => roster?.every((pupil) => !haveOneName(pupil, row)))

/**
 * What the teacher should know before she goes on with the table, if there is anything. Who is absent
 * she is told once.
 */
export function pupilWarning(
  form: SheetForm,
  roster?: StudentRecord[],
  knowsAbsent = false,
): ModalOptions | undefined {
  const isAbsent = !knowsAbsent && form.rows.some((row) => missesScores(row, form.subjects))
  const unknown = unknownRows(form).length
  const foreign = foreignRows(form, roster).length
  const deleteText = foreign && foreign < form.rows.length ? `移除这${foreign}名学生` : undefined
  const notice = unknown && `${unknown}名学生不在班级名单，家长看不到，但会计入排名和平均分`
  if (isAbsent) {
    const content = '请问是否继续下一步？若继续则该学生会被标记为【缺考】'
    return {
      title: '发现未录入成绩的学生',
      content: notice ? `${content}。另外，${notice}。` : content,
      deleteText,
    }
  }
  if (notice) {
    return { title: '发现不在班级名单的学生', content: `${notice}。请问是否继续？`, deleteText }
  }
  return undefined
}
