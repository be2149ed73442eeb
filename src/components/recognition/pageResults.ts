import type { AnswerImage } from '@/api/essays/essays'
import { PageStatus, type GridBatchResult, type GridPageResult } from '@/api/homework/recognition'

/** A pupil who has not handed in. Some lists leave out the status. */
export interface PendingPupil {
  id: string
  name?: string | null
  studentNo?: string | null
  status?: string | null
}

/** Pages of a run that were handed in for a pupil by hand. */
export interface Assignment {
  pupil: PendingPupil
  pages: string[]
}

/** What the card of a page shows. */
export interface PageCard {
  label?: string
  tone?: 'green' | 'blue' | 'amber' | 'red'
  /** In place of pictures. */
  note?: string
  pictures: string[]
}

export function cardOf(
  page: GridPageResult,
  pending: PendingPupil[] | undefined,
  noun: string,
): PageCard {
  const { status, imgUrl, splitImgUrlList } = page
  if (status === PageStatus.failed) {
    return { label: '上传失败', tone: 'red', pictures: [imgUrl] }
  }
  if (status === PageStatus.matched) {
    if (!pending) return { pictures: [imgUrl] }
    if (isWaiting(page, pending)) {
      return { label: '识别成功，待上传', tone: 'blue', pictures: [imgUrl] }
    }
    const pictures = splitImgUrlList?.length ? splitImgUrlList : [imgUrl]
    return { label: '上传成功', tone: 'green', pictures }
  }
  const note = {
    [PageStatus.duplicate]: `当前学生已提交，不再重复提交${noun === '作文' ? ' 批改作文' : ''}`,
    [PageStatus.noFirstDraft]: '未提交一稿作业，请先提交一稿作业 再重新提交',
    [PageStatus.noQuota]: '批改次数已达上限',
  }[status]
  const isDuplicate = status === PageStatus.duplicate
  return { ...(isDuplicate && { label: '重复上传', tone: 'amber' }), note, pictures: [] }
}

/** The pupil was recognised, but nothing has been submitted for them yet, or it was refused. */
export const isWaiting = ({ status: found, studentId }: GridPageResult, pending?: PendingPupil[]) =>
  found !== PageStatus.failed &&
  !!pending?.some(({ id, status }) => id === studentId && (status ?? 'UnSubmit') === 'UnSubmit')

export const pagesOf = (run?: GridBatchResult | null) => run?.imgResultJson ?? []

/**
 * Whether a run is that of these pictures, whose start got no reply; it may have ended since. While it
 * is going on, or when it was cut from a PDF, its pages don't tell: then one that is new is taken for
 * it. `before` is the run that was there earlier; undefined when nobody knows.
 */
export function isRunOf(
  sent: AnswerImage[],
  run: GridBatchResult | null | undefined,
  before: GridBatchResult | null | undefined,
): boolean {
  if (!run) return false
  const addresses = (pages: AnswerImage[]) => pages.map(({ imgUrl }) => imgUrl)
  const isNew = before !== undefined && before?.status !== 'Uploaded'
  if (run.status === 'Uploaded') return isNew
  const pages = addresses(pagesOf(run))
  if (sent.some(({ imgUrl }) => pages.includes(imgUrl))) return true
  const isDocument = sent.every(({ imgUrl }) => /\.pdf$/i.test(imgUrl))
  return isDocument && isNew && !addresses(pagesOf(before)).some((page) => pages.includes(page))
}

/** The addresses of the pages without a pupil. */
export const failedPagesOf = (run?: GridBatchResult | null): string[] =>
  pagesOf(run)
    .filter(({ status }) => status === PageStatus.failed)
    .map(({ imgUrl }) => imgUrl)

/** What the next run takes away, as its pages can't be given to anybody any more. */
export function unfinishedIn(run: GridBatchResult | undefined, pending?: PendingPupil[]) {
  const pages = failedPagesOf(run).length
  const waiting = pagesOf(run).filter((page) => isWaiting(page, pending))
  const pupils = new Set(waiting.map(({ studentId }) => studentId)).size
  return [pages && `${pages}张图片没有归类`, pupils && `${pupils}名学生没有提交`]
    .filter(Boolean)
    .join('，')
}

/** How many pupils were recognised, but refused: the run's own counts leave them out. */
export const refusedIn = (run: GridBatchResult): number =>
  new Set(
    pagesOf(run)
      .filter(({ status }) => status !== PageStatus.failed && status !== PageStatus.matched)
      .map(({ studentId }) => studentId),
  ).size

/** The pupils of the pages in the run, once for each page. */
export const pupilsOf = (run?: GridBatchResult | null): PendingPupil[] =>
  pagesOf(run).flatMap(({ status, studentId: id, name, studentNo }) =>
    status === PageStatus.matched && id ? { id, name, studentNo } : [],
  )

/** Whether a page still has the same pupil, or none, in a later reading of its run. */
export function isSameIn(imgUrl: string, before: GridBatchResult, now?: GridBatchResult): boolean {
  const [old, current] = [before, now].map((run) =>
    pagesOf(run).find((page) => page.imgUrl === imgUrl),
  )
  return !!current && old?.status === current.status && old.studentId === current.studentId
}

/** The run with what was handed in by hand, which its own record may not say yet. */
export const withAssignments = (run: GridBatchResult, assignments: Assignment[]) => ({
  ...run,
  imgResultJson: pagesOf(run).map((page): GridPageResult => {
    const assignment = assignments.findLast(({ pages }) => pages.includes(page.imgUrl))
    if (!assignment) return page
    const { id: studentId, name, studentNo } = assignment.pupil
    return { ...page, status: PageStatus.matched, studentId, name, studentNo }
  }),
})

/**
 * What a pupil who is given these pages hands in: also those that wait since the service has
 * recognised the pupil, each at its place in the run. The given ones keep their order.
 */
export function workOf(
  run: GridBatchResult,
  given: string[],
  pupilId: string,
  pending: PendingPupil[],
): string[] {
  const inOrder = given.values()
  return pagesOf(run).flatMap((page) => {
    if (given.includes(page.imgUrl)) return inOrder.next().value!
    return page.studentId === pupilId && isWaiting(page, pending) ? page.imgUrl : []
  })
}

/** What is handed in of multi-column pages. One without columns stays whole. */
export const joinColumns = (pages: string[], columns: Array<string[] | undefined>): string[] =>
  pages.flatMap((page, index) => (columns[index]?.length ? columns[index] : [page]))
