/*
 * Mounts the regrade page against a stubbed service and checks what it sends, shows and refuses. A
 * test opens an address, since the query tells which essays and which standard are meant, then
 * stubs the replies and mounts the page. Grading takes two steps: the last button of the page,
 * then a confirmed dialog. Promises are flushed between the steps so that requests and rendering
 * can finish.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { EssayQuestion } from '@/api/questions/questions'
import { generalStandard, questionStandard } from '@/components/questions/standard'
import ZwUploadRequire from '@/components/questions/ZwUploadRequire/ZwUploadRequire.vue'
import RecordThumbRow from '@/components/records/RecordThumbRow.vue'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import Regrade from './regrade.vue'

const question = { id: '9', isOfficial: true, grade: 'GRADE_5', score: 60, subject: 'Chinese' }

// A score from the address stays the string '50', and without one the 100 of the essay's result is
// used. With a question, its own values win: GRADE_5 replaces the GRADE_4 of the address, and the
// score is the number 60. Of the batch, essay 7 is sent and essay 8, whose grading failed, is not.
it.each([
  [
    'answerId=7&grade=GRADE_4&score=50',
    { answerIds: ['7'], grade: 'GRADE_4', questionId: '', score: '50' },
  ],
  ['answerId=7&grade=GRADE_4', { answerIds: ['7'], grade: 'GRADE_4', questionId: '', score: 100 }],
  [
    'batchId=3&grade=GRADE_4&score=60&questionId=9',
    { batchId: '3', answerIds: ['7'], grade: 'GRADE_5', questionId: '9', score: 60 },
  ],
])('regrades from the address %s with %o', async (query, request) => {
  await openTestPage(`/pages/zw/upload/regrade?${query}`)
  const essay = { id: '7', status: 'Corrected', answer: { zwType: 'Chinese' }, correctResult: {} }
  const failed = { ...essay, status: 'CorrectFailed', correctResult: { score: 100 } }
  const calls = stubService(({ path }) => {
    if (path.endsWith('/result/v2/7'))
      return { code: 200, data: { ...failed, status: 'Corrected' } }
    if (path.endsWith('/info/page/3')) return { code: 200, data: [essay, { ...failed, id: '8' }] }
    if (path.endsWith('/question/info/get/9')) return { code: 200, data: question }
    if (path.endsWith('/today/submit')) return { code: 200, data: { remainNum: 1 } }
    return { code: 200, data: [] }
  })
  // The component is mounted directly, not by navigation, so it is handed the opened page through
  // `pageKey`.
  const page = mount(Regrade, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  await flushPromises()
  await page.findAll('button').at(-1)!.trigger('click')
  await flushPromises()
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  expect(calls.find(({ path }) => path.endsWith('/reCorrectByQuestion'))?.body).toEqual(request)
})

it('shows what is being graded after a lost reply, and keeps who was not ticked', async () => {
  await openTestPage('/pages/zw/upload/regrade?batchId=3&grade=GRADE_4&score=50')
  const essays = ['7', '8', '9'].map((id) => ({ id, status: 'Corrected', answer: {} }))
  const calls = stubService(({ path, body }) => {
    if (path.endsWith('/info/page/3')) return { code: 200, data: essays }
    if (path.endsWith('/today/submit')) return { code: 200, data: { remainNum: 9 } }
    const { answerIds = [] } = (body ?? {}) as { answerIds?: string[] }
    // Every path not answered above gets no reply at all. When the request names essays, their
    // status has changed nonetheless, as when the service did the work but its answer was lost.
    for (const essay of essays) if (answerIds.includes(essay.id)) essay.status = 'Uploaded'
  })
  const page = mount(Regrade, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  await flushPromises()
  // Unticks essay 8, the second row, so 7 and 9 are the ones to be graded.
  await page.findAllComponents(RecordThumbRow)[1].vm.$emit('toggle')
  // The button is looked up again on each call, since the page may have been rendered anew.
  const button = () => page.findAll('button').at(-1)!
  await button().trigger('click')
  await flushPromises()
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  // `splice(0)` also empties the list of dialogs. Its length of one shows that the lost reply
  // opened no further dialog.
  expect(dialogs.modals.splice(0)).toHaveLength(1)
  // Two essays, 7 and 9, read as being graded, and the unticked 8 does not.
  expect(page.text().match(/批改中/g)).toHaveLength(2)
  expect(button().attributes('disabled')).toBeDefined()
  expect(calls.at(-1)!.path).toMatch('/info/page/3')
})

// The 60 of a question and the 40 that was picked survive the late reply. Where just the grade was
// changed, the 100 of the loaded essay is still filled in.
it.each([
  [questionStandard(question as EssayQuestion), 60],
  [{ ...generalStandard(), score: 40 }, 40],
  [{ ...generalStandard(), grade: 'GRADE_5' }, 100],
])('while the essay still loads, %o is chosen: out of %i', async (chosen, score) => {
  await openTestPage('/pages/zw/upload/regrade?answerId=7&grade=GRADE_4')
  // Set when the page asks for the essay, so the promises must be flushed after mounting before
  // `reply` can be called.
  let reply!: (whole: object) => void
  stubService(({ path }) =>
    path.endsWith('/result/v2/7')
      ? new Promise((resolve) => (reply = resolve))
      : { code: 200, data: [] },
  )
  const page = mount(Regrade, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  await flushPromises()
  const chooser = page.getComponent(ZwUploadRequire)
  chooser.vm.$emit('update:modelValue', chosen)
  const correctResult = { score: 100 }
  reply({ code: 200, data: { id: '7', status: 'Corrected', answer: {}, correctResult } })
  await flushPromises()
  expect(chooser.props('modelValue')).toMatchObject({ id: chosen.id, score })
})

// Code 1002 is told as a deleted question and 500 as a failed loading. Both ask for a new choice
// of standard.
it.each([
  { code: 1002, told: '作文题目已删除，请重新选择批改标准' },
  { code: 500, told: '作文题目加载失败，请重新选择批改标准' },
])('tells when the question of the essays is missing: $code', async ({ code, told }) => {
  await openTestPage('/pages/zw/upload/regrade?batchId=3&grade=GRADE_4&score=60&questionId=9')
  stubService(({ path }) => (path.endsWith('/get/9') ? { code } : { code: 200, data: [] }))
  mount(Regrade, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  await flushPromises()
  expect(dialogs.toast?.text).toBe(told)
})

// Switching to the general standard drops the score of 60 that came with the question, and the
// essay has no result to take one from. The page must then ask for a score instead of sending the
// request.
it('grades nobody without a score after the question was given up', async () => {
  await openTestPage('/pages/zw/upload/regrade?batchId=3&grade=GRADE_4&score=60&questionId=9')
  const essay = { id: '7', status: 'Corrected', answer: {} }
  const calls = stubService(({ path }) => ({
    code: 200,
    data: path.endsWith('/get/9') ? question : path.endsWith('/info/page/3') ? [essay] : [],
  }))
  const page = mount(Regrade, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  await flushPromises()
  const buttons = () => page.findAll('button')
  await buttons()
    .find((button) => button.text() === '通用标准')!
    .trigger('click')
  await buttons().at(-1)!.trigger('click')
  await flushPromises()
  expect(dialogs.toast?.text).toBe('请选择分制')
  expect(calls.some(({ path }) => path.endsWith('/reCorrectByQuestion'))).toBe(false)
})
