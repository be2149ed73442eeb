import { computed, ref, shallowReactive, type Ref } from 'vue'
import { requestColumnSplit } from '@/api/essays/essayPictures'
import { isReplyLost } from '@/api/failure'
import type { PupilPages } from '@/api/homework/homework'
import {
  PageStatus,
  recordAssignment,
  RunType,
  type GridBatchResult,
  type GridPageResult,
} from '@/api/homework/recognition'
import { askModal, toast, withLoading } from '@/platform/dialogs'
import { distinctName } from '@/utils/lists/distinctName'
import { useBusy } from '@/utils/page/useBusy'
import {
  failedPagesOf,
  joinColumns,
  pagesOf,
  pupilsOf,
  workOf,
  type PendingPupil,
} from './pageResults'
import type { usePendingPupils } from './usePendingPupils'

interface Options {
  homeworkId: string
  run: Ref<GridBatchResult | null | undefined>
  pending: ReturnType<typeof usePendingPupils>
  /** Hands in pages for one pupil. A second time, they join those handed in before. */
  submit: (work: PupilPages) => Promise<unknown>
  /** Whether this pupil can be given pages; if not, it tells the teacher why. */
  mayReceive: (pupilId: string) => Promise<boolean>
  /** A pupil's work was handed in. */
  onSubmitted: () => void
  /** The run's record has changed. */
  onRecorded: () => unknown
}

/** Gives pages of a run to pupils by hand: those that the service could not match or hand in. */
export function useAssignment(options: Options) {
  const { homeworkId, run, pending, submit, mayReceive } = options
  const { busy, run: runOnce, hasLeft } = useBusy()

  /** Made in the sheet of failed pages, in the order of the pupil's work. */
  const marks = ref<string[]>([])
  /** The page of a single card, if the pupil sheet is for that one and not for the marks. */
  const cardPage = ref<string>()
  const chosenId = ref('')
  const sheet = ref<'pages' | 'pupils'>()

  /** Handed in here. The run itself says so a moment later, or never if it can't be recorded. */
  const given = shallowReactive(new Map<string, PendingPupil>())
  const shownRun = computed(() => {
    const imgResultJson = pagesOf(run.value).map((page) => {
      const pupil = given.get(page.imgUrl)
      return pupil ? { ...page, ...pupil, studentId: pupil.id, status: PageStatus.matched } : page
    })
    return run.value && { ...run.value, imgResultJson }
  })
  const failedPages = computed(() => failedPagesOf(shownRun.value))
  const markedPages = computed({
    get: () => marks.value.filter((page) => failedPages.value.includes(page)),
    set: (pages) => (marks.value = pages),
  })

  /** Who may have got these: the reply was lost. */
  const doubtful = shallowReactive(new Map<string, PendingPupil & { pages: string[] }>())
  const waiting = computed(() => {
    const served = new Set([...given.values()].map(({ id }) => id))
    return pending.pupils.value?.filter(({ id }) => !served.has(id))
  })
  /** Whoever has got pages may get more. */
  const pupils = computed(() => {
    const missing = waiting.value ?? []
    const all = [...missing, ...given.values(), ...doubtful.values(), ...pupilsOf(run.value)]
    return [...new Map(all.map((pupil) => [pupil.id, pupil])).values()]
  })

  function openPages() {
    // The pupil of a single card is not that of the marks.
    if (cardPage.value) chosenId.value = ''
    cardPage.value = undefined
    sheet.value = 'pages'
    void pending.load()
  }

  function confirmPages() {
    if (markedPages.value.length) sheet.value = 'pupils'
    else toast('请选择图片')
  }

  function choosePupilFor({ imgUrl, studentId }: GridPageResult) {
    cardPage.value = imgUrl
    chosenId.value = studentId || ''
    sheet.value = 'pupils'
    void pending.load()
  }

  const confirmPupil = () =>
    assign(cardPage.value ? [cardPage.value] : markedPages.value, chosenId.value)

  /** Hands in the pages on which the service has recognised this pupil. */
  const submitMatched = (pupilId: string) => assign([], pupilId)

  const assign = (chosen: string[], pupilId: string) =>
    runOnce(async () => {
      const pupil = pupils.value.find(({ id }) => id === pupilId)
      if (!pupil) return toast('请选择学生')
      if (!(await mayReceive(pupilId))) return
      const { type } = run.value!
      const pages = workOf(run.value!, chosen, pupilId, waiting.value)
      const columns = type === RunType.essayColumns ? await splitAll(pages) : []
      if (!columns) return toast('图片处理失败，请稍后重试')
      if (hasLeft()) return
      const name = distinctName(pupil, pupils.value) || '该学生'
      const question = { title: '提示', content: `是否确认选择${name}上传` }
      if ((await askModal(question)) !== 'confirmed') return

      await withLoading('正在提交中...', () =>
        handIn(pupil, pages, columns.length ? columns : pages),
      ).finally(() => void pending.load())
      options.onSubmitted()
      toast('提交成功')
      const splitImgUrlList = type === RunType.words ? undefined : columns
      recordAssignment(homeworkId, { studentId: pupilId, imgUrlList: pages, splitImgUrlList })
        .then(options.onRecorded)
        .catch(console.warn)
      chosenId.value = ''
      for (const page of pages) given.set(page, pupil)
      // The page of a single card is on the page itself.
      if (sheet.value) sheet.value = cardPage.value ? undefined : 'pages'
    }, '提交失败，请稍后重试')

  /** Resolves once the service has the work. */
  async function handIn(pupil: PendingPupil, pages: string[], pictures: string[]) {
    const isMissing = (missing?: PendingPupil[]) => missing?.some(({ id }) => id === pupil.id)
    // Its reply got lost: whoever is no longer missing has handed in.
    const sent = doubtful.get(pupil.id)?.pages
    const isRepeated = sent && pages.every((page) => sent.includes(page))
    const hasArrived = isRepeated && !isMissing(await pending.ask())
    const wasMissing = isMissing(waiting.value)
    try {
      const userImgAnswerList = pictures.map((imgUrl) => ({ imgUrl }))
      if (!hasArrived) await submit({ userImgAnswerList, homeworkId, studentId: pupil.id })
      doubtful.delete(pupil.id)
    } catch (error) {
      if (isReplyLost(error) && wasMissing) doubtful.set(pupil.id, { ...pupil, pages })
      throw error
    }
  }

  return {
    busy,
    waiting,
    pupils,
    sheet,
    shownRun,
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
