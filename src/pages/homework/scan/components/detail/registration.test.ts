/*
 * Exercises the logic behind the scan detail page without the page itself: registering hand-ins,
 * listing and filtering pupils, and the popup that offers the statuses. The composables are
 * created through setUp, and stubService plays a service that refuses, delays or changes its data
 * between two loads. What was sent, the state of the dialogs and the resulting lists then show
 * whether the parts agree.
 */
import { mount } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import { defineComponent } from 'vue'
import { dialogs } from '@/platform/dialogs'
import { openPage } from '@/platform/pages'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService, type ServiceCall } from '@/testSupport'
import StatusPopup from './StatusPopup.vue'
import { handedIn, missing, toPupil } from './scanPupils'
import { useRegistration } from './useRegistration'
import { useScanFilters } from './useScanFilters'
import { useScanPupils } from './useScanPupils'

/** Runs what belongs into a component's setup. */
function setUp<T>(create: () => T): T {
  let created!: T
  // The composables use lifecycle hooks and the injected page, which need a component. Setup runs
  // synchronously within mount, so created is filled before it is returned.
  mount(
    defineComponent(() => {
      created = create()
      return () => null
    }),
    { global: { provide: { [pageKey as symbol]: topPage() } } },
  )
  return created
}

/**
 * Odd ids haven't handed in and even ones have: index 0 gives id 1 with '0', index 1 gives id 2
 * with '1'. A class of 5 thus has 2 hand-ins and 3 missing.
 */
const classOf = (size: number) =>
  Array.from({ length: size }, (_, index) => ({
    studentId: `${index + 1}`,
    studentName: `学生${index + 1}`,
    submitStatus: index % 2 ? '1' : '0',
  }))

it('registers pupil after pupil, also past one that fails, and reports it', async () => {
  // Pupil 5 is in the middle of the five calls, so those for 7 and 9 prove that the loop goes on.
  const refused = ({ body }: ServiceCall) => (body as { studentId: string }).studentId === '5'
  const sent = stubService((call) => {
    return refused(call) ? { code: 500, msg: '系统繁忙' } : { code: 200 }
  })
  let reloads = 0
  const { setStatus } = setUp(() =>
    useRegistration(
      '7',
      () => false,
      async () => (reloads += 1),
    ),
  )
  const pupils = classOf(9).map(toPupil)
  await setStatus(pupils)
  expect(sent.map(({ body }) => body)).toEqual(
    ['1', '3', '5', '7', '9'].map((studentId) => ({ homeworkId: '7', studentId })),
  )
  // The list is reloaded once for the whole batch, and no loading cover is left behind.
  expect([dialogs.toast?.text, dialogs.loading, reloads]).toEqual(['系统繁忙', undefined, 1])

  // The pupil objects haven't changed, so 2, 4, 6 and 8 are still the ones with a hand-in: four
  // more calls after the first five.
  await setStatus(pupils, missing)
  expect(sent.slice(5).every(({ path }) => path.endsWith('/deleteRecord'))).toBe(true)
  expect(dialogs.toast?.text).toBe('已将 4 名学生登记为未交')

  // Pupil 1 is already missing, so nothing is sent and nothing reloaded.
  await setStatus([pupils[0]], missing)
  expect([sent.length, reloads]).toEqual([9, 2])
})

it('goes on when a push message covers the page, and uncovers the app at the end', async () => {
  await openTestPage('/pages/homework/scan/detail?id=1')
  const calls = stubService(async () => {
    // The other page opens during the second call. Pupils 1, 3 and 5 need three calls, so the last
    // one has to go out from a covered page.
    if (calls.length === 2) await openPage('/pages/my/export/index')
    return { code: 200 }
  })
  const { setStatus } = setUp(() =>
    useRegistration(
      '7',
      () => false,
      async () => {},
    ),
  )
  await setStatus(classOf(5).map(toPupil))
  expect([calls.length, dialogs.loading]).toEqual([3, undefined])
})

it('filters the class itself when the service has no filters', async () => {
  const calls = stubService(({ method }) => ({
    code: 200,
    data: method === 'GET' ? [] : classOf(5),
  }))
  const list = setUp(() => useScanPupils('7'))
  const filters = setUp(() => useScanFilters('7', list))
  await filters.load()
  // Only the chosen filter has a count, taken from the loaded list; the service has sent none.
  expect(filters.names).toEqual(['全部(5)', '已上传', '待上传'])
  filters.choose(1)
  await list.load()
  // The stub returns all five whatever it is asked, so the 2 can only come from filtering on this
  // side.
  expect([filters.names[1], filters.pupils.length]).toEqual(['已上传(2)', 2])
  filters.choose(2)
  expect(filters.pupils).toHaveLength(3)
  // Pupil 1 now counts as handed in but is held, so 待上传 still shows three. Choosing the filter
  // again lets go and leaves 3 and 5.
  list.hold(['1'], handedIn)
  expect(filters.pupils).toHaveLength(3)
  filters.choose(2)
  expect(filters.pupils).toHaveLength(2)
  // The keys of the own filters are not sent, and only the two loads ask for pupils.
  expect(calls.slice(1).map(({ body }) => body)).toEqual([{ filterKey: '' }, { filterKey: '' }])
})

it('keeps whoever was registered beside the same neighbours, until another filter is chosen', async () => {
  let listed = classOf(9).filter(({ submitStatus }) => submitStatus === '0')
  stubService(() => ({ code: 200, data: listed }))
  const list = setUp(() => useScanPupils('7'))
  // Brackets mark those with a hand-in.
  const shown = () => list.pupils.map(({ id, status }) => (status === 'UnSubmit' ? id : `(${id})`))
  await list.show('notSubmitted')
  list.hold(['1', '5'], handedIn)
  // Somebody else has registered the third.
  listed = listed.filter(({ studentId }) => !['1', '3', '5'].includes(studentId))
  await list.load()
  // Pupil 3 was not held and is gone. Pupil 1 had nobody before it and returns to the front; 5
  // follows 1, the nearest earlier neighbour that is still listed.
  expect(shown()).toEqual(['(1)', '(5)', '7', '9'])
  list.hold(['7'], { id: 'good', name: '良好' })
  listed = listed.slice(1)
  await list.load()
  expect(shown()).toEqual(['(1)', '(5)', '(7)', '9'])
  list.release()
  await list.load()
  expect(shown()).toEqual(['9'])
})

it('keeps the newer count when the older one arrives last', async () => {
  const answers: Array<(count: number) => void> = []
  stubService(({ method }) => {
    if (method === 'POST') return { code: 200, data: classOf(5) }
    // Each count waits until the test answers it, so the replies can arrive in any order. Entry 0
    // belongs to the load, 1 and 2 to the two refreshes.
    return new Promise((resolve) =>
      answers.push((count) => resolve({ code: 200, data: [{ key: 'all', label: '全部', count }] })),
    )
  })
  const filters = setUp(() => useScanFilters('7', useScanPupils('7')))
  const loaded = filters.load()
  answers[0](1)
  await loaded
  const refreshed = [filters.refreshCounts(), filters.refreshCounts()]
  // The later refresh is answered first, with 3; the 2 that arrives afterwards is out of date and
  // must be dropped.
  answers[2](3)
  await refreshed[1]
  answers[1](2)
  await refreshed[0]
  expect(filters.names).toEqual(['全部(3)'])
})

it('keeps the pupils, and who is selected, when the list loads again or fails to', async () => {
  let isOnline = true
  stubService(() => (isOnline ? { code: 200, data: classOf(3) } : { code: 500, msg: '系统繁忙' }))
  const list = setUp(() => useScanPupils('7'))
  await list.show('all')
  list.pupils[1].isSelected = true
  await list.load()
  isOnline = false
  await list.load()
  // With pupils on display, a failed reload reports no failure in the list and leaves all three.
  expect([list.failure, list.pupils.length]).toEqual(['', 3])
  expect(list.selected.map(({ id }) => id)).toEqual(['2'])
  isOnline = true
  // Unlike load, show starts a new list and forgets the selection.
  await list.show('all')
  expect(list.selected).toEqual([])
})

it('takes no choice in the moment in which the popup appears', async () => {
  vi.useFakeTimers()
  // Runs even if an expectation fails, so the faked timers don't reach other tests.
  onTestFinished(() => void vi.useRealTimers())
  const popup = mount(StatusPopup, {
    props: { show: false, pupils: [], statuses: [handedIn], hasRule: false },
    global: { stubs: { PopupCard: { template: '<slot />' } } },
  })
  await popup.setProps({ show: true })
  // A tap is ignored 340 ms after the popup appears and counts at 350 ms.
  await vi.advanceTimersByTimeAsync(340)
  await popup.get('button').trigger('click')
  expect(popup.emitted('choose')).toBeUndefined()
  await vi.advanceTimersByTimeAsync(10)
  await popup.get('button').trigger('click')
  expect(popup.emitted('choose')).toEqual([[handedIn]])
})
