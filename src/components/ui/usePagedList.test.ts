/*
 * Runs the paged list against a fake service whose replies the test releases one by one. `load`
 * records each request, and its `answer` or `fail` settles it later, so a test can change `stored`
 * or `rows` in between and choose the order of replies. `rows` belongs to the caller and is shared
 * by the tests, hence its reset before each one.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import type { PageRequest, PageResult } from '@/api/paging'
import { usePagedList } from './usePagedList'

interface Row {
  id: number
}

/** The service's rows. Each request is pending until the test answers it. */
let stored: number[]
let requests: Array<PageRequest & { answer: () => Promise<unknown>; fail: () => Promise<unknown> }>
const rows = ref<Row[]>([])

function load(request: PageRequest) {
  return new Promise<PageResult<Row>>((resolve, reject) => {
    const { pageNo, pageSize } = request
    const answer = () => {
      // Reads `stored` when the request is answered, not when it is made, so a reply reflects
      // changes made in the meantime.
      const ids = stored.slice((pageNo - 1) * pageSize, pageNo * pageSize)
      // Both numbers go out as strings, which the list has to cope with: five rows in pages of 2
      // give '3'.
      const [current, pages] = [pageNo, Math.ceil(stored.length / pageSize)].map(String)
      resolve({ records: ids.map((id) => ({ id })), current, pages })
      return flushPromises()
    }
    const fail = () => (reject(new Error('offline')), flushPromises())
    requests.push({ ...request, answer, fail })
  })
}

const open = () =>
  effectScope().run(() =>
    usePagedList<Row>({ rows, pageSize: () => 2, keyOf: ({ id }) => id, load }),
  )!
const shown = () => rows.value.map(({ id }) => id)
const requested = () => requests.map(({ pageNo }) => pageNo)

beforeEach(() => {
  stored = [1, 2, 3, 4, 5]
  requests = []
  rows.value = []
})

it('requests one page at a time and stops after the last one', async () => {
  const list = open()
  for (const page of [0, 1, 2]) {
    list.reachBottom()
    // Comes while the page is still loading, and must not cause a second request.
    list.reachBottom()
    expect(list.status.value).toBe('loading')
    await requests[page].answer()
  }
  list.reachBottom()
  expect(requested()).toEqual([1, 2, 3])
  expect(shown()).toEqual([1, 2, 3, 4, 5])
  expect(list.status.value).toBe('nomore')
})

it('drops a reply to a request from before a reset', async () => {
  const list = open()
  list.reachBottom()
  // The reset's request is answered first, with [8, 9]. The older one is answered last, and its
  // rows must not show.
  stored = [8, 9]
  list.resetPage()
  await requests[1].answer()
  stored = [1, 2, 3]
  await requests[0].answer()
  expect(shown()).toEqual([8, 9])
  expect(list.status.value).toBe('nomore')
})

it('requests the same page again after a failure', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const list = open()
  list.reachBottom()
  await requests[0].answer()
  list.reachBottom()
  await requests[1].fail()
  expect(list.status.value).toBe('failed')
  list.reachBottom()
  await requests[2].answer()
  expect(requested()).toEqual([1, 2, 2])
  expect(shown()).toEqual([1, 2, 3, 4])
})

it('neither repeats nor misses a row when the list changes while it is read', async () => {
  const list = open()
  list.reachBottom()
  await requests[0].answer()
  // Moves each row down by one, so page 2 is now [2, 3]. Row 2 is already there, and only 3 is
  // added.
  stored = [0, ...stored]
  list.reachBottom()
  await requests[1].answer()
  expect(shown()).toEqual([1, 2, 3])

  // The service now holds [0, 1, 3, 4, 5], where page 3 is just [5]. Row 4 has moved up to page 2,
  // so going straight on to page 3 would miss it.
  stored = stored.filter((id) => id !== 2)
  rows.value = rows.value.filter(({ id }) => id !== 2)
  while (list.status.value !== 'nomore') {
    list.reachBottom()
    await requests.at(-1)!.answer()
  }
  expect(shown()).toEqual([1, 3, 4, 5])
})

it('misses no row, and brings none back, when one is removed while a page is loading', async () => {
  const remove = (id: number) => {
    stored = stored.filter((other) => other !== id)
    rows.value = rows.value.filter((row) => row.id !== id)
  }
  const list = open()
  list.reachBottom()
  await requests[0].answer()
  list.reachBottom()
  // Page 2 is under way and will now be answered with [4, 5], which skips 3. The list has to ask
  // for page 1 again, which gives [2, 3].
  remove(1)
  await requests[1].answer()
  await requests[2].answer()
  expect(shown()).toEqual([2, 3])

  list.refresh()
  // This reply left the service before the removal.
  const answered = requests[3].answer()
  // The reply already holds [2, 3], but the list has not processed it yet, because promise
  // callbacks wait for the `await` below. Using it would bring row 2 back, so page 1 is requested
  // once more and gives [3, 4].
  remove(2)
  await answered
  await requests[4].answer()
  expect(shown()).toEqual([3, 4])
  expect(requested()).toEqual([1, 2, 1, 1, 1])
})

it('keeps the rows visible during a refresh, and when it fails', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const list = open()
  list.reachBottom()
  await requests[0].answer()
  list.refresh()
  await requests[1].fail()
  expect(shown()).toEqual([1, 2])
  stored = [7]
  list.refresh()
  // Unlike the failed one, a refresh that succeeds replaces the rows instead of adding to them.
  await requests[2].answer()
  expect(shown()).toEqual([7])
})
