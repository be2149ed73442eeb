/*
 * Runs useDayPupils without a component and settles its requests by hand. startList keeps them in
 * loads in the order they were sent, each with its query and a way to answer or fail it. A test
 * can so let replies overtake each other and look at the list in between.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { CheckinDay, CheckinListQuery } from '@/api/checkin/checkinRecords'
import { stubService } from '@/testSupport'
import { useDayPupils } from './useDayPupils'

const monday: CheckinDay = { id: '1', checkinDate: '2026-03-02' }
const tuesday: CheckinDay = { id: '2', checkinDate: '2026-03-03' }

/** The test answers the requests in any order. */
function startList() {
  const loads: Array<{
    query: CheckinListQuery
    reply(...names: string[]): Promise<void>
    fail(): Promise<void>
  }> = []
  stubService(
    ({ body }) =>
      new Promise((resolve, reject) =>
        loads.push({
          query: body as CheckinListQuery,
          async reply(...names) {
            const list = names.map((studentName) => ({ studentId: studentName, studentName }))
            resolve({ code: 200, data: { submittedCount: names.length, list } })
            await flushPromises()
          },
          async fail() {
            reject(new Error('offline'))
            await flushPromises()
          },
        }),
      ),
  )
  const list = useDayPupils()
  const names = () => list.rows.map(({ studentName }) => studentName)
  return { list, loads, names }
}

it('never shows the pupils of one day as those of another', async () => {
  const { list, loads, names } = startList()
  void list.show('7', monday)
  void list.show('7', tuesday)
  // Tuesday is answered first, and Monday's late reply must not replace it.
  await loads[1].reply('小红')
  await loads[0].reply('小明')
  expect(names()).toEqual(['小红'])

  void list.show('7', monday)
  // Nothing is answered yet: the rows and counts of the other day go at once, not when the new
  // ones arrive.
  expect([names(), list.counts]).toEqual([[], undefined])
  await loads[2].fail()
  expect([names(), list.failure]).toEqual([[], '加载失败'])
  void list.load()
  await loads[3].reply('小明')
  expect([names(), list.failure]).toEqual([['小明'], ''])

  // What is only loaded again stays when that fails.
  void list.load()
  await loads[4].fail()
  expect([names(), list.failure]).toEqual([['小明'], ''])
})

it('has nobody of another class in a task without days', async () => {
  const { list, loads, names } = startList()
  void list.show('7', monday)
  await loads[0].reply('小明')
  void list.show('8')
  expect(names()).toEqual([])

  void list.show('7', monday)
  // Without a day there is no query, so nothing is requested. The loading of Monday, still
  // unanswered, must end here too.
  void list.show('8')
  expect(list.isLoading).toBe(false)
})

it('asks for what the tab, the filters and the search say', async () => {
  const { list, loads } = startList()
  void list.show('7', monday)
  const taps = ['late', 'pending', 'commented'] as const
  // late stays through all three taps, but commented takes the place of its opposite, pending.
  // That leaves commentStatus 2 and onlyLate true.
  for (const filter of taps) void list.chooseFilter(filter)
  list.typeKeyword(' 小 ')
  // Typing loads nothing unless the field becomes empty, so the search is sent by this call, with
  // its spaces trimmed.
  void list.load()
  expect(loads.at(-1)!.query).toEqual({
    checkInId: '7',
    checkInDayId: '1',
    status: 1,
    commentStatus: 2,
    onlyExcellent: false,
    onlyLate: true,
    studentName: '小',
  })

  // Another tab drops the filters but keeps the search.
  void list.chooseStatus(2)
  const { status, commentStatus, onlyLate, studentName } = loads.at(-1)!.query
  expect([status, commentStatus, onlyLate, studentName]).toEqual([2, null, false, '小'])

  // Another task begins anew, with the first tab and no search, even though the id of the day is
  // the same.
  void list.show('8', monday)
  expect(loads.at(-1)!.query).toMatchObject({ checkInId: '8', status: 1, studentName: '' })
})
