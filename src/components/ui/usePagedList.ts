import { onScopeDispose, reactive, ref, type Ref } from 'vue'
import type { PageRequest, PageResult } from '@/api/paging'

export type PagingStatus = 'loadmore' | 'loading' | 'nomore' | 'failed'

interface PageSource<T> {
  rows: Ref<T[]>
  pageSize: () => number
  keyOf: (row: T) => unknown
  /** Gives the page, or nothing when it will be handed to `setPageData` later. */
  ask: (request: PageRequest) => Promise<PageResult<T>> | undefined
}

/** A list that comes page by page: which page is next, and what happens to its reply. */
export function usePagedList<T>({ rows, pageSize, keyOf, ask }: PageSource<T>) {
  const status = ref<PagingStatus>('loadmore')
  /** The last page asked for or handed back. */
  const current = ref(0)
  /** The next reply begins the list anew. */
  let fresh = true
  let rowsAtLastReply = 0
  /** A reply to a question from an earlier run is dropped. */
  let run = 0
  onScopeDispose(() => (run += 1))

  async function reachBottom() {
    if (status.value === 'loading' || status.value === 'nomore') return
    if (status.value !== 'failed') {
      // Where rows have been deleted, later ones have moved up to a page that was already read.
      const deleted = Math.max(0, rowsAtLastReply - rows.value.length)
      current.value += 1 - Math.ceil(deleted / pageSize())
    }
    status.value = 'loading'
    const thisRun = run
    try {
      const page = await ask({ pageNo: current.value, pageSize: pageSize() })
      if (page && run === thisRun) setPageData(page)
    } catch (error) {
      console.warn(error)
      if (run === thisRun) status.value = 'failed'
    }
  }

  function setPageData({ records, current: pageNo, pages }: PageResult<T>) {
    if (fresh) rows.value.splice(0)
    fresh = false
    // New work at the top of the service's list pushes known rows on to the next page.
    const known = new Set(rows.value.map(keyOf))
    known.delete(undefined)
    rows.value.push(...records.filter((row) => !known.has(keyOf(row))))
    rowsAtLastReply = rows.value.length
    current.value = pageNo
    status.value = pageNo >= parseInt(String(pages), 10) ? 'nomore' : 'loadmore'
  }

  function restart() {
    run += 1
    fresh = true
    rowsAtLastReply = 0
    current.value = 0
    status.value = 'loadmore'
  }

  function clearPage() {
    rows.value = reactive([])
    restart()
  }

  function resetPage() {
    clearPage()
    return reachBottom()
  }

  /** Page 1 again; the rows stay in sight until it is here. */
  function refresh() {
    restart()
    return reachBottom()
  }

  return { status, current, reachBottom, setPageData, clearPage, resetPage, refresh }
}
