/*
 * Mounts rows, cards and batch entries against a stubbed service and counts their requests, to pin
 * down when polling and loading start, repeat and stop. The polling tests use fake timers and
 * change the stub's reply between two advances of the clock. The loading tests change a reactive
 * batch through the functions of batchItem and let the watchers respond. The last test covers a
 * button inside a row, which must not trigger the row's own action too.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { nextTick, reactive, type Component } from 'vue'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import { TaskKind } from '@/api/homework/taskKind'
import BatchCard from './BatchCard.vue'
import BatchEntry from './BatchEntry.vue'
import { applyRemark, markRegraded, removeWork, type BatchItem, type WorkRecord } from './batchItem'
import EssayRecordItem from '@/components/records/EssayRecordItem.vue'
import SmartHomeworkRecord from './SmartHomeworkRecord.vue'
import ZcItem from './ZcItem.vue'

const work = (status: string) => ({
  id: '7',
  name: '王小明',
  status,
  createTime: '2026-03-05 08:00:00',
  answer: { userImgAnswerList: [], zwType: 'Chinese' },
})

const score = (status: string) => ({ status, userScore: 45 })

// The last column shapes the reply: word exercises get the bare status as data, the other two an
// object with status and score.
it.each<[string, Component, (status: string) => unknown]>([
  ['an essay', EssayRecordItem, score],
  ['a word exercise', ZcItem, (status) => status],
  ['homework', SmartHomeworkRecord, score],
])('polls %s until its grading succeeds or fails', async (_, row, reply) => {
  vi.useFakeTimers()
  let status = 'Uploaded'
  const calls = stubService(() => {
    // Loses a reply while the count stands at 2. The row must go on asking and not take the error
    // for a final state.
    if (calls.length === 2) throw new Error('A bad network has lost this one')
    return { code: 200, data: reply(status) }
  })
  for (const [last, tag] of [
    ['Corrected', /批改完成|已批改/],
    ['Checked', /批改完成|已审核/],
    ['CorrectFailed', /批改失败/],
  ] as const) {
    status = 'Uploaded'
    // Emptied in place, because the stub counts in this same array: the lost reply recurs in every
    // round, and the 3 below belongs to one round.
    calls.length = 0
    const shown = mount(row, { props: { modelValue: reactive(work('Uploaded')) } })
    await vi.advanceTimersByTimeAsync(3000)
    expect(shown.text()).toContain('批改中')
    status = last
    // A minute is far more than the remaining requests need, so a total that is still 3 shows that
    // the polling has ended.
    await vi.advanceTimersByTimeAsync(60_000)
    expect(calls).toHaveLength(3)
    expect(shown.text()).toMatch(tag)
    // A row left mounted could add its requests to the count of the next round.
    shown.unmount()
  }
})

it('polls a batch until it is graded, resumes for new works, and stops once it is deleted', async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const batch = reactive({ id: '3', createTime: '', correctedNum: 1, totalNum: 3 })
  let correctedNum = 2
  // A negative count switches the stub to code 1002, which the card has to report as a deleted
  // batch.
  const calls = stubService(() =>
    correctedNum < 0 ? { code: 1002 } : { code: 200, data: { correctedNum, totalNum: 3 } },
  )
  const card = mount(BatchCard, { props: { modelValue: batch } })
  await flushPromises()
  // 2 of 3 is 66.7, rounded to 67. The batch was mounted with 1 of 3, so this figure comes from
  // the first reply.
  expect(card.text()).toContain('67%')
  expect(card.find('[aria-label=更多操作]').exists()).toBe(false)
  correctedNum = 3
  await vi.advanceTimersByTimeAsync(60_000)
  // One request on mounting and one that reads 3 of 3; the rest of the minute must bring no more.
  expect(calls).toHaveLength(2)
  expect(card.find('[aria-label=更多操作]').exists()).toBe(true)

  // Lowering the count is what a regrade does to a batch, and it has to restart the polling of a
  // card that is already mounted.
  batch.correctedNum = 2
  correctedNum = -1
  await vi.advanceTimersByTimeAsync(60_000)
  // The third request gets the 1002, and no fourth may follow it.
  expect(calls).toHaveLength(3)
  expect(card.emitted('deleted')).toHaveLength(1)
})

it('asks for the progress and the works of a graded batch again after a deletion or a regrade', async () => {
  const counts = { correctedNum: 2, totalNum: 2 }
  const batch: BatchItem = reactive({
    key: '7-3',
    dataType: TaskKind.gradingBatch,
    batchInfo: { id: '3', correctType: 'Dictation', createTime: '', ...counts },
    isOpen: true,
    works: [{ ...work('Corrected'), batchId: '3' } as WorkRecord],
  })
  const calls = stubService(({ path }) => ({
    code: 200,
    data: path.includes('Progress') ? counts : [],
  }))
  mount(BatchEntry, { props: { modelValue: batch } })
  await flushPromises()
  // The batch is complete and its works are there, so mounting it open has nothing to request.
  expect(calls).toHaveLength(0)

  const bothOnce = ['/user/zc/record/listByBatchId/3', '/user/zc/v2/record/batchProgress/3']
  // Both calls raise the batch's changes. The regrade has an empty list and leaves the count at 2
  // of 2, so the requests can't be due to a lower progress.
  for (const change of [() => removeWork(batch, batch.works![0]), () => markRegraded(batch, [])]) {
    calls.length = 0
    change()
    await flushPromises()
    // Sorted, since the two requests may go out in either order.
    expect(calls.map(({ path }) => path).sort()).toEqual(bothOnce)
  }
})

it('keeps a remark that was saved while older works were on their way', async () => {
  let saved = '王小明'
  const batch: BatchItem = reactive({
    key: '7-3',
    dataType: TaskKind.gradingBatch,
    batchInfo: { id: '3', correctType: 'Dictation', createTime: '', correctedNum: 1, totalNum: 1 },
    works: [{ ...work('Corrected'), batchId: '3' } as WorkRecord],
  })
  // The reply takes the name from the variable, so a later request can bring the new remark where
  // an earlier one brought the old.
  const calls = stubService(() => ({ code: 200, data: [{ ...work('Corrected'), name: saved }] }))
  mount(BatchEntry, { props: { modelValue: batch } })
  batch.isOpen = true
  // Lets the watcher start the first load before the remark is changed.
  await nextTick()
  saved = '王晓明'
  applyRemark(batch, '7', saved)
  await flushPromises()
  // The remark raised the batch's edits during the first load, so that reply is dropped and the
  // works are requested a second time.
  expect([batch.works![0].name, calls.length]).toEqual([saved, 2])
})

it('opens the essay upload for homework that is an essay, and not its result as well', async () => {
  await openTestPage('/pages/index/index')
  const teacher_message = '检测到这是作文，请使用作文批改功能'
  const failed = {
    ...work('CorrectFailed'),
    correctResult: { failure_reason: { teacher_message } },
  }
  const row = mount(SmartHomeworkRecord, { props: { modelValue: failed as never } })
  const button = row.findAll('button').find((shown) => shown.text() === '按作文重批')!
  await button.trigger('click')
  await flushPromises()
  // The click must reach the upload page without the row emitting 'open', which would ask for the
  // result as well.
  expect([topPage()?.route.path, row.emitted('open')]).toEqual(['pages/zw/upload/index', undefined])
})
