/*
 * Mounts the home page's work list against a stubbed service and checks what a reload keeps, what
 * it requests and how it follows changes made elsewhere. Batches arrive in pages and their works
 * in separate requests, which is why the stubs answer by path.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { saveScore } from '@/api/essays/essayEdits'
import { renameEssay } from '@/api/essays/essays'
import { appEvents } from '@/platform/appEvents'
import { stubService, type ServiceCall } from '@/testSupport'
import WorkList from './WorkList.vue'

it.each(['rows', 'place'] as const)(
  'a refresh that keeps the %s leaves each batch open or closed, with its works',
  async (keeps) => {
    let awaitsWorks = false
    stubService(({ path, body }) => {
      // Never settles, so works seen after the refresh can only be those loaded before it.
      if (awaitsWorks && path.includes('/user/record')) return new Promise(() => {})
      if (path.includes('/user/record')) return { code: 200, data: [{ id: 1, name: '王小明' }] }
      const { pageNo } = body as { pageNo: number }
      // The page number serves as the batch's id: two pages give two batches that can be told
      // apart.
      const batchInfo = { id: pageNo, totalNum: 1, correctedNum: 1 }
      return {
        code: 200,
        data: { records: [{ dataType: 7, batchInfo }], current: pageNo, pages: 2 },
      }
    })
    const filter = { selectedQuesTypes: null, timeRangeValue: 'ALL', remark: '' }
    const list = mount(WorkList, { props: filter })
    await flushPromises()
    const batches = () => list.findAll('.entry')
    const openOnes = () => batches().map((batch) => batch.classes('open'))
    expect(openOnes()).toEqual([true, false])
    // Flips both, from open and closed to closed and open, so the state to be kept differs from
    // the one a new list starts with.
    for (const batch of batches()) await batch.get('.toggle').trigger('click')
    await flushPromises()

    awaitsWorks = true
    await list.vm.resetPage({ keeps })
    await flushPromises()
    expect(openOnes()).toEqual([false, true])
    expect(batches()[1].find('.awaited').exists()).toBe(false)
  },
)

it('requests with the current filter, only page 1 for all types after a refresh', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  let isDown = false
  // The pages are empty but two are announced, so the list goes on to page 2 by itself.
  const calls = stubService(({ body }) => {
    const { pageNo } = body as { pageNo: number }
    return isDown ? { code: 500 } : { code: 200, data: { records: [], current: pageNo, pages: 2 } }
  })
  const filter = { selectedQuesTypes: ['Checkin'], timeRangeValue: 'ALL', remark: '' }
  const list = mount(WorkList, { props: filter })
  await flushPromises()

  // Not awaited, so the refresh is called before Vue has passed the new props on. Its requests
  // must carry them all the same.
  void list.setProps({ selectedQuesTypes: ['Comment'], remark: '小明' })
  await list.vm.resetPage()
  await flushPromises()
  isDown = true
  expect(await list.vm.resetPage({ allTypes: true })).toBe(false)
  expect(list.text()).toContain('加载失败')
  isDown = false
  expect(await list.vm.resetPage({ allTypes: true, keeps: 'rows' })).toBe(true)
  await flushPromises()

  const searchOf = ({ body }: ServiceCall) => {
    const { pageNo, types, remark } = body as Record<string, unknown>
    return [pageNo, types, remark]
  }
  // An empty list of types asks for all. The two such requests are the failed refresh and its
  // repetition; page 2 then returns to `Comment`, and the search text stays throughout.
  expect(calls.map(searchOf)).toEqual([
    [1, ['Checkin'], ''],
    [2, ['Checkin'], ''],
    [1, ['Comment'], '小明'],
    [2, ['Comment'], '小明'],
    [1, [], '小明'],
    [1, [], '小明'],
    [2, ['Comment'], '小明'],
  ])
})

it('shows what became of essays in the list of another tab', async () => {
  let works = [
    { id: '1', name: '王小明', status: 'Corrected', answer: { userScore: 40 } },
    { id: '2', name: '李小红', status: 'Corrected', answer: { userScore: 50 } },
  ]
  stubService(({ path }) => {
    if (path.includes('/info/page/')) return { code: 200, data: works }
    // Counted at each request, so the total follows when `works` is shortened below.
    const batchInfo = { id: 3, correctType: 'Zw', totalNum: works.length, correctedNum: 2 }
    const records = [{ dataType: 7, batchInfo }]
    return { code: 200, data: path.endsWith('/homePage') ? { records, current: 1, pages: 1 } : {} }
  })
  const filter = { selectedQuesTypes: null, timeRangeValue: 'ALL', remark: '' }
  // Renders its slot at once, so the rows do not wait for a position on the screen.
  const NearScreen = defineComponent(
    (_, { slots }) =>
      () =>
        h('div', slots.default?.()),
  )
  const list = mount(WorkList, { props: filter, global: { stubs: { NearScreen } } })
  await flushPromises()
  // Pairs names and scores by position, which works as long as each row has a score.
  const rows = () =>
    list
      .findAll('.works h3')
      .map((name, at) => [
        name.text(),
        list.findAll('.works [role=img][aria-label$=分]')[at]?.attributes('aria-label'),
      ])
  expect(rows()).toEqual([
    ['王小明', '40分'],
    ['李小红', '50分'],
  ])

  // The stub still answers with 40 and the old name, so the new values must come from the edits
  // themselves.
  await saveScore('1', 45)
  await renameEssay('1', '王晓明')
  await flushPromises()
  expect(rows()[0]).toEqual(['王晓明', '45分'])

  works = works.slice(0, 1)
  // Here the list has to ask again: the event carries no ids, and the service now has one work.
  appEvents.emit('tasksDeleted')
  await flushPromises()
  expect(rows()).toHaveLength(1)
})
