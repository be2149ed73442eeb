/*
 * Mounts single task cards to check their polling, their events and the wording that depends on
 * where they are shown. Requests go to a stub, and fake timers let a minute of polling pass at
 * once. The remaining tests read the emitted events or the rendered text.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import type { HomeworkTaskItem } from '@/api/homework/tasks'
import { stubService } from '@/testSupport'
import TaskCard from './TaskCard.vue'

const createTime = '2026-03-05 08:00:00'

it('polls the analysis of a reference answer until it ends or the card unmounts', async () => {
  vi.useFakeTimers()
  // The stub reads this variable at each request, so reassigning it later changes the next answer.
  let status = 'Analysis'
  const calls = stubService(() => ({ code: 200, data: status }))
  // Builds a fresh record per card, because polling writes the new status into it. It is reactive
  // so that the card can notice that write.
  const item = (): HomeworkTaskItem =>
    reactive({
      dataType: 6,
      smartHomeworkInfo: { id: '5', createTime, questionId: '7', analysisStatus: 'Analysis' },
    })
  const gone = mount(TaskCard, { props: { item: item() } })
  await vi.advanceTimersByTimeAsync(3000)
  gone.unmount()
  await vi.advanceTimersByTimeAsync(60_000)
  // Both requests fall before the unmount; the following minute adds none.
  expect(calls.map(({ path }) => path)).toEqual(
    Array(2).fill('/user/smartGrading/question/analysisStatus/7'),
  )

  const followed = item()
  mount(TaskCard, { props: { item: followed } })
  await vi.advanceTimersByTimeAsync(0)
  status = 'Failed'
  await vi.advanceTimersByTimeAsync(60_000)
  // Two calls belong to the first card. The second card adds one answered with Analysis and one
  // answered with Failed, which ends its polling.
  expect(calls).toHaveLength(4)
  expect(followed.smartHomeworkInfo!.analysisStatus).toBe('Failed')
})

it('distinguishes taps on the menu and export buttons from taps on the card', async () => {
  const homeworkInfo = { id: '1', type: 0, classId: '9', published: true, createTime }
  const card = mount(TaskCard, { props: { item: { dataType: 1, homeworkInfo } } })
  await card.get('h3 button').trigger('click')
  await card.get('.more').trigger('click')
  await card.get('.export').trigger('click')
  // Each event appears once and without arguments, so a tap on the menu or export button does not
  // also open the card.
  expect(card.emitted()).toMatchObject({ open: [[]], more: [[]], export: [[]] })
})

it('exports nothing in the lists of a class, and calls comments by their short name', () => {
  const commentInfo = { id: '4', correctType: 'Comment', createTime }
  const item: HomeworkTaskItem = { dataType: 4, commentInfo }
  const typeIn = (inClass: boolean) =>
    mount(TaskCard, { props: { item, inClass } }).get('.type').text()
  expect([typeIn(false), typeIn(true)]).toEqual(['班级评语', '评语'])

  // Outside a class this kind can offer an export, so the missing 导出 is due to inClass.
  const smart: HomeworkTaskItem = { dataType: 6, smartHomeworkInfo: { id: '5', createTime } }
  expect(mount(TaskCard, { props: { item: smart, inClass: true } }).text()).not.toContain('导出')
})
