import { computed, ref } from 'vue'
import { editSheet } from '@/api/scores/sheets'
import { takeScores, takeSubjects } from '@/pages/private-score/rules/importedScores'
import { takeCorrections } from '@/pages/private-score/rules/corrections'
import { dropForeignPupils, findPupils, pupilIdOf } from '@/pages/private-score/rules/rowPupils'
import { publicationOf } from '@/pages/private-score/rules/publication'
import { missesScores, type SheetForm } from '@/pages/private-score/rules/sheetForm'
import { editOf } from '@/pages/private-score/rules/storedSheet'
import { askModal, chooseAction, toast } from '@/platform/dialogs'
import { navigateBackOrHome, openPage, useBackButton, usePage } from '@/platform/pages'
import { useBusy } from '@/utils/page/useBusy'
import type { useEditDraft } from '@/utils/page/useEditDraft'
import { createDraftCycle } from './draftCycle'
import type { ImportResult } from './importResult'
import { loadPublished, type PublishedForm } from './publishedSheet'

export type FormDraft = Pick<
  ReturnType<typeof useEditDraft<SheetForm>>,
  'send' | 'clearDraft' | 'goBack'
>

interface Options {
  /** The published sheet that is edited, as it was opened; missing for a new one. */
  edited?: PublishedForm
  /** What is not on the service yet. */
  draft: FormDraft
  /** Opens the roster of the class, with all pupils marked. */
  offerPupils: () => void
}

/** The four steps to a published score sheet, and what can be done at each. */
export function useScoreWizard(form: SheetForm, { edited, draft, offerPupils }: Options) {
  const { opener } = usePage<'pages/private-score/createWizard/index'>()
  const { busy, run, hasLeft, uncovered } = useBusy()
  const { isChecking, chooseClass, checkDraft, save, publish } = createDraftCycle(form, {
    hasLeft,
    onStored: draft.clearDraft,
  })
  // The page's address may name the class.
  if (!edited) void checkDraft()

  /** The table and its draft depend on the class. */
  const isLoadingClasses = ref(!edited)

  /** One at a time; its button says so. */
  const job = ref<'save' | 'publish'>()
  const start = (name: 'save' | 'publish', action: () => Promise<unknown>, failed: string) =>
    run(async () => {
      job.value = name
      await action().finally(() => (job.value = undefined))
    }, failed)

  const isBackAStep = () => form.step > (edited ? 3 : 1)
  function stepBack() {
    if (!busy.value) form.step -= 1
  }
  // Only the first step leaves the page, which then asks about unsaved scores.
  useBackButton(isBackAStep, stepBack, true)

  function next() {
    switch (form.step) {
      case 1:
        form.step = 2
        return
      case 2:
        return showTable()
      default:
        if (!form.rows.length) return toast('请至少录入一名学生的分数记录！')
        if (edited) form.step = 4
        else return saveTable()
    }
  }

  const offered = new Set<string>()
  const showTable = () =>
    run(async () => {
      dropForeignPupils(form)
      // Without the roster, each row says that its pupil isn't known. Saving asks for it again.
      await findPupils(form).catch((error) => console.warn(error))
      form.step = 3
      // A pupil who seems to be missing in a table may be there under a misread name.
      if (form.rows.length || !form.classId || offered.has(form.classId)) return
      offered.add(form.classId)
      offerPupils()
    })

  async function takeImport({ method, totalCount, errorCount, ...scores }: ImportResult) {
    form.importMethod = method
    if (method === 'manual') {
      takeSubjects(form, scores.subjects)
      return showTable()
    }
    takeScores(form, { ...scores, hasStandards: method === 'excel' })
    await showTable()
    const done = method === 'camera' ? '识别成功' : '导入成功'
    const result = errorCount
      ? `导入完成，${errorCount}条异常`
      : `${done}，共${totalCount ?? form.rows.length}条`
    // In a long table, she would not see the rows that say so.
    const unknown = form.rows.filter((row) => !pupilIdOf(row, form.classId)).length
    toast(unknown ? `${result}，${unknown}条不在班级名单` : result)
  }

  /** Says what is missing, if anything is. */
  function isComplete() {
    const problem =
      (!form.classId && '请先选择班级') ||
      (!form.subjects.length && '请至少录入一个科目') ||
      (!form.rows.length && '请先录入学生成绩')
    if (problem) toast(problem)
    return !problem
  }

  async function saveDraft(): Promise<boolean> {
    if (!isComplete()) return false
    let isSaved = false
    await start('save', () => save().then(() => (isSaved = true)), '草稿保存失败')
    return isSaved && !hasLeft()
  }

  /** The scores that are published are those saved here. */
  async function saveTable() {
    if (!isComplete()) return
    const isAbsent = form.rows.some((row) => missesScores(row, form.subjects))
    if (isAbsent && (await askAboutAbsent()) !== 'confirmed') return
    if (await saveDraft()) form.step = 4
  }

  async function preview(address: () => Parameters<typeof openPage>[0]) {
    if (await saveDraft()) await openPage(address())
  }
  const choosePreview = () =>
    chooseAction({
      以老师身份预览: () =>
        preview(
          () =>
            `/pages/private-score/gradeDetails/index?examId=${form.sheetId}&previewRole=teacher`,
        ),
      以学生身份预览: () =>
        preview(
          () =>
            `/pages/private-score/studentPreview/index?sheetId=${form.sheetId}&recordId=${form.firstRecordId ?? ''}&previewRole=student`,
        ),
    })

  const isPublished = ref(false)
  function publishSheet() {
    if (!isComplete()) return
    return start(
      'publish',
      async () => {
        await draft.send(publish)
        opener.emit('polishWizard', publicationOf(form))
        isPublished.value = true
      },
      '发布失败',
    )
  }

  function saveEdit() {
    if (!edited || !isComplete()) return
    const { sheetId } = edited
    return start(
      'save',
      async () => {
        takeCorrections(form, edited, await loadPublished(sheetId))
        await findPupils(form)
        const edit = editOf(form)
        await draft.send(() => editSheet(sheetId, edit))
        opener.emit('updateSheet', edit)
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
    takeImport,
    saveDraft: async () => void ((await saveDraft()) && toast('草稿已保存')),
    choosePreview,
    publishSheet,
    saveEdit,
  }
}

const askAboutAbsent = () =>
  askModal({
    title: '发现未录入成绩的学生',
    content: '请问是否继续下一步？若继续则该学生会被标记为【缺考】',
  })
