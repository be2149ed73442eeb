import { computed, ref, type Ref } from 'vue'
import type { StudentRecord } from '@/api/classes/pupils'
import { editSheet } from '@/api/scores/sheets'
import { publicationOf } from '@/pages/private-score/rules/publication'
import type { SheetForm } from '@/pages/private-score/rules/sheetForm'
import { editOf } from '@/pages/private-score/rules/storedSheet'
import { chooseAction, toast } from '@/platform/dialogs'
import { navigateBackOrHome, openPage, useBackButton, usePage } from '@/platform/pages'
import { deepClone } from '@/utils/deepClone'
import { useBusy } from '@/utils/page/useBusy'
import type { useEditDraft } from '@/utils/page/useEditDraft'
import { createDraftCycle } from './draftCycle'
import { keepEntered, loadPublished } from './publishedSheet'
import { useScoreTable, type TableOptions } from './useScoreTable'

export type FormDraft = Pick<
  ReturnType<typeof useEditDraft<SheetForm>>,
  'send' | 'clearDraft' | 'goBack'
>

interface Options extends TableOptions {
  /** What is not on the service yet. */
  draft: FormDraft
}

/** The four steps to a published score sheet, and what can be done at each. */
export function useScoreWizard(form: Ref<SheetForm>, { edited, draft, ...popups }: Options) {
  const { opener } = usePage<'pages/private-score/createWizard/index'>()
  const { busy, run, hasLeft, uncovered } = useBusy()

  const table = useScoreTable(form, { edited, run, ...popups })

  const { isChecking, chooseClass, checkDraft, save, publish } = createDraftCycle(form.value, {
    hasLeft,
    onStored: draft.clearDraft,
  })
  if (!edited) {
    // The page's address may name the class, and scores may have returned after a closed app.
    void checkDraft()
    if (form.value.rows.length) void table.findOwners()
  }

  /** The table and its draft depend on the class. */
  const isLoadingClasses = ref(!edited)

  /** One at a time; its button says so. */
  const job = ref<'save' | 'publish'>()
  const start = (name: 'save' | 'publish', action: () => Promise<unknown>, failed: string) =>
    run(async () => {
      job.value = name
      await action().finally(() => (job.value = undefined))
    }, failed)

  const isBackAStep = () => form.value.step > (edited ? 3 : 1)
  function stepBack() {
    if (!busy.value) form.value.step -= 1
  }
  // Only the first step leaves the page, which then asks about unsaved scores.
  useBackButton(isBackAStep, stepBack, true)

  function next() {
    switch (form.value.step) {
      case 1:
        form.value.step = 2
        return
      case 2:
        return table.show()
      default:
        return leaveTable()
    }
  }

  /** Says what is missing, if anything is. */
  function isComplete() {
    const problem =
      (!form.value.classId && '请先选择班级') ||
      (!form.value.subjects.length && '请至少录入一个科目') ||
      (!form.value.rows.length && '请先录入学生成绩')
    if (problem) toast(problem)
    return !problem
  }

  /** Says whether it is saved, and she is still here. */
  async function saveDraft() {
    if (!isComplete()) return false
    let isSaved = false
    await start('save', () => save().then(() => (isSaved = true)), '草稿保存失败')
    return isSaved && !hasLeft()
  }

  /** The scores that are published are those saved here. */
  async function leaveTable() {
    if (!form.value.rows.length) return toast('请至少录入一名学生的分数记录！')
    if (!isComplete()) return
    popups.editRow()
    let roster: StudentRecord[] | undefined
    await run(async () => (roster = await table.findOwners()))
    if (!edited && !(await table.checkNames(roster))) return
    if (table.offerMissing(roster)) return
    await table.checkScores()
    if (!edited && !((await table.checkAbsent()) && (await saveDraft()))) return
    form.value.step = 4
  }

  async function preview(address: () => Parameters<typeof openPage>[0]) {
    if (await saveDraft()) await openPage(address())
  }
  const choosePreview = () =>
    chooseAction({
      以老师身份预览: () =>
        preview(
          () =>
            `/pages/private-score/gradeDetails/index?examId=${form.value.sheetId}&previewRole=teacher`,
        ),
      以学生身份预览: () =>
        preview(
          () =>
            `/pages/private-score/studentPreview/index?sheetId=${form.value.sheetId}&recordId=${form.value.firstRecordId ?? ''}&previewRole=student`,
        ),
    })

  const isPublished = ref(false)
  function publishSheet() {
    if (!isComplete()) return
    return start(
      'publish',
      async () => {
        await draft.send(publish)
        opener.emit('polishWizard', publicationOf(form.value))
        isPublished.value = true
      },
      '发布失败',
    )
  }

  /** What the service may have, as a reply can get lost. */
  const versions: SheetForm[] = edited ? [edited] : []
  function saveEdit() {
    if (!edited || !isComplete()) return
    const { sheetId } = edited
    return start(
      'save',
      async () => {
        keepEntered(form.value, versions, await loadPublished(sheetId))
        versions.push(deepClone(form.value))
        await draft.send((sheet) => editSheet(sheetId, editOf(sheet)))
        opener.emit('updateSheet', editOf(form.value))
        if (await uncovered()) await navigateBackOrHome()
      },
      '编辑失败',
    )
  }

  return {
    busy,
    job,
    /** Going on and saving have to wait. */
    isHeld: computed(() => busy.value || isChecking.value || isLoadingClasses.value),
    isLoadingClasses,
    isPublished,
    chooseClass,
    leave: draft.goBack,
    stepBack,
    next,
    takeImport: table.take,
    findOwners: table.findOwners,
    saveDraft: async () => {
      if (await saveDraft()) toast('草稿已保存')
    },
    choosePreview,
    publishSheet,
    saveEdit,
  }
}
