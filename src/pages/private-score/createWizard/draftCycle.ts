import { computed, reactive } from 'vue'
import { isReplyLost } from '@/api/failure'
import { deleteDraft, findDraft, getScoreSheet, publishSheet, saveDraft } from '@/api/scores/sheets'
import { getRoster, matchRows } from '@/pages/private-score/rules/rowPupils'
import { defaultName, type SheetForm } from '@/pages/private-score/rules/sheetForm'
import { draftOf, fillForm, settingsOf, takeSaved } from '@/pages/private-score/rules/storedSheet'
import { askModal, toast } from '@/platform/dialogs'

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
  }: {
    hasLeft?: () => boolean
    /** The service has all of the form. */
    onStored?: () => void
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
    form.saved = { classId: form.classId, sheetId: form.sheetId }
    onStored()
  }

  async function save() {
    const { classId } = form
    const known = drafts.get(classId)
    if (!form.sheetId && known !== undefined && unanswered.has(classId)) {
      const id = await askForDraft(classId)
      if (id !== known) form.sheetId = id
    }
    try {
      takeSaved(form, await saveDraft(draftOf(form)))
      if (!form.sheetId) throw new Error('The reply names no sheet')
      keepSaved()
    } catch (error) {
      if (isReplyLost(error)) unanswered.add(classId)
      throw error
    }
  }

  /** The scores are those of the last save. */
  async function publish() {
    if (!form.sheetId) await save()
    await publishSheet(form.sheetId!, settingsOf(form))
    // Choosing the class again begins another sheet.
    if (form.saved) form.saved.sheetId = null
  }

  return { isChecking, chooseClass, checkDraft, save, publish }
}
