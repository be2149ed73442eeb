import { computed, ref, shallowRef, watch, type Ref } from 'vue'
import { requestColumnSplit } from '@/api/essays/essayPictures'
import { isReplyLost } from '@/api/failure'
import type { PupilPages } from '@/api/homework/homework'
import {
  getRecognitionRun,
  PageStatus,
  recordAssignment,
  RunType,
  type GridBatchResult,
  type GridPageResult,
  type PageAssignment,
} from '@/api/homework/recognition'
import { tellLost } from '@/api/sendOnce'
import { askModal, toast, withLoading } from '@/platform/dialogs'
import { useUserStore } from '@/stores/modules/user'
import { distinctName } from '@/utils/lists/distinctName'
import { useBusy } from '@/utils/page/useBusy'
import {
  failedPagesOf,
  isSameIn,
  isWaiting,
  joinColumns,
  pagesOf,
  pupilsOf,
  withAssignments,
  workOf,
  type Assignment,
} from './pageResults'
import type { usePendingPupils } from './usePendingPupils'

interface Options {
  homeworkId: string
  latestRun: Ref<GridBatchResult | undefined>
  pending: ReturnType<typeof usePendingPupils>
  /** Hands in pages for one pupil. A second time, they join those handed in before. */
  submit: (work: PupilPages) => Promise<unknown>
  /** Whether this pupil can be given pages; if not, it tells the teacher why. */
  mayReceive: (pupilId: string) => Promise<boolean>
  /** A pupil's work was handed in, or may have been. */
  onSubmitted: () => void
  /** The run's record has changed. */
  onRecorded: () => unknown
}

interface Handover extends Assignment {
  /** In place of the pages, where they have any. */
  columns: string[]
}

const failed = '提交失败，请稍后重试'

/** Gives pages of a run to pupils by hand: those that the service could not match or hand in. */
export function useAssignment(options: Options) {
  const { homeworkId, latestRun, pending, submit, mayReceive } = options
  const { busy, run: runOnce, hasLeft } = useBusy()
  const user = useUserStore()

  /** What was handed in here. The service's record of the run may lag behind, or miss it. */
  const assignments = shallowRef<Assignment[]>([])
  /** Without a reply, and without the list of pupils, nobody knows whether these were handed in. */
  let doubtful: Handover[] = []
  /** Made in the sheet of failed pages, in the order of the pupil's work. */
  const marks = ref<string[]>([])
  /** The page of a single card, if the pupil sheet is for that one and not for the marks. */
  const cardPage = ref<string>()
  const chosenId = ref('')
  const sheet = ref<'pages' | 'pupils'>()

  const run = computed(() => latestRun.value && withAssignments(latestRun.value, assignments.value))
  const failedPages = computed(() => failedPagesOf(run.value))
  const markedPages = computed({
    get: () => marks.value.filter((page) => failedPages.value.includes(page)),
    set: (pages) => (marks.value = pages),
  })
  const chosenPages = () => (cardPage.value ? [cardPage.value] : markedPages.value)
  const waiting = computed(() =>
    pending.pupils.value?.filter(
      ({ id }) => !assignments.value.some(({ pupil }) => pupil.id === id),
    ),
  )
  /** Whoever has got pages may get more, also when the page was closed in between. */
  const pupils = computed(() => {
    if (!waiting.value) return []
    const served = assignments.value.map(({ pupil }) => pupil)
    const all = [...waiting.value, ...served, ...pupilsOf(run.value)]
    const owner = ownerOf(chosenPages())
    return [...new Map(all.map((pupil) => [pupil.id, pupil])).values()].filter(
      ({ id }) => id !== owner?.studentId,
    )
  })
  /** The page that is in a pupil's work already, perhaps because a name was misread. */
  const ownerOf = (pages: string[]) =>
    pagesOf(run.value).find(
      (page) =>
        pages.includes(page.imgUrl) &&
        page.status === PageStatus.matched &&
        !isWaiting(page, waiting.value),
    )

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

  function choosePupilFor({ imgUrl, status, studentId }: GridPageResult) {
    cardPage.value = imgUrl
    // A recognised pupil is not meant: there is another button for that.
    chosenId.value = (status === PageStatus.failed && studentId) || ''
    sheet.value = 'pupils'
    void pending.load()
  }

  const confirmPupil = () => assign(chosenPages(), chosenId.value)

  /** Hands in the pages on which the service has recognised this pupil. */
  const submitMatched = (pupilId: string) => assign([], pupilId)

  const assign = (pages: string[], pupilId: string) =>
    runOnce(async () => {
      const known = assignments.value
      // Only the list tells whose recognised pages still wait, and what a lost reply has left.
      if (!pending.isCurrent()) await withLoading('正在加载...', pending.load)
      if (!pending.isCurrent()) return toast(failed)
      // These pages may be the ones that have arrived without a reply.
      if (assignments.value !== known) return tellChange()
      const pupil = pupils.value.find(({ id }) => id === pupilId)
      if (!pupil) return toast('请选择学生')
      if (!(await mayReceive(pupilId))) return
      const seen = run.value!
      const given = workOf(seen, pages, pupilId, waiting.value!)
      if (!given.length) return toast('请选择图片')
      const columns = seen.type === RunType.essayColumns ? await splitAll(given) : []
      if (!columns) return toast('图片处理失败，请稍后重试')
      if (hasLeft()) return
      const owner = ownerOf(given)
      const content = [
        `是否确认选择${distinctName(pupil, pupils.value) || '该学生'}上传`,
        ...(owner ? [`${owner.name}的作业里仍会有这一页`] : []),
      ].join('\n')
      if ((await askModal({ title: '提示', content })) !== 'confirmed') return

      try {
        const handover = { pupil, pages: given, columns }
        const isDone = await withLoading(
          '正在提交中...',
          async () => (await areFree(given, seen, pupilId)) && handIn(handover),
        )
        if (isDone) return finish(handover)
        tellChange()
        await options.onRecorded()
      } finally {
        void pending.load()
      }
    }, failed)

  const isMissing = (pupilId: string) => waiting.value!.some(({ id }) => id === pupilId)

  // The next list of pupils tells, before their pages are given to anybody else.
  watch(
    pending.pupils,
    (listed) => {
      if (!listed) return
      const arrived = doubtful.filter(({ pupil }) => !isMissing(pupil.id))
      doubtful = []
      arrived.forEach(keep)
    },
    { flush: 'sync' },
  )

  /**
   * A colleague, or another window, may have given pages to a pupil since they were loaded, and the
   * pupil may have handed in: the service would add these pages to that work.
   */
  async function areFree(pages: string[], seen: GridBatchResult, pupilId: string) {
    const wasMissing = isMissing(pupilId)
    const [latest] = await Promise.all([getRecognitionRun(homeworkId), pending.load()])
    if (!pending.isCurrent()) throw new Error('The pupils were not loaded')
    if (wasMissing && !isMissing(pupilId)) return false
    const now = latest ? withAssignments(latest, assignments.value) : undefined
    return pages.every((page) => isSameIn(page, seen, now))
  }

  /** Resolves to true once the service has the work. After a lost reply, the list of pupils tells. */
  async function handIn(handover: Handover) {
    const { pupil, pages, columns } = handover
    const pictures = columns.length ? columns : pages
    const userImgAnswerList = pictures.map((imgUrl) => ({ imgUrl }))
    const wasMissing = isMissing(pupil.id)
    try {
      await submit({ userImgAnswerList, homeworkId, studentId: pupil.id })
    } catch (error) {
      if (!isReplyLost(error)) throw error
      options.onSubmitted()
      await pending.load()
      if (wasMissing && !pending.isCurrent()) doubtful.push(handover)
      if (!wasMissing || !pending.isCurrent()) throw tellLost('work')
      if (isMissing(pupil.id)) throw error
    }
    return true
  }

  function finish(handover: Handover) {
    options.onSubmitted()
    toast('提交成功')
    keep(handover)
    backToPages()
  }

  /** These pages are taken from now on, and the next ones are for another pupil. */
  function keep({ pupil, pages, columns }: Handover) {
    const splitImgUrlList = run.value!.type === RunType.words ? undefined : columns
    void record({ studentId: pupil.id, imgUrlList: pages, splitImgUrlList })
    assignments.value = [...assignments.value, { pupil, pages }]
    chosenId.value = ''
  }

  /** The work itself is handed in, but whoever opens the run later would be offered its pages again. */
  async function record(assignment: PageAssignment) {
    const { token } = user
    try {
      await recordAssignment(homeworkId, assignment)
      await options.onRecorded()
    } catch (error) {
      console.warn(error)
      if (isReplyLost(error)) setTimeout(() => user.token === token && record(assignment), 5000)
    }
  }

  function tellChange() {
    toast('内容已有更新，请核对')
    backToPages()
  }

  /** The page of a single card is on the page itself. */
  function backToPages() {
    if (sheet.value) sheet.value = cardPage.value ? undefined : 'pages'
  }

  return {
    busy,
    run,
    waiting,
    pupils,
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
