import { onScopeDispose, ref, type Ref } from 'vue'
import type { PageRequest, PageResult } from '@/api/paging'
import { recordsOf } from '@/utils/lists/listReplies'
import { trackLatest } from '@/utils/page/trackLatest'

export type PagingStatus = 'loadmore' | 'loading' | 'nomore' | 'failed'

interface PageSource<T> {
  rows: Ref<T[]>
  pageSize: () => number
  keyOf: (row: T) => unknown
  load: (request: PageRequest) => Promise<PageResult<T>>
}

/** The state of a paged list: which page to request next, and how replies are merged. */
export function usePagedList<T>({ rows, pageSize, keyOf, load }: PageSource<T>) {
  const status = ref<PagingStatus>('loadmore')
  /** The last page requested or received. */
  const current = ref(0)
  let received = 0
  /** The next reply replaces the rows. */
  let replacesRows = true
  let rowsAtLastReply = 0
  const newRequest = trackLatest()
  onScopeDispose(newRequest)

  async function reachBottom() {
    if (status.value === 'loading' || status.value === 'nomore') return
    status.value = 'loading'
    // After removals, later rows have moved up into a page that was already loaded.
    const removed = Math.max(0, rowsAtLastReply - rows.value.length)
    current.value = received + 1 - Math.ceil(removed / pageSize())
    const rowsAtRequest = rows.value.length
    const isLatest = newRequest()
    try {
      const page = await load({ pageNo: current.value, pageSize: pageSize() })
      if (!isLatest()) return
      if (rows.value.length >= rowsAtRequest) return addPage(page)
      // A row was removed meanwhile. The reply may be from before or after that: ask again.
      status.value = 'loadmore'
      await reachBottom()
    } catch (error) {
      console.warn(error)
      if (isLatest()) status.value = 'failed'
    }
  }

  function addPage(page: PageResult<T>) {
    const records = recordsOf(page)
    if (replacesRows) rows.value.splice(0)
    replacesRows = false
    // New rows at the top of the service's list push known rows onto the next page.
    const known = new Set(rows.value.map(keyOf))
    known.delete(undefined)
    rows.value.push(...records.filter((row) => !known.has(keyOf(row))))
    rowsAtLastReply = rows.value.length
    current.value = wholeNumber(page.current) ?? current.value
    received = current.value
    const pages = wholeNumber(page.pages)
    // Without a page count, a page that is not full is the last one.
    const isLast = pages === undefined ? records.length < pageSize() : current.value >= pages
    status.value = isLast ? 'nomore' : 'loadmore'
  }

  /** Also drops a reply that is on its way. */
  function restart() {
    newRequest()
    replacesRows = true
    rowsAtLastReply = 0
    current.value = 0
    received = 0
    status.value = 'loadmore'
  }

  /** Resolves to whether page 1 loaded. */
  function resetPage() {
    rows.value.splice(0)
    return refresh()
  }

  /** As `resetPage`, but the old rows stay visible until page 1 arrives. */
  async function refresh() {
    restart()
    await reachBottom()
    return status.value !== 'failed'
  }

  return { status, current, reachBottom, resetPage, refresh }
}

/** The service sends some numbers as text. */
function wholeNumber(value: unknown): number | undefined {
  const number = parseInt(String(value), 10)
  return Number.isNaN(number) ? undefined : number
}
