/*
 * Runs `usePupilList` inside a small host component that renders `ClassOverview`, with the
 * requests in the hands of the tests. Mounting with a homework id starts the first load, which is
 * `loads[0]`; later ones take the next index in the order they are asked for. A test answers or
 * fails them in whatever order it needs, which is how late replies, polling, ticks and reloads are
 * checked.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { createHooks, pageKey } from '@/platform/pages/hooks'
import ClassOverview from './ClassOverview.vue'
import PupilSelectSheet from './PupilSelectSheet.vue'
import PupilTiles from './PupilTiles.vue'
import {
  usePupilList,
  type GradingState,
  type OverviewPupil,
  type PupilList,
  type PupilTab,
} from './usePupilList'

/**
 * The last two tabs ask for the same type and differ in whether scores are shown, so a test can
 * tell the choice of a tab from the pupils it lists.
 */
const tabs: PupilTab[] = [
  { name: '全部', type: 0, canAdd: true, showsScores: false },
  { name: '已上传', type: 2, showsScores: false },
  { name: '显示成绩', type: 2, showsScores: true },
]

/**
 * An unsubmitted pupil has no answer id, the others get one made from their id: pupil 3 has `a3`.
 * The counts in `answer` rest on this.
 */
const pupil = (id: string, status: OverviewPupil['status'], userScore?: number) => ({
  id,
  answerId: status === 'UnSubmit' ? null : `a${id}`,
  name: `学生${id}`,
  status,
  userScore,
})

/** Mounts an overview; the test answers its requests in any order. */
function mountOverview({
  retriesStatus = false,
  selectsAll = false,
  homeworkId = '1',
  provide = {},
} = {}) {
  const loads: Array<{
    homeworkId: string
    search: { studentName: string; type: number }
    answer(students: OverviewPupil[]): Promise<void>
    fail(): Promise<void>
  }> = []
  const getStatus = vi.fn<(answerId: string) => Promise<GradingState>>()
  const report = vi.fn()
  // Assigned while the host component is set up, which happens before `mount` returns; hence the
  // `!`.
  let list!: PupilList
  const view = mount(
    defineComponent(() => {
      list = usePupilList({
        homeworkId,
        tabs,
        load: (homeworkId, search) =>
          new Promise((resolve, reject) => {
            // Derives the counts from the answer ids, then waits for pending promises, so that a
            // test can check the view right after. Two pupils, one of them unsubmitted, give 1 and
            // 1.
            const answer = async (students: OverviewPupil[]) => {
              const submittedCount = students.filter(({ answerId }) => answerId).length
              const notSubmittedCount = students.length - submittedCount
              resolve({ students, submittedCount, notSubmittedCount, submitRate: '' })
              await flushPromises()
            }
            const fail = async () => {
              reject(new Error('offline'))
              await flushPromises()
            }
            loads.push({ homeworkId, search, answer, fail })
          }),
        getStatus,
        retriesStatus,
        selectsAll,
        report,
      })
      return () => h(ClassOverview, { list, pressHint: '重批' })
    }),
    { global: { provide } },
  )
  if (homeworkId) void list.load()
  return { view, list, loads, getStatus, report }
}

// `void` keeps the spy from being returned: Vitest would take a returned function for a cleanup
// and call it after the test.
beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => {}))

it('shows only what was asked for last, and reports the counts all the same', async () => {
  const { view, list, loads, report } = mountOverview()
  await loads[0].answer([pupil('1', 'Corrected', 26), pupil('2', 'UnSubmit')])
  expect(view.text()).toContain('全部(2)')
  expect(report).toHaveBeenCalledOnce()

  void list.load()
  await view.get('input').setValue('学生2')
  expect(loads[2].search).toEqual({ studentName: '学生2', type: 0 })
  // The newer search is answered first; the reply to the older load comes late and must not
  // replace its one pupil. Just one of these two replies adds a report, which makes two.
  await loads[2].answer([pupil('2', 'UnSubmit')])
  await loads[1].answer([pupil('1', 'Corrected')])
  expect(list.pupils.map(({ id }) => id)).toEqual(['2'])
  expect(report).toHaveBeenCalledTimes(2)

  void list.load()
  void list.openHomework('2')
  // The same race between two homeworks: the late reply for the first must not show its pupils
  // under the second.
  await loads[4].answer([pupil('9', 'UnSubmit')])
  await loads[3].answer([pupil('1', 'Corrected')])
  expect([loads[4].homeworkId, list.pupils[0].id]).toEqual(['2', '9'])
})

it('offers to try again when the pupils cannot be loaded', async () => {
  const { view, list, loads } = mountOverview()
  await loads[0].fail()
  // A failed load must not look like a class without pupils.
  expect(view.text()).not.toContain('当前内容为空')
  await view.get('.failure-view button').trigger('click')
  await loads[1].answer([])
  expect([view.text().includes('当前内容为空'), list.failure]).toEqual([true, ''])
})

it('a tab chosen by the teacher shows or hides the scores, one opened for a sheet does not', async () => {
  const { view, list, loads } = mountOverview()
  await loads[0].answer([pupil('1', 'Corrected', 26)])
  await view.findAll('[role=tab]')[2].trigger('click')
  await loads[1].answer([pupil('1', 'Corrected', 26), pupil('2', 'Corrected')])
  // A score takes the place of the badge: pupil 1 has 26 and shows no badge, pupil 2 has no score
  // and keeps it.
  expect(view.findAll('.pupil-cell').map((cell) => cell.find('.badge').exists())).toEqual([
    false,
    true,
  ])
  expect(view.text()).not.toContain('显示成绩(')
  // The tab at index 1 has `showsScores: false`, but opening it from code leaves the teacher's
  // last choice standing.
  void list.show(1)
  await loads[2].answer([pupil('1', 'Corrected', 26)])
  expect(list.showsScores).toBe(true)
  await view.findAll('[role=tab]')[0].trigger('click')
  expect(list.showsScores).toBe(false)
})

it.each([
  { retriesStatus: false, asked: 3 },
  { retriesStatus: true, asked: 4 },
])('follows each work until it is graded: %o', async ({ retriesStatus, asked }) => {
  vi.useFakeTimers()
  const { list, loads, getStatus, report } = mountOverview({ retriesStatus })
  // Replies go by the order of calls: pupil 1 hears `Uploaded`, pupil 2 gets the error, later
  // calls hear `Checked`. Pupil 1 takes two calls, pupil 2 one without retries or two with them,
  // which makes 3 or 4. The unsubmitted third is not asked about.
  getStatus
    .mockResolvedValueOnce({ status: 'Uploaded' })
    .mockRejectedValueOnce({ code: 500 })
    .mockResolvedValue({ status: 'Checked', userScore: 27 })
  await loads[0].answer([pupil('1', 'Uploaded'), pupil('2', 'Uploaded'), pupil('3', 'UnSubmit')])
  await vi.advanceTimersByTimeAsync(10_000)
  expect(getStatus).toHaveBeenCalledTimes(asked)
  expect(list.pupils[0]).toMatchObject({ status: 'Checked', userScore: 27 })
  expect(list.pupils[1].status).toBe(retriesStatus ? 'Checked' : 'Uploaded')
  // The card that opened the page can then export them.
  expect(report).toHaveBeenLastCalledWith(
    '1',
    expect.objectContaining({ submittedCount: 2, correctedNum: retriesStatus ? 2 : 1 }),
  )
})

it('follows a work on after the list was loaded again', async () => {
  vi.useFakeTimers()
  const { list, loads, getStatus } = mountOverview()
  getStatus.mockResolvedValue({ status: 'Uploaded' })
  await loads[0].answer([pupil('1', 'Uploaded'), pupil('2', 'UnSubmit')])
  // The reload replaces the entry of pupil 1 while the work is still ungraded. Polling has to go
  // on for the new entry, or it would stay `Uploaded`.
  void list.load()
  await loads[1].answer([pupil('1', 'Uploaded'), pupil('2', 'Uploaded')])
  getStatus.mockResolvedValue({ status: 'Corrected', userScore: 27 })
  await vi.advanceTimersByTimeAsync(3000)
  expect(list.pupils.map(({ status }) => status)).toEqual(['Corrected', 'Corrected'])
})

it('asks for a whole class without holding up other requests', async () => {
  const { loads, getStatus } = mountOverview()
  // These requests stay open, so the count shows how many may run side by side: fewer than 6 for
  // 60 pupils.
  getStatus.mockReturnValue(new Promise(() => {}))
  await loads[0].answer(Array.from({ length: 60 }, (_, index) => pupil(`${index}`, 'Uploaded')))
  expect(getStatus.mock.calls.length).toBeLessThan(6)
})

it('a reload keeps what the teacher has ticked, and ticks nothing by itself', async () => {
  vi.useFakeTimers()
  const { list, loads, getStatus } = mountOverview({ selectsAll: true })
  const works = [pupil('1', 'Corrected'), pupil('2', 'Checked'), pupil('3', 'Uploaded')]
  await loads[0].answer([...works, pupil('4', 'Uploaded')])
  const selected = () => list.selected.map(({ id }) => id)
  list.pupils[0].isSelected = false

  // Both are graded: one while the list is shown, the other while it is loaded anew.
  getStatus.mockImplementation(async (id) => ({ status: id === 'a3' ? 'Corrected' : 'Uploaded' }))
  await vi.advanceTimersByTimeAsync(3000)
  // Pupil 3 was ticked while ungraded and loses the tick with the grade; pupil 4, still ungraded,
  // keeps it.
  expect(selected()).toEqual(['2', '4'])
  void list.load()
  // The first of these two reloads stays unanswered, so the ticks have to be carried across both.
  void list.load()
  const graded = [...works.slice(0, 2), pupil('4', 'Corrected'), pupil('5', 'Corrected')]
  await loads[2].answer(graded)
  // Pupil 1 stays unticked, 4 was graded during the load and 5 is new, which leaves 2.
  expect(selected()).toEqual(['2'])

  void list.show(1)
  await loads[3].answer(graded)
  // Opening a tab starts afresh: with `selectsAll` its whole list is ticked, pupil 1 included.
  expect(selected()).toEqual(['1', '2', '4', '5'])
})

it('loads the pupils of a homework when the teacher comes back, in place', async () => {
  const { hide, show, ...others } = createHooks()
  const provide = { [pageKey as symbol]: { hooks: { hide, show, ...others }, route: {} } }
  const { view, loads } = mountOverview({ provide })
  const preview = mountOverview({ homeworkId: '', provide })
  await loads[0].answer([pupil('1', 'UnSubmit')])
  // Leaves the page and comes back. The pupils shown before stay until `loads[1]` is answered.
  for (const hook of [hide, show]) hook.forEach((handler) => handler(0))
  expect(view.text()).toContain('全部(1)')
  await loads[1].answer([pupil('1', 'Corrected')])
  expect(view.text()).toContain('已批改')
  expect(preview.loads).toEqual([])
})

it('"select all" concerns only the graded, who alone have a checkbox', async () => {
  const { list, loads } = mountOverview({ selectsAll: true })
  await loads[0].answer([pupil('1', 'Corrected'), pupil('2', 'Checked'), pupil('3', 'Uploaded')])
  const sheet = mount(PupilSelectSheet, {
    props: { show: true, list, title: '', tip: '' },
    global: { stubs: { teleport: true } },
    attachTo: document.body,
  })
  await flushPromises()
  const selected = () => list.selected.map(({ id }) => id)
  const all = () => sheet.get('.select-all button')
  // Pupil 3 is ticked in the list but has no checkbox, as the work is ungraded.
  expect([sheet.findAll('.pupil-cell[role=checkbox]').length, selected()]).toEqual([
    2,
    ['1', '2', '3'],
  ])
  // Both graded pupils are ticked, so this press unticks them and leaves the tick of 3 alone.
  await all().trigger('click')
  expect(selected()).toEqual(['3'])
  await sheet.findAll('.pupil-cell')[0].trigger('click')
  // With 1 ticked and 2 not, the button is unchecked, so the next press ticks the rest instead of
  // clearing.
  expect([selected(), all().attributes('aria-checked')]).toEqual([['1', '3'], 'false'])
  await all().trigger('click')
  expect(selected()).toEqual(['1', '2', '3'])
})

it('tells whose tile a finger touches and leaves', async () => {
  const [first, second] = [pupil('1', 'UnSubmit'), pupil('2', 'UnSubmit')]
  const props = { pupils: [first, second], lookOf: () => undefined, isEmpty: false }
  const tiles = mount(PupilTiles<OverviewPupil>, { props })
  const tile = tiles.findAll('.pupil-cell')[1]
  await tile.trigger('touchstart')
  await tile.trigger('touchend')
  expect([tiles.emitted('touchstart'), tiles.emitted('touchend')]).toEqual([[[second]], [[second]]])
})
