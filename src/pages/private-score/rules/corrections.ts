import type { ScoreRow, SheetForm } from './sheetForm'

/**
 * Takes over the scores that a colleague has corrected since the sheet was opened, and this teacher
 * has not: saving would put the old ones back.
 */
export function takeCorrections(form: SheetForm, opened: SheetForm, latest: SheetForm) {
  for (const { studentId, name, studentNo, scores } of form.rows) {
    const isSame = (other: ScoreRow) =>
      studentId
        ? other.studentId === studentId
        : !other.studentId && other.name === name && other.studentNo === studentNo
    const before = opened.rows.find(isSame)?.scores
    const now = latest.rows.find(isSame)?.scores
    if (!before || !now) continue
    for (const subject in scores) {
      const isUntouched = subject in before && scores[subject] === before[subject]
      if (isUntouched && subject in now) scores[subject] = now[subject]
    }
  }
}
