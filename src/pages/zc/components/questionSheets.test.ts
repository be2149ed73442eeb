import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import type { Component } from 'vue'
import type { QuestionSheets } from '@/api/words/wordSubmission'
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
  const expireTime = Date.now() + 3_600_000
  useUserStore().setLoginInfo({ token: 'token', expireTime } as never)
  const userImgAnswerList = [{ imgUrl: '1.jpg' }]
  const works = [{ _id: '1', listId: '1', name: '周可', userImgAnswerList }]
  storedValues.set('imgList', { kind, form: {}, works })
  const [page, address] = pages[list]
  await openTestPage(address)
  const view = mount(page, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  onTestFinished(() => view.unmount())
  await flushPromises()
  expect(dialogs.modals).toHaveLength(1)
})

it('sheets that were added after a lost reply join the batch of the others', async () => {
  const sent: unknown[] = []
  stubService(({ path, body }) => {
    if (path.includes('latestBatch')) return { code: 200, data: sent.length ? 'new' : null }
    if (!path.includes('zcSubmit')) return { code: 200, data: null }
    const { batchId, zcList } = body as QuestionSheets
    sent.push([batchId, zcList.length])
    return { code: sent.length === 1 ? 2027 : 200 }
  })
  const expireTime = Date.now() + 3_600_000
  useUserStore().setLoginInfo({ token: 'token', expireTime } as never)
  const works = ['1', '2'].map((_id) => ({
    _id,
    listId: _id,
    name: '',
    userImgAnswerList: [{ imgUrl: _id }],
  }))
  storedValues.set('imgList', { kind: sheetsOf('7'), form: {}, works, sent: works.slice(0, 1) })
  const [page, address] = pages['the page of records']
  await openTestPage(address)
  const view = mount(page, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  onTestFinished(() => view.unmount())
  await vi.waitFor(() => dialogs.modals[0].answer('refused'))
  await flushPromises()
  await view
    .findAll('button')
    .find((button) => button.text() === '提交')!
    .trigger('click')
  await vi.waitFor(() => expect(sent).toHaveLength(2))
  expect(sent).toEqual([
    [null, 1],
    ['new', 1],
  ])
})

const question = (id: string) => ({ id, name: '', type: 'Dictation', typeStr: '' }) as const

it.each<[string, SheetsForm, boolean]>([
  ['that is still loading', { awaitsQuestion: true }, true],
  ['itself', { awaitsQuestion: false, question: question('7') }, true],
  ['that was chosen later', { awaitsQuestion: false, question: question('8') }, false],
  ['that was taken away', { awaitsQuestion: false }, false],
  ['of the page before', { continuesLatest: false }, true],
])('a question %s grades the sheets as before: %j', (_, form, areAlike) =>
  expect(areGradedBy(form, '7')).toBe(areAlike),
)
