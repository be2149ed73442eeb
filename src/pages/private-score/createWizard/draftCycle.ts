import { computed, reactive } from 'vue'
import { deleteDraft, findDraft, getScoreSheet, publishSheet, saveDraft } from '@/api/scores/sheets'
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
export function createDraftCycle(form: SheetForm, hasLeft = () => false) {
  /** The draft of each class that the service was asked about; null when it has none. */
  const drafts = new Map<string, string | null>()
  const checked = reactive(new Set<string>())
  /** Until it is known whether the class has a draft, going on could write over it. */
  const isChecking = computed(() => checked.has(form.classId))

  function chooseClass({ id, name }: ChosenClass) {
    form.classId = id
    form.className = name
    if (!form.name.trim()) form.name = defaultName
    // The sheet of another class must not get these scores.
    if (drafts.get(id) !== form.sheetId) form.sheetId = null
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
    try {
      if (!drafts.has(classId)) drafts.set(classId, (await findDraft(classId)) ?? null)
    } catch (error) {
      // The service is asked again when the class is next chosen.
      return console.warn(error)
    }
    const id = drafts.get(classId)
    if (!id || id === form.sheetId || !isWanted()) return

    const answer = await askModal({
      title: '发现未完成草稿',
      content: '是否继续使用上次保存的成绩单草稿？',
      confirmText: '使用草稿',
      cancelText: '不使用',
      danger: 'cancel',
    })
    if (answer === 'confirmed') {
      const sheet = await getScoreSheet(id).catch(() => undefined)
      if (!isWanted()) return
      if (sheet) fillForm(form, sheet)
      else toast('草稿详情加载失败')
    } else if (answer === 'refused') {
      try {
        await deleteDraft(id)
        drafts.set(classId, null)
      } catch {
        toast('草稿删除失败')
      }
    }
  }

  async function save(step = form.step) {
    takeSaved(form, await saveDraft({ ...draftOf(form), step }))
    if (!form.sheetId) throw new Error('The reply names no sheet')
    drafts.set(form.classId, form.sheetId)
  }

  /** The scores are those of the last save. */
  async function publish() {
    if (!form.sheetId) await save()
    await publishSheet(form.sheetId!, settingsOf(form))
    drafts.set(form.classId, null)
  }

  return { isChecking, chooseClass, checkDraft, save, publish }
}
