import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { stubService, type ServiceCall } from '@/testSupport'
import { useResultEdits } from './useResultEdits'
import { useSmartResult } from './useSmartResult'

const pupils = [
  { answerId: 1, studentId: 's1', studentName: '小明', status: 'Corrected' },
  { answerId: 2, studentId: 's2', studentName: '小红', status: 'Commented' },
  { answerId: 3, studentId: 's3', studentName: '小刚', status: 'CorrectFailed' },
]
const list = 'record/listByBatchId/7'

/** `answer` may reply in the service's place, or later. */
async function open(
  ids: Partial<Parameters<typeof useSmartResult>[0]>,
  answer: (call: ServiceCall) => unknown = () => undefined,
) {
  const calls = stubService(async (call) => {
    const early = await answer(call)
    if (early) return early
    const { path } = call
    if (path.endsWith(list)) return { code: 200, data: [{ id: 1, name: '甲', status: 'Checked' }] }
    if (path.includes('submitInfo')) return { code: 200, data: { submittedList: pupils } }
    if (path.includes('/student/')) return { code: 200, data: { studentName: '王小明' } }
    const correctResult = { scoring_summary: { score: 80, max_score: 100 } }
    const data = { name: '', homeworkId: 'h', correctResult }
    return { code: 200, data: path.includes('detail') ? data : {} }
  })
  let page!: ReturnType<typeof useSmartResult> & ReturnType<typeof useResultEdits>
  mount({
    setup() {
      const result = useSmartResult(
        { answerId: '1', batchId: '', homeworkId: 'h', ...ids },
        async () => (result.work.value = await result.load()),
      )
      page = { ...result, ...useResultEdits(result) }
      return () => null
    },
  })
  page.work.value = await page.load()
  await flushPromises()
  return { ...page, calls }
}

it("a work of a batch that belongs to a homework gets the homework's pupils, however late the batch is", async () => {
  let sendBatch = () => {}
  const page = await open({ batchId: '7', homeworkId: '' }, ({ path }) =>
    path.endsWith(list) ? new Promise<void>((done) => (sendBatch = done)) : undefined,
  )
  sendBatch()
  await flushPromises()
  expect(page.homeworkId.value).toBe('h')
  expect(page.neighbours.value.map(({ name }) => name)).toEqual(['小明', '小红'])
  expect(page.nameOf(page.work.value!)).toBe('王小明')
})

it('puts the old score back when the new one is refused', async () => {
  const { work, saveScore } = await open({}, ({ method }) =>
    method === 'PUT' ? { code: 400, msg: '分数有误' } : undefined,
  )
  const saving = saveScore(work.value!, 95)
  expect(work.value!.correctResult.scoring_summary).toEqual({ score: 95, max_score: 100 })
  expect(await saving).toBe(false)
  expect(work.value!.correctResult.scoring_summary).toEqual({ score: 80, max_score: 100 })
  expect(dialogs.toast?.text).toBe('分数有误')
})

it('marks the pupil for whom the mark was set, although another one is shown by now', async () => {
  let reply = () => {}
  const { work, step, isExcellent, toggleExcellent, calls } = await open({}, ({ method }) =>
    method === 'PUT' ? new Promise<void>((done) => (reply = done)) : undefined,
  )
  void toggleExcellent(work.value!)
  void toggleExcellent(work.value!)
  await flushPromises()
  step(1)
  await flushPromises()
  reply()
  await flushPromises()
  expect(calls.filter(({ method }) => method === 'PUT')).toHaveLength(1)
  expect(dialogs.toast?.text).toBe('小明：已设为优秀作业')
  expect(work.value!.id).toBe('2')
  expect(isExcellent(work.value!)).toBe(false)
  step(-1)
  await flushPromises()
  expect(isExcellent(work.value!)).toBe(true)
})
