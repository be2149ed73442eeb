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
  function offerOnce(marksAll: boolean) {
    const { classId } = form.value
    if (!classId || offered.has(classId)) return
    offered.add(classId)
    offerPupils(marksAll)
  }

  const show = () =>
    run(async () => {
      dropForeignPupils(form.value)
      await findOwners()
      form.value.step = 3
      if (!form.value.rows.length) offerOnce(true)
    })

  const take = (result: ImportResult) =>
    run(async () => {
      const lost = form.value.rows.filter(hasScores).length
      if (lost && !(await confirmReplace(`${lost}名学生已录入的成绩会被覆盖`))) return
      takeImport(form.value, result)
      const roster = await findOwners()
      form.value.step = 3
      const { rows, classId } = form.value
      if (!rows.length) return offerOnce(true)
      toast(describeImport(form.value, result))
      const owners = new Set(rows.map((row) => pupilIdOf(row, classId)))
      // Who seems to be missing may be there under a misread name.
      if (!owners.has(null) && roster?.some(({ id }) => !owners.has(String(id)))) offerOnce(false)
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

  return { findOwners, show, take, checkNames, checkScores, checkAbsent }
}
