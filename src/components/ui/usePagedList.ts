import { onScopeDispose, ref, type Ref } from 'vue'
import type { PageRequest, PageResult } from '@/api/paging'
import { recordsOf } from '@/utils/lists/listReplies'
import { trackLatest } from '@/utils/page/trackLatest'

export type PagingStatus = 'loadmore' | 'loading' | 'nomore' | 'failed'

interface PageSource<T> {
  rows: Ref<T[]>
  pageSize: () => number
  keyOf: (row: T) => unknown
  /** Called when the rows go before there are new ones. */
  emptied?: () => void
  /** Gives nothing where the parent passes the page to `setPageData`. */
  load: (request: PageRequest) => Promise<PageResult<T>> | undefined
}

/** As many pages as a refresh requests again for somebody who has scrolled down. */
const mostPages = 10

/** The state of a paged list: which page to request next, and how replies are merged. */
export function usePagedList<T>({ rows, pageSize, keyOf, emptied, load }: PageSource<T>) {
  const status = ref<PagingStatus>('loadmore')
  /** The last page requested or received. */
  const current = ref(0)
  let received = 0
  /** How many pages the next rows replace; 0 where they follow the others. */
  let replacedPages = 1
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
      const reply = load({ pageNo: current.value, pageSize: pageSize() })
      if (!reply) return
      let page = await reply
      while (isLatest() && current.value < replacedPages && !isLast(page)) {
        current.value += 1
        const next = await load({ pageNo: current.value, pageSize: pageSize() })
        if (next) page = { ...next, records: [...recordsOf(page), ...recordsOf(next)] }
      }
      if (!isLatest()) return
      if (rows.value.length >= rowsAtRequest) return setPageData(page)
      // A row was removed meanwhile. The reply may be from before or after that: ask again.
      status.value = 'loadmore'
      await reachBottom()
    } catch (error) {
      console.warn(error)
      if (isLatest()) status.value = 'failed'
    }
  }

  /** Without a page count, a page that is not full is the last one. */
  function isLast(page: PageResult<T>) {
    const pages = wholeNumber(page.pages)
    if (pages === undefined) return recordsOf(page).length < pageSize()
    return (wholeNumber(page.current) ?? current.value) >= pages
  }

  function setPageData(page: PageResult<T>) {
    const records = recordsOf(page)
    if (replacedPages) rows.value.splice(0)
    replacedPages = 0
    // New rows at the top of the service's list push known rows onto the next page.
    const known = new Set(rows.value.map(keyOf))
    for (const row of records) {
      const key = keyOf(row)
      if (key === undefined || !known.has(key)) rows.value.push(row)
      known.add(key)
    }
    rowsAtLastReply = rows.value.length
    current.value = wholeNumber(page.current) ?? current.value
    received = current.value
    status.value = isLast(page) ? 'nomore' : 'loadmore'
  }

  /** Also drops a reply that is on its way. */
  function restart(keepsPlace = false) {
    newRequest()
    const shownPages = Math.ceil(rows.value.length / pageSize())
    replacedPages = keepsPlace ? Math.max(1, Math.min(shownPages, mostPages)) : 1
    rowsAtLastReply = 0
    current.value = 0
    received = 0
    status.value = 'loadmore'
  }

  /** Requests nothing. */
  function clearPage() {
    rows.value.splice(0)
    emptied?.()
    restart()
  }

  /** Resolves to whether page 1 loaded. */
  function resetPage() {
    clearPage()
    return loadFirst()
  }

  /**
   * As `resetPage`, but the old rows stay visible until the new ones arrive: those of page 1, or as
   * many as there were for a teacher who may be reading further down.
   */
  function refresh({ keepsPlace = false } = {}) {
    restart(keepsPlace)
    return loadFirst()
  }

  async function loadFirst() {
    await reachBottom()
    return status.value !== 'failed'
  }

  return { status, current, reachBottom, setPageData, clearPage, resetPage, refresh }
}

/** The service sends some numbers as text. */
function wholeNumber(value: unknown): number | undefined {
  const number = parseInt(String(value), 10)
  return Number.isNaN(number) ? undefined : number
}
