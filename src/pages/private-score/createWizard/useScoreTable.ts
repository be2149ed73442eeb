import type { Ref } from 'vue'
import type { StudentRecord } from '@/api/classes/pupils'
import { highScores, type HighScore } from '@/pages/private-score/rules/highScores'
import {
  absentWarning,
  foreignRows,
  unknownRows,
  unknownWarning,
} from '@/pages/private-score/rules/pupilWarning'
import { dropForeignPupils, findPupils, pupilIdOf } from '@/pages/private-score/rules/rowPupils'
import {
  hasScores,
  missesScores,
  type ScoreRow,
  type SheetForm,
} from '@/pages/private-score/rules/sheetForm'
import { askModal, confirmReplace, toast } from '@/platform/dialogs'
import type { useBusy } from '@/utils/page/useBusy'
import type { ImportResult } from './importResult'
import type { PublishedForm } from './publishedSheet'
import { describeImport, takeImport } from './scoreImport'

export interface TableOptions {
  /** The published sheet that is edited, as it was opened; missing for a new one. */
  edited?: PublishedForm
  /** Opens the roster of the class. */
  offerPupils: (marksAll: boolean) => void
  /** Without one, saves the row that is being edited. */
  editRow: (row?: ScoreRow) => void
  /** Resolves once she has looked at them, unless she goes on to correct one. */
  showHighScores: (scores: HighScore[]) => Promise<void>
}

/** Fills the table of scores, and asks about what can't be right in it. */
export function useScoreTable(
  form: Ref<SheetForm>,
  {
    edited,
    offerPupils,
    editRow,
    showHighScores,
    run,
  }: TableOptions & Pick<ReturnType<typeof useBusy>, 'run'>,
) {
  /** Without the roster, each row says that its pupil isn't known. */
  const findOwners = () => findPupils(form.value, edited).catch((error) => void console.warn(error))

  const offered = new Set<string>()
  function offerAll() {
    const { classId } = form.value
    if (!classId || offered.has(classId)) return
    offered.add(classId)
    offerPupils(true)
  }

  const ownersOf = ({ rows, classId }: SheetForm) => rows.map((row) => pupilIdOf(row, classId))

  /**
   * Offers whoever is missing in the last import, once. Says whether there is anybody. Nobody is marked
   * of those whom she may have deleted since, or who had no part in a make-up exam.
   */
  function offerMissing(roster?: StudentRecord[], isImport = false) {
    const { imported } = form.value
    const owners = ownersOf(form.value)
    // Who seems to be missing may be there under a misread name.
    if (!imported?.length || !roster || owners.includes(null)) return false
    form.value.imported = undefined
    const known = new Set([...imported, ...owners])
    const missing = roster.filter(({ id }) => !known.has(String(id)))
    if (missing.length) offerPupils(isImport && missing.length <= imported.length)
    return missing.length > 0
  }

  const show = () =>
    run(async () => {
      dropForeignPupils(form.value)
      await findOwners()
      form.value.step = 3
      if (!form.value.rows.length) offerAll()
    })

  const take = (result: ImportResult) =>
    run(async () => {
      // The others were chosen from the class list with a few taps.
      const lost = form.value.rows.filter((row) => hasScores(row) || !row.studentId).length
      if (lost && !(await confirmReplace(`已录入的${lost}名学生会被覆盖`))) return
      takeImport(form.value, result)
      const roster = await findOwners()
      form.value.step = 3
      form.value.imported = ownersOf(form.value)
      if (!form.value.rows.length) return offerAll()
      toast(describeImport(form.value, result))
      if (offerMissing(roster, true)) offered.add(form.value.classId)
    })

  const nameOf = ({ row, subject, score }: HighScore) => `${row.key} ${subject} ${score}`
  /** The scores above the full score that she has looked at. */
  const seen = new Set(edited && highScores(edited).map(nameOf))
  async function checkScores() {
    const high = highScores(form.value).filter((score) => !seen.has(nameOf(score)))
    if (high.length) await showHighScores(high)
    for (const score of high) seen.add(nameOf(score))
  }

  /** Asks whose scores these are. Says whether she goes on. */
  async function checkNames(roster?: StudentRecord[]): Promise<boolean> {
    const [unknown] = unknownRows(form.value)
    if (!unknown) return true
    const answer = await askModal(unknownWarning(form.value, roster))
    if (answer === 'confirmed') editRow(unknown)
    if (answer !== 'deleted') return answer === 'refused'
    const foreign = foreignRows(form.value, roster)
    form.value.rows = form.value.rows.filter((row) => !foreign.includes(row))
    return checkNames(roster)
  }

  async function checkAbsent() {
    const { rows, subjects } = form.value
    const isAbsent = rows.some((row) => missesScores(row, subjects))
    return !isAbsent || (await askModal(absentWarning)) === 'confirmed'
  }

  return { findOwners, show, take, offerMissing, checkNames, checkScores, checkAbsent }
}
