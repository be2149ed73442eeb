import { computed, ref, type Ref } from 'vue'
import { requestColumnSplit } from '@/api/essays/essayPictures'
import type { PupilPages } from '@/api/homework/homework'
import { recordAssignment, RunType, type GridBatchResult } from '@/api/homework/recognition'
import { askModal, toast, withLoading } from '@/platform/dialogs'
import { useBusy } from '@/utils/page/useBusy'
import { failedPagesOf, joinColumns, matchedPagesOf, type PendingPupil } from './pageResults'

interface Options {
  homeworkId: string
  /** The run that is on the screen. */
  run: Ref<GridBatchResult | undefined>
  pupils: Ref<PendingPupil[]>
  loadPupils: () => Promise<unknown>
  /** Hands in pages for one pupil. */
  submit: (work: PupilPages) => Promise<unknown>
  /** Whether this pupil can be given pages; if not, it tells the teacher why. */
  mayReceive?: (pupilId: string) => Promise<boolean>
  /** A pupil's work was handed in. */
  onSubmitted: () => void
  /** The run's record has changed. */
  onRecorded: () => unknown
}

/** Gives pages of a run to pupils by hand: those that the service could not match or hand in. */
export function useAssignment(options: Options) {
  const { homeworkId, run, pupils, loadPupils, submit, mayReceive } = options
  const { busy, run: runOnce, hasLeft } = useBusy()
  const sheet = ref<'pages' | 'pupils'>()
  /** In the order in which they were marked, which is the order in the pupil's work. */
  const marked = ref<string[]>([])
  const chosenId = ref('')
  /** Given to pupils already, though the run on the screen doesn't know it yet. */
  const assigned = ref<string[]>([])
  /** The sheet of failed pages opens again for the next pupil. */
  let returnsToPages = false

  const failedPages = computed(() =>
    failedPagesOf(run.value).filter((page) => !assigned.value.includes(page)),
  )
  const markedPages = computed({
    get: () => marked.value.filter((page) => failedPages.value.includes(page)),
    set: (pages) => (marked.value = pages),
  })
  /** Only a pupil whom the sheet shows can be given pages. */
  const chosenPupil = computed(() => pupils.value.find(({ id }) => id === chosenId.value))

  function openPages() {
    returnsToPages = true
    sheet.value = 'pages'
    void loadPupils()
  }

  function confirmPages() {
    if (markedPages.value.length) sheet.value = 'pupils'
    else toast('请选择图片')
  }

  function choosePupilFor({ imgUrl, studentId }: { imgUrl: string; studentId?: string | null }) {
    returnsToPages = false
    // The run still calls it failed, as when the assignment could not be recorded.
    assigned.value = assigned.value.filter((page) => page !== imgUrl)
    marked.value = [imgUrl]
    chosenId.value = studentId ?? ''
    sheet.value = 'pupils'
    void loadPupils()
  }

  const confirmPupil = () => assign(markedPages.value, chosenPupil.value?.id)

  /** Hands in every page on which the service has recognised this pupil. */
  const submitMatched = (pupilId: string) => assign(matchedPagesOf(run.value!, pupilId), pupilId)

  const assign = (pages: string[], pupilId?: string) =>
    runOnce(async () => {
      if (!pages.length) return toast('请选择图片')
      if (!pupilId) return toast('请选择学生')
      if (mayReceive && !(await mayReceive(pupilId))) return
      const columns = run.value?.type === RunType.essayColumns ? await splitAll(pages) : []
      if (!columns) return toast('图片处理失败，请稍后重试')
      if (hasLeft()) return
      const question = { title: '提示', content: '是否确认选择该学生上传' }
      if ((await askModal(question)) !== 'confirmed') return

      const pictures = columns.length ? columns : pages
      const userImgAnswerList = pictures.map((imgUrl) => ({ imgUrl }))
      try {
        await withLoading('正在提交中...', () =>
          submit({ userImgAnswerList, homeworkId, studentId: pupilId }),
        )
        finish(pages, columns, pupilId)
      } finally {
        void loadPupils()
      }
    }, '提交失败，请稍后重试')

  function finish(pages: string[], columns: string[], studentId: string) {
    options.onSubmitted()
    toast('提交成功')
    const splitImgUrlList = run.value?.type === RunType.words ? undefined : columns
    recordAssignment(homeworkId, { studentId, imgUrlList: pages, splitImgUrlList })
      .then(options.onRecorded)
      // The work itself is handed in.
      .catch(console.warn)
    assigned.value.push(...pages)
    marked.value = []
    chosenId.value = ''
    sheet.value = returnsToPages ? 'pages' : undefined
  }

  return {
    busy,
    sheet,
    failedPages,
    markedPages,
    chosenId,
    openPages,
    confirmPages,
    choosePupilFor,
    confirmPupil,
    submitMatched,
  }
}

const splitAll = (pages: string[]) =>
  withLoading('正在加载...', async () =>
    joinColumns(pages, await Promise.all(pages.map((imgUrl) => requestColumnSplit({ imgUrl })))),
  ).catch(() => undefined)
