import { computed, reactive } from 'vue'
import type { StudentRecord } from '@/api/classes/pupils'
import { isNothingFound, isReplyLost, throwUnsent } from '@/api/failure'
import {
  deleteDraft,
  editSheet,
  findDraft,
  getScoreSheet,
  publishSheet,
  saveDraft,
} from '@/api/scores/sheets'
import { takeStored } from '@/pages/private-score/rules/mergedSheet'
import { findPupils, getRoster, matchRows } from '@/pages/private-score/rules/rowPupils'
import { defaultName, newSheetForm, type SheetForm } from '@/pages/private-score/rules/sheetForm'
import {
  draftOf,
  editOf,
  fillForm,
  settingsOf,
  takeSaved,
} from '@/pages/private-score/rules/storedSheet'
import { askModal, toast } from '@/platform/dialogs'
import { deepClone } from '@/utils/deepClone'

interface ChosenClass {
  id: string
  name: string
}

/**
 * The life of a new score sheet on the service, from its first draft until it is published. Each
 * class has one draft at most, which is offered when the class is chosen.
 */
export function createDraftCycle(
  form: SheetForm,
  {
    hasLeft = () => false,
    onStored = () => {},
    onLoaded = () => {},
  }: {
    hasLeft?: () => boolean
    /** The service has all of the form. */
    onStored?: () => void
    /** The form has become that of a draft. */
    onLoaded?: () => void
  } = {},
) {
  /** The draft that the service last named for each class; null when it had none. */
  const drafts = new Map<string, string | null>()
  /** The classes whose new draft was sent, but never answered for. */
  const unanswered = new Set<string>()
  const checked = reactive(new Set<string>())
  /** Until it is known whether the class has a draft, going on could write over it. */
  const isChecking = computed(() => checked.has(form.classId))

  function chooseClass({ id, name }: ChosenClass) {
    // The sheet of another class must not get these scores.
    if (id !== form.classId) form.sheetId = null
    form.classId = id
    form.className = name
    if (!form.name.trim()) form.name = defaultName
    void checkDraft()
  }

  async function checkDraft() {
    const { classId } = form
    if (!classId || checked.has(classId)) return
    checked.add(classId)
    await offerDraft(classId).finally(() => checked.delete(classId))
  }

  async function offerDraft(classId: string) {
    const isWanted = () => form.classId === classId && !hasLeft()
    // Each time anew: what was a draft may be published by now.
    const id = await askForDraft(classId).catch((error) => console.warn(error))
    if (id === undefined || !isWanted()) return
    // After a look at another class, its table goes on; so does one that may have been published.
    form.sheetId = form.saved?.classId === classId ? form.saved.sheetId : null
    if (!id || id === form.sheetId) return

    const hasRows = form.rows.length > 0
    const answer = await askModal({
      title: '发现未完成草稿',
      content:
        `是否继续使用${form.className}上次保存的成绩单草稿？` +
        (hasRows ? '使用后，现在录入的成绩会被替换。' : ''),
      confirmText: '使用草稿',
      cancelText: '暂不使用',
      deleteText: '删除草稿',
      danger: hasRows,
    })
    if (answer === 'confirmed') {
      const [sheet, roster] = await Promise.all([
        getScoreSheet(id).catch(() => undefined),
        getRoster(classId).catch((error) => void console.warn(error)),
      ])
      if (!isWanted()) return
      if (!sheet) return toast('草稿详情加载失败')
      fillForm(form, sheet)
      if (roster) matchRows(form, roster)
      keepSaved()
      onLoaded()
    } else if (answer === 'deleted') {
      await deleteDraft(id).catch(() => toast('草稿删除失败'))
    }
  }

  async function askForDraft(classId: string) {
    const id = (await findDraft(classId)) ?? null
    drafts.set(classId, id)
    return id
  }

  function keepSaved() {
    form.saved = undefined
    form.saved = deepClone(form)
    onStored()
  }

  /** Says whether the service has the scores of this table. */
  async function takeChanges(roster?: StudentRecord[]) {
    const sheet = form.sheetId && (await getScoreSheet(form.sheetId).catch(unlessDeleted))
    if (!sheet) {
      form.sheetId = null
      return false
    }
    const stored = { ...newSheetForm(), classId: form.classId }
    fillForm(stored, sheet)
    const scores = JSON.stringify(editOf(stored).records)
    takeStored(form, stored, roster)
    return JSON.stringify(editOf(form).records) === scores
  }

  /** Works without the roster, which publishing needs. Says what has been saved. */
  async function save(roster?: StudentRecord[]) {
    const found = roster ?? (await findPupils(form).catch((error) => void console.warn(error)))
    await takeChanges(found)
    return store()
  }

  async function store() {
    const { classId } = form
    const known = drafts.get(classId)
    if (!form.sheetId && known !== undefined && unanswered.has(classId)) {
      const id = await askForDraft(classId)
      if (id !== known) form.sheetId = id
    }
    try {
      const saved = await saveDraft(draftOf(form)).catch(changePublished)
      if (saved) takeSaved(form, saved)
      if (!form.sheetId) throw new Error('The reply names no sheet')
      keepSaved()
      return saved ? '草稿已保存' : '成绩单已发布，修改已保存'
    } catch (error) {
      if (isReplyLost(error)) unanswered.add(classId)
      throw error
    }
  }

  /** A refused draft may have been published, without a reply or on another phone. */
  async function changePublished(refusal: unknown) {
    const { sheetId, classId } = form
    if (!sheetId || isReplyLost(refusal) || (await askForDraft(classId)) === sheetId) throw refusal
    await editSheet(sheetId, editOf(form))
  }

  /** The scores are those of the last save, which may have lost some with deleted pupils. */
  async function publish(roster: StudentRecord[]) {
    if (!(await takeChanges(roster))) await store()
    await publishSheet(form.sheetId!, settingsOf(form))
    // Choosing the class again begins another sheet.
    if (form.saved) form.saved.sheetId = null
  }

  return { isChecking, chooseClass, checkDraft, save, publish }
}

/** A draft that was deleted on another device is saved as a new one. */
const unlessDeleted = (error: unknown) => (isNothingFound(error) ? undefined : throwUnsent(error))
