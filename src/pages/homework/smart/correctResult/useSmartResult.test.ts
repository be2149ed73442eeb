/*
 * Tests the two composables of the result page together, inside a component that renders nothing.
 * A stub answers the service's calls by their paths, and a test can replace or hold back single
 * replies to force an order of events. What is checked is the returned state, the recorded
 * requests and the scores that the opening page is told.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { openPage } from '@/platform/pages'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService, type ServiceCall } from '@/testSupport'
import { useResultEdits } from './useResultEdits'
import { useSmartResult } from './useSmartResult'

/**
 * The grading of the third one has failed, so the tabs start with two names until a test changes
 * that status.
 */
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
  // Whatever `answer` gives is awaited first, so a pending promise delays the reply, and one that
  // resolves to undefined falls through to the defaults below.
  const calls = stubService(async (call) => {
    const early = await answer(call)
    if (early) return early
    const { path } = call
    if (path.endsWith(list)) return { code: 200, data: [{ id: 1, name: '甲', status: 'Checked' }] }
    if (path.includes('submitInfo')) return { code: 200, data: { submittedList: pupils } }
    if (path.includes('/student/')) return { code: 200, data: { studentName: '王小明' } }
    const correctResult = { scoring_summary: { score: 80, max_score: 100 } }
    const data = { name: '', homeworkId: 'h', correctResult }
    // The default detail names homework 'h', which is how a work that was opened without a
    // homework finds one.
    return { code: 200, data: path.includes('detail') ? data : {} }
  })
  await openTestPage('/pages/index/index')
  // Collects what the page beneath hears through `updateScore`.
  const told: Array<{ answerId: string; score: number | string }> = []
  await openPage('/pages/homework/smart/correctResult/index?answerId=1', {
    on: { updateScore: (message) => told.push(message) },
  })
  let page!: ReturnType<typeof useSmartResult> & ReturnType<typeof useResultEdits>
  // Plays the page's part: `load` returns the work, and putting it into `work` is left to the
  // caller.
  const reload = async () => (page.work.value = await page.load())
  const setup = () => {
    const result = useSmartResult({ answerId: '1', batchId: '', homeworkId: 'h', ...ids }, reload)
    page = { ...result, ...useResultEdits(result) }
    return () => null
  }
  // The result page must be on top by now, since its entry is provided as the page whose hooks the
  // composables use.
  mount({ setup }, { global: { provide: { [pageKey as symbol]: topPage() } } })
  await reload()
  await flushPromises()
  return { ...page, reload, calls, told }
}

it("a work of a batch that belongs to a homework gets the homework's pupils, however late the batch is", async () => {
  // Replaced once the batch is requested; until it is called, that request stays open.
  let sendBatch = () => {}
  const page = await open({ batchId: '7', homeworkId: '' }, ({ path }) =>
    path.endsWith(list) ? new Promise<void>((done) => (sendBatch = done)) : undefined,
  )
  // By now the work has named homework 'h' and its pupils were requested. The batch's list with 甲
  // arrives last and must not replace them.
  sendBatch()
  await flushPromises()
  expect(page.homeworkId.value).toBe('h')
  expect(page.neighbours.value.map(({ name }) => name)).toEqual(['小明', '小红'])
  // The class's name for the pupil wins over 小明, the name on the tab.
  expect(page.nameOf(page.work.value!)).toBe('王小明')
})

it('tells the lists of a score that was changed on another page', async () => {
  let score = 80
  const { reload, step, told } = await open({}, ({ path }) =>
    path.includes('detail')
      ? { code: 200, data: { correctResult: { scoring_summary: { score } } } }
      : undefined,
  )
  // A second load with the same 80 is no change, so nothing is told.
  await reload()
  expect(told).toEqual([])
  score = 85
  // The reload is still under way when she steps on, yet 85 must be reported for answer 1, not for
  // the one shown next.
  const reloading = reload()
  // She doesn't wait for it.
  step(1)
  await Promise.all([reloading, flushPromises()])
  expect(told).toEqual([{ answerId: '1', score: 85 }])
})

it('has a tab for those who were graded meanwhile, once she returns to the page', async () => {
  // The stub returns this very array, so the later push changes what the service replies.
  const submittedList = pupils.slice(0, 2)
  const { step, neighbours } = await open({}, ({ path }) =>
    path.includes('submitInfo') ? { code: 200, data: { submittedList } } : undefined,
  )
  submittedList.push({ ...pupils[2], status: 'Corrected' })
  const names = () => neighbours.value.map(({ name }) => name)
  step(1)
  await flushPromises()
  // Stepping alone doesn't fetch the list again, so the third pupil is still missing.
  expect(names()).toEqual(['小明', '小红'])
  const { hooks } = topPage()!
  // Hiding and then showing imitates a visit to another page and the return from it.
  for (const hook of [hooks.hide, hooks.show]) hook.forEach((handler) => handler(0))
  await flushPromises()
  expect(names()).toEqual(['小明', '小红', '小刚'])
})

it('puts the old score back when the new one is refused', async () => {
  const { work, saveScore } = await open({}, ({ method }) =>
    method === 'PUT' ? { code: 400, msg: '分数有误' } : undefined,
  )
  const saving = saveScore(work.value!, 95)
  // The new score is shown before the service has replied, and the maximum stays as it was.
  expect(work.value!.correctResult.scoring_summary).toEqual({ score: 95, max_score: 100 })
  // A refusal is reported as false instead of being thrown.
  expect(await saving).toBe(false)
  expect(work.value!.correctResult.scoring_summary).toEqual({ score: 80, max_score: 100 })
  expect(dialogs.toast?.text).toBe('分数有误')
})

it('marks the pupil for whom the mark was set, although another one is shown by now', async () => {
  // Holds the reply to the change back until the next pupil is shown.
  let reply = () => {}
  let submittedList: object[] = pupils
  const { work, step, isExcellent, toggleExcellent, calls } = await open({}, ({ method, path }) => {
    if (method === 'PUT') return new Promise<void>((done) => (reply = done))
    return path.includes('submitInfo') ? { code: 200, data: { submittedList } } : undefined
  })
  void toggleExcellent(work.value!)
  // The second tap comes while the first is pending and must not send another request.
  void toggleExcellent(work.value!)
  await flushPromises()
  step(1)
  await flushPromises()
  reply()
  await flushPromises()
  expect(calls.filter(({ method }) => method === 'PUT')).toHaveLength(1)
  // The message names the pupil, because 小红 is the one on the page by then.
  expect(dialogs.toast?.text).toBe('小明：已设为优秀作业')
  expect(work.value!.id).toBe('2')
  expect(isExcellent(work.value!)).toBe(false)
  // From here on the service's list has the mark, as it would after accepting the change.
  submittedList = [{ ...pupils[0], isExcellent: 1 }, pupils[1]]
  step(-1)
  await flushPromises()
  expect(isExcellent(work.value!)).toBe(true)
})
