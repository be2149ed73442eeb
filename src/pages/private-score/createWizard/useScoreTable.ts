import type { Ref } from 'vue'
import type { StudentRecord } from '@/api/classes/pupils'
import {
  aboveFullScore,
  changedScores,
  type ChangedScore,
} from '@/pages/private-score/rules/changedScores'
import { foreignRows, pupilWarning, unknownRows } from '@/pages/private-score/rules/pupilWarning'
import { dropForeignPupils, findPupils, pupilIdOf } from '@/pages/private-score/rules/rowPupils'
import type { SheetForm } from '@/pages/private-score/rules/sheetForm'
import { askModal } from '@/platform/dialogs'
import { deepClone } from '@/utils/deepClone'
import type { useBusy } from '@/utils/page/useBusy'
import type { ImportResult } from './importResult'
import type { PublishedForm } from './publishedSheet'
import { leaveOtherClass, takeImport } from './scoreImport'

export interface TableOptions {
  /** The published sheet that is edited, as it was opened; missing for a new one. */
  edited?: PublishedForm
  /** Opens the roster of the class. */
  offerPupils: (marksAll: boolean) => void
  /** Resolves once she has looked at them, unless she goes on to correct one. */
  showHighScores: (scores: ChangedScore[]) => Promise<void>
}

/** Fills the table of scores, and asks about what can't be right in it. */
export function useScoreTable(
  form: Ref<SheetForm>,
  {
    edited,
    offerPupils,
    showHighScores,
    run,
  }: TableOptions & Pick<ReturnType<typeof useBusy>, 'run'>,
) {
  /** Without the roster, each row says that its pupil isn't known. Publishing asks for it again. */
  const findOwners = () => findPupils(form.value, edited).catch((error) => void console.warn(error))

  /** The table when its scores were last checked. */
  let checked = deepClone(form.value.rows)
  const setChecked = () => void (checked = deepClone(form.value.rows))
  /** Only new ones: on a paper of 120 points, she would be asked each time. */
  async function checkScores() {
    const high = aboveFullScore(changedScores(form.value, checked), form.value)
    setChecked()
    if (high.length) await showHighScores(high)
    return !high.length
  }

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

  async function take(result: ImportResult) {
    let isMissing = false
    await run(async () => {
      dropForeignPupils(form.value)
      if (!(await leaveOtherClass(form.value))) return
      const roster = await findOwners()
      if (!(await takeImport(form.value, result, roster))) return
      form.value.step = 3
      const owners = new Set(form.value.rows.map((row) => pupilIdOf(row, form.value.classId)))
      isMissing = roster?.some(({ id }) => !owners.has(String(id))) ?? false
    })
    if (form.value.step !== 3) return
    await checkScores()
    // A pupil who seems to be missing in a table may be there under a misread name.
    if (isMissing || !form.value.rows.length) offerOnce(!form.value.rows.length)
  }

  /** The rows of which she knows that no parent sees them. */
  const told = new Set<string>()
  const hasNewUnknown = () => unknownRows(form.value).some(({ key }) => !told.has(key))
  /** Says whether she goes on. */
  async function warn(roster?: StudentRecord[], knowsAbsent = false): Promise<boolean> {
    const warning = pupilWarning(form.value, roster, knowsAbsent)
    const answer = warning ? await askModal(warning) : 'confirmed'
    if (answer === 'deleted') {
      const foreign = foreignRows(form.value, roster)
      form.value.rows = form.value.rows.filter((row) => !foreign.includes(row))
      return warn(roster, knowsAbsent)
    }
    if (answer !== 'confirmed') return false
    for (const { key } of unknownRows(form.value)) told.add(key)
    return true
  }

  return { findOwners, setChecked, checkScores, show, take, hasNewUnknown, warn }
}
