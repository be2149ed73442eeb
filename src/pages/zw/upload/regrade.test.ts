import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import Regrade from './regrade.vue'

const question = { id: '9', isOfficial: true, grade: 'GRADE_5', score: 60, subject: 'Chinese' }

it.each([
  [
    'answerId=7&grade=GRADE_4&score=50',
    { answerIds: ['7'], grade: 'GRADE_4', questionId: '', score: '50' },
  ],
  [
    'batchId=3&grade=GRADE_4&score=60&questionId=9',
    { batchId: '3', answerIds: ['7'], grade: 'GRADE_5', questionId: '9', score: 60 },
  ],
])('regrades from the address %s with %o', async (query, request) => {
  await openTestPage(`/pages/zw/upload/regrade?${query}`)
  const essay = { id: '7', status: 'Corrected', answer: { zwType: 'Chinese' }, correctResult: {} }
  const failed = { ...essay, status: 'CorrectFailed' }
  const calls = stubService(({ path }) => {
    if (path.endsWith('/result/v2/7')) return { code: 200, data: failed }
    if (path.endsWith('/info/page/3')) return { code: 200, data: [essay, { ...failed, id: '8' }] }
    if (path.endsWith('/question/info/get/9')) return { code: 200, data: question }
    if (path.endsWith('/today/submit')) return { code: 200, data: { remainNum: 1 } }
    return { code: 200, data: [] }
  })
  const page = mount(Regrade, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  await flushPromises()
  await page.findAll('button').at(-1)!.trigger('click')
  await flushPromises()
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  expect(calls.find(({ path }) => path.endsWith('/reCorrectByQuestion'))?.body).toEqual(request)
})
