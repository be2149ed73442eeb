/*
 * Checks that photographed sheets left in storage are offered again on either page that takes
 * them, and when a form still grades them by their own question. The first table mounts a real
 * page over stored sheets and counts the dialogs; the second calls `areGradedBy` directly. In
 * both, the sheets belong to question 7.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, onTestFinished } from 'vitest'
import type { Component } from 'vue'
import SubmitBatch from '@/pages/zc/chinese/submitBatch.vue'
import Upload from '@/pages/zc/upload/index.vue'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { useUserStore } from '@/stores/modules/user'
import { openTestPage, storedValues, stubService } from '@/testSupport'
import { areGradedBy, sheetsOf, type SheetsForm } from './questionSheets'

const pages = {
  'the question list': [Upload, '/pages/zc/upload/index?zcType=Dictation&quesId=7'],
  'the page of records': [
    SubmitBatch,
    '/pages/zc/chinese/submitBatch?questionId=7&questionType=Dictation',
  ],
} satisfies Record<string, [Component, string]>

it.each<[keyof typeof pages, string]>([
  ['the question list', sheetsOf('7')],
  ['the page of records', sheetsOf('7')],
  // The former name.
  ['the question list', 'Dictation Dictation 7'],
])('offers the sheets of a question where %s leads: %s', async (list, kind) => {
  stubService(() => ({ code: 200, data: null }))
  // An hour ahead, so that the login still holds while the test runs.
  const expireTime = Date.now() + 3_600_000
  useUserStore().setLoginInfo({ token: 'token', expireTime } as never)
  const userImgAnswerList = [{ imgUrl: '1.jpg' }]
  const works = [{ _id: '1', listId: '1', name: '周可', userImgAnswerList }]
  // Has to be there before the page is mounted: nothing in the test makes it look again later.
  storedValues.set('imgList', { kind, form: {}, works })
  const [page, address] = pages[list]
  await openTestPage(address)
  const view = mount(page, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  onTestFinished(() => view.unmount())
  await flushPromises()
  expect(dialogs.modals).toHaveLength(1)
})

const question = (id: string) => ({ id, name: '', type: 'Dictation', typeStr: '' }) as const

// The answer is no for a loaded form with another question or with none. The last row leaves out
// `awaitsQuestion`, which then counts as true, so its missing question doesn't matter.
it.each<[string, SheetsForm, boolean]>([
  ['that is still loading', { awaitsQuestion: true }, true],
  ['itself', { awaitsQuestion: false, question: question('7') }, true],
  ['that was chosen later', { awaitsQuestion: false, question: question('8') }, false],
  ['that was taken away', { awaitsQuestion: false }, false],
  ['of the page before', { continuesLatest: false }, true],
])('a question %s grades the sheets as before: %j', (_, form, areAlike) =>
  expect(areGradedBy(form, '7')).toBe(areAlike),
)
