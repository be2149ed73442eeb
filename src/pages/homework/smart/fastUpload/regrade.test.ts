/*
 * Mounts the regrade page over a stubbed service and checks what it sends to
 * `/reCorrectByQuestion`, or that it sends nothing. `regrade` opens the address, taps, confirms
 * the question and hands back the request's body, which the table tests compare with `sent`. The
 * last two tests stub the service themselves, because one needs works that change on the way and
 * the other a reply that stays pending. The address must be opened before mounting, since
 * `topPage()` is what the component is given as its page.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { hasLayer } from '@/platform/pages/backButton'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import RegradeRow from './components/RegradeRow.vue'
import Regrade from './regrade.vue'

const work = { id: '7', status: 'Corrected', createTime: '2025-03-07 22:00:00', answer: {} }
const answer = { id: 9, name: '练习' }

/** Taps these buttons, then the one that regrades. */
async function regrade(query: string, replies: Record<string, unknown>, taps: string[] = []) {
  // Toasts outlive a test, so an earlier notice could otherwise pass for this one's.
  dialogs.toast = undefined
  await openTestPage(`/pages/homework/smart/fastUpload/regrade?${query}`)
  const calls = stubService(({ path }) => {
    // Replies are matched by the end of the path; other requests succeed with empty data.
    const found = Object.keys(replies).find((end) => path.endsWith(end))
    return { code: 200, data: found ? replies[found] : {} }
  })
  const page = mount(Regrade, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  await flushPromises()
  for (const name of [...taps, '一键重批']) {
    await page
      .findAll('button')
      .find((button) => button.text() === name)!
      .trigger('click')
    await flushPromises()
  }
  const regrading = () => calls.find(({ path }) => path.endsWith('/reCorrectByQuestion'))
  // Tapping the button alone must send nothing: the request may only follow the confirmation.
  expect(regrading()).toBeUndefined()
  // No question is open when the page refuses with a toast, hence the `?.`.
  dialogs.modals[0]?.answer('confirmed')
  await flushPromises()
  return regrading()?.body
}

const [batch, record] = ['/listByBatchId/3', '/record/detail/7']
const sent = { batchId: '3', answerIds: ['7'], scoreSetting: 'REFERENCE_SCORE' }

// A `questionVO` in the reply wins over the `questionId` of the address: 9 is sent, not 5. Without
// one the address counts, and "直接批改" sends an empty id.
it.each([
  ['batchId=3', { answerList: [work], questionVO: answer }, [], '9'],
  ['batchId=3&questionId=5', { answerList: { data: [work] } }, [], '5'],
  ['batchId=3&questionId=5', { answerList: [work], questionVO: answer }, [], '9'],
  ['batchId=3', { answerList: [work], questionVO: answer }, ['直接批改'], ''],
  ['batchId=3', { answerList: [work], questionVO: answer }, ['参考答案'], '9'],
])('regrades %s, after the reply %j and taps on %j, against "%s"', async (...given) => {
  const [query, reply, taps, questionId] = given
  expect(await regrade(query, { [batch]: reply }, taps)).toEqual({ ...sent, questionId })
})

it('regrades a single work, whatever batch the address names', async () => {
  const reply = { ...work, answer: { batchId: 3 }, smartGradingQuestionId: '8' }
  const body = await regrade('answerId=7&batchId=4&questionId=5', { [record]: reply })
  expect(body).toEqual({ ...sent, questionId: '8' })
})

it.each([
  ['answerId=7', { [record]: work }, [], '缺少 batchId'],
  ['batchId=3', { [batch]: { answerList: [work] } }, ['参考答案'], '请选择参考答案'],
])('sends nothing from %s with %j after taps on %j: %s', async (query, replies, taps, notice) => {
  expect(await regrade(query, replies, taps)).toBeUndefined()
  expect(dialogs.toast?.text).toBe(notice)
})

it('shows what is being graded after a lost reply, and ticks nobody again', async () => {
  await openTestPage('/pages/homework/smart/fastUpload/regrade?batchId=3')
  // Copies, because the stub changes a status and `work` is shared by the tests.
  const works = [work, { ...work, id: '8' }].map((each) => ({ ...each }))
  // The regrading request marks the first work as uploaded but gets no reply, as if the connection
  // broke after the service had acted.
  stubService(({ path }) => {
    if (path.endsWith(batch)) return { code: 200, data: { answerList: works } }
    if (path.endsWith('/reCorrectByQuestion')) works[0].status = 'Uploaded'
  })
  const page = mount(Regrade, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  await flushPromises()
  // Works start ticked, so this unticks the second. Were it ticked again after the loss, the
  // button would be enabled at the end.
  await page.findAllComponents(RegradeRow)[1].vm.$emit('toggle')
  const button = page.findAll('button').at(-1)!
  await button.trigger('click')
  await flushPromises()
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  expect(dialogs.modals.splice(0)).toHaveLength(1)
  expect(page.text()).toContain('批改中')
  expect(button.attributes('disabled')).toBeDefined()
})

it('stays open until the works are sent: from outside they would look as before', async () => {
  await openTestPage('/pages/homework/smart/fastUpload/regrade?batchId=3')
  let answer!: (reply: unknown) => void
  stubService(({ path }) =>
    path.endsWith(batch)
      ? { code: 200, data: { answerList: [work] } }
      : new Promise((resolve) => (answer = resolve)),
  )
  const page = mount(Regrade, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  await flushPromises()
  await page.findAll('button').at(-1)!.trigger('click')
  await flushPromises()
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  expect(hasLayer()).toBe(true)
  // A failure also has to remove the layer, or the page could not be left.
  answer({ code: 500 })
  await flushPromises()
  expect(hasLayer()).toBe(false)
})
