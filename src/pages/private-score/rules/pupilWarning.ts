import type { StudentRecord } from '@/api/classes/pupils'
import type { ModalOptions } from '@/platform/dialogs'
import { haveOneName, pupilIdOf } from './rowPupils'
import type { SheetForm } from './sheetForm'

/** The rows whose scores no parent will see. */
export const unknownRows = ({ rows, classId }: SheetForm) =>
  rows.filter((row) => !pupilIdOf(row, classId))

/**
 * Those of other classes, as in a table of the whole grade. A pupil's name may stand for that pupil, and
 * without a roster nobody is known to be of another class.
 */
export const foreignRows = (form: SheetForm, roster?: StudentRecord[]) =>
  unknownRows(form).filter((row) => roster?.every((pupil) => !haveOneName(pupil, row)))

/** Before a pupil whose name was misread counts as absent. */
export function unknownWarning(form: SheetForm, roster?: StudentRecord[]): ModalOptions {
  const foreign = foreignRows(form, roster).length
  return {
    title: '发现不在班级名单的学生',
    content: `${unknownRows(form).length}名学生不在班级名单，家长看不到。姓名可能有误，请核对。`,
    confirmText: '去核对',
    cancelText: '继续下一步',
    deleteText: foreign && foreign < form.rows.length ? `移除这${foreign}名学生` : undefined,
  }
}

export const absentWarning: ModalOptions = {
  title: '发现未录入成绩的学生',
  content: '请问是否继续下一步？若继续则该学生会被标记为【缺考】',
}
