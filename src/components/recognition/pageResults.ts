import { PageStatus, type GridBatchResult, type GridPageResult } from '@/api/homework/recognition'

/** A pupil who has not handed in. Some lists leave out the status. */
export interface PendingPupil {
  id: string
  name?: string | null
  studentNo?: string | null
  status?: string | null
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

/** The addresses of the pages without a pupil. */
export const failedPagesOf = (run?: GridBatchResult | null): string[] =>
  pagesOf(run)
    .filter(({ status }) => status === PageStatus.failed)
    .map(({ imgUrl }) => imgUrl)

/** The pupils of the pages in the run, once for each page. */
export const pupilsOf = (run?: GridBatchResult | null): PendingPupil[] =>
  pagesOf(run).flatMap(({ status, studentId: id, name, studentNo }) =>
    status === PageStatus.matched && id ? { id, name, studentNo } : [],
  )

/**
 * What a pupil who is given these pages hands in: also those that wait since the service has
 * recognised the pupil, each at its place in the run. The given ones keep their order.
 */
export function workOf(
  run: GridBatchResult,
  given: string[],
  pupilId: string,
  pending?: PendingPupil[],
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
