/*
 * Mounts the list with scripted replies and checks its requests, rows and status. Pages come from
 * a `load` function that the list calls itself or, without one, from a parent that hears
 * `handleCurrentChange` and hands the page over through `setPageData`. While the end of the list
 * is in sight it goes on to the next page by itself, so tests with two pages need no scrolling.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { h, onMounted, reactive } from 'vue'
import ScrollPage from './ScrollPage.vue'

interface Essay {
  id: number
  name: string
}

/**
 * The index serves as the id, and `current` equal to `pages` marks the page as the last one.
 */
const onePage = (...names: string[]) => ({
  records: names.map((name, id) => ({ id, name })),
  current: 1,
  pages: 1,
})
const slots = { row: ({ row }: { row: unknown }) => (row as Essay).name }

it('requests the first page before the page around it is mounted', () => {
  const steps: string[] = []
  // Vue runs mounted hooks after the whole tree is created, and the heading's before those of the
  // list behind it. A request made in a mounted hook of the list would thus be logged second.
  const heading = { setup: () => onMounted(() => steps.push('mounted')), render: () => '任务' }
  const load = () => {
    steps.push('requested')
    return new Promise<never>(() => {})
  }
  mount(() => [h(heading), h(ScrollPage, { load })])
  expect(steps).toEqual(['requested', 'mounted'])
})

it('never shows a failed load as an empty list, and loads again on a tap', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const load = vi.fn().mockRejectedValueOnce(new Error('offline'))
  load.mockResolvedValue(onePage('我的家乡', '春游'))
  const list = mount(ScrollPage, { props: { load }, slots })
  await flushPromises()
  expect(list.text()).toContain('加载失败')

  await list.get('button').trigger('click')
  await flushPromises()
  expect(list.text()).toBe('我的家乡春游')
  expect(load).toHaveBeenCalledTimes(2)
})

it('holds the place of the first rows, and shows the empty state only after an empty reply', async () => {
  let answer!: (page: object) => void
  // The promise runs its callback at once, so `answer` is set before the list is mounted, and the
  // reply stays pending until the test gives it.
  const load = vi.fn().mockReturnValue(new Promise((resolve) => (answer = resolve)))
  const list = mount(ScrollPage, { props: { load, emptyText: '还没有作文' }, slots })
  await flushPromises()
  expect(list.find('[aria-label=加载中]').exists()).toBe(true)
  expect(list.text()).not.toContain('还没有作文')
  answer({ records: [], current: 1, pages: 0 })
  await flushPromises()
  expect(list.text()).toBe('还没有作文')
})

it('holds the place of the first page', async () => {
  const list = mount(ScrollPage, { props: { load: () => new Promise<never>(() => {}) }, slots })
  await flushPromises()
  expect(list.find('[role=status][aria-busy=true]').exists()).toBe(true)
})

it('lets the parent fetch the pages through an event and a shared list', async () => {
  const essays: Essay[] = []
  const list = mount(ScrollPage, { props: { modelValue: essays, pageSize: 10 } })
  const requests = list.emitted('handleCurrentChange')!
  expect(requests).toEqual([[{ pageNo: 1, pageSize: 10 }]])
  // The page is added to the parent's own array, so `essays` changes without any event being
  // handled.
  list.vm.setPageData(onePage('我的家乡'))
  expect(essays).toMatchObject([{ name: '我的家乡' }])
  expect(list.vm.status).toBe('nomore')
  // Empties that same array in place and goes back to `loadmore`, without asking for a page: the
  // count of requests stays 1.
  list.vm.clearPage()
  expect([essays, list.vm.status, requests.length]).toEqual([[], 'loadmore', 1])
  expect(list.emitted('update:modelValue')).toEqual([[[]]])
})

it('keeps the rows of a teacher who has scrolled down, until as many new ones are there', async () => {
  const pages = [['秋天', '春游'], ['我的家乡']]
  let lastPage = Promise.resolve()
  const load = vi.fn(async ({ pageNo }: { pageNo: number }) => {
    // Resolved at first, so both pages load freely; the test later swaps in a pending promise to
    // hold page 2 back.
    if (pageNo === 2) await lastPage
    const records = pages[pageNo - 1].map((name) => ({ id: name, name }))
    return { records, current: pageNo, pages: 2 }
  })
  const list = mount(ScrollPage, { props: { load, pageSize: 2 }, slots })
  await flushPromises()
  expect(list.text()).toMatch(/^秋天春游我的家乡/)

  // A new essay pushes the others down, one of them onto both pages.
  pages.splice(0, 2, ['冬天', '秋天'], ['秋天', '春游'])
  let answer!: () => void
  lastPage = new Promise((resolve) => (answer = resolve))
  // Three rows are on show and page 1 brings only two, so the refresh also needs page 2 before it
  // may replace them. Until that is answered, the old rows stay.
  const refreshed = list.vm.refresh({ keepsPlace: true })
  await flushPromises()
  expect(list.text()).toMatch(/^秋天春游我的家乡/)
  answer()
  expect(await refreshed).toBe(true)
  // Both new pages contain 秋天, but the row shows once because its id repeats: four rows received,
  // three shown.
  expect(list.text()).toMatch(/^冬天秋天春游没有/)
  expect(load.mock.calls.map(([{ pageNo }]) => pageNo)).toEqual([1, 2, 1, 2])
})

it('requests the first page once after a reset, also where the parent has the rows', async () => {
  const load = vi.fn().mockResolvedValue(onePage('我的家乡'))
  const list = mount(ScrollPage, {
    props: {
      load,
      modelValue: reactive<unknown[]>([]),
      'onUpdate:modelValue': (modelValue) => list.setProps({ modelValue }),
    },
  })
  await flushPromises()
  // The parent passes changed rows back in as a prop, which must not set off a request of its own.
  // One on mounting and one for the reset make two.
  await list.vm.resetPage()
  expect(load).toHaveBeenCalledTimes(2)
})

// A reply without `records` is a failure even if it counts 3 pages, while `records: null` with no
// pages is an empty list. `pages` may be a string, and a reply without paging fields counts as the
// last page.
it.each([
  [null, '加载失败'],
  [{}, '加载失败'],
  [{ current: 1, pages: 3 }, '加载失败'],
  [{ records: null, current: 1, pages: '0' }, '当前内容为空'],
  [{ records: [] }, '当前内容为空'],
  [{ records: [{ id: 1, name: '春游' }] }, '春游'],
])('ends its loading after the reply %j, and shows %s', async (reply, text) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const list = mount(ScrollPage, { props: { load: vi.fn().mockResolvedValue(reply) }, slots })
  await flushPromises()
  expect(list.text()).toContain(text)
  expect(list.vm.status).toBe(text === '加载失败' ? 'failed' : 'nomore')
})

it('keeps its rows when a later page comes without a list, and requests that page again', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const load = vi.fn().mockResolvedValue(null)
  // Serves page 1 as the first of two; later calls get the default null, so page 2 fails.
  load.mockResolvedValueOnce({ ...onePage('春游'), pages: 2 })
  const list = mount(ScrollPage, { props: { load }, slots })
  // The end of the list is in sight, so it requests page 2 by itself.
  await flushPromises()
  expect(list.text()).toMatch(/^春游.*加载失败/)

  // A reply that never comes keeps the list loading long enough to be looked at. The retry asks
  // for page 2 again, neither restarting at 1 nor skipping to 3.
  load.mockReturnValue(new Promise(() => {}))
  await list.get('button').trigger('click')
  await flushPromises()
  expect(list.find('[role=status][aria-busy=true]').exists()).toBe(true)
  expect(load.mock.calls.map(([{ pageNo }]) => pageNo)).toEqual([1, 2, 2])
})
