/*
 * Follows the request for a question's PDF, which the service may still be making: the component
 * asks again every five seconds, shows a popup meanwhile, and then opens the file. `askForPdf`
 * queues the service's replies and makes the first request; the tests then move the fake clock and
 * compare the requested paths.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import type { ZcQuestionItem } from '@/api/words/wordQuestions'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import PrintedQuestion from './PrintedQuestion.vue'

const question = { id: '7', name: '春天的小路' } as ZcQuestionItem
const making = { code: 200, data: { status: 'Making' } }
const made = { code: 200, data: { status: 'Completed', pdfUrl: 'https://files.test/7.pdf' } }

// `dialogs` is shared by the tests, so a toast left by one could pass for the message the next one
// expects.
beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  dialogs.toast = undefined
})

/** Asks for the PDF with the answers. The service sends the replies in turn; null is none. */
async function askForPdf(...replies: Array<object | null>) {
  const calls = stubService(({ path }) => {
    // Fetching the finished file is no request to the service: it is recorded among the calls but
    // uses up no reply.
    if (!path.startsWith('/user')) return undefined
    const reply = replies.shift()
    // Also reached once the replies have run out, so one request too many counts as a lost
    // connection.
    if (!reply) throw new Error('offline')
    return reply
  })
  const printed = mount(PrintedQuestion, { global: { stubs: { teleport: true } } })
  // Not awaited, because `choosePdf` needs the answer given on the next line. Answer 1 also ends
  // the requested path.
  void printed.vm.choosePdf(question)
  dialogs.actions!.answer(1)
  await flushPromises()
  const isWaiting = () => printed.findComponent({ name: 'PopupCard' }).props('show')
  return { calls, printed, isWaiting, paths: () => calls.map(({ path }) => path) }
}

const request = '/user/zc/question/pdf/7/1'

it('asks every five seconds until the PDF is made, also after a lost connection', async () => {
  const { paths, isWaiting } = await askForPdf(making, null, made)
  expect(isWaiting()).toBe(true)
  await vi.advanceTimersByTimeAsync(4999)
  expect(paths()).toEqual([request])
  // 4999 + 5001 = 10,000 ms, which takes in the retries at 5 and 10 seconds. The first fails and
  // the second finds the PDF, whose address is then the fourth path.
  await vi.advanceTimersByTimeAsync(5001)
  expect(paths()).toEqual([request, request, request, 'https://files.test/7.pdf'])
  expect(isWaiting()).toBe(false)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(paths()).toHaveLength(4)
})

it('opens a PDF that is there already without a popup', async () => {
  const { paths, isWaiting } = await askForPdf(made)
  expect(paths()).toEqual([request, 'https://files.test/7.pdf'])
  expect(isWaiting()).toBe(false)
})

it('asks no more once the teacher has closed the popup', async () => {
  const { printed, paths, isWaiting } = await askForPdf(making, made)
  await printed.get('[aria-label=关闭]').trigger('click')
  expect(isWaiting()).toBe(false)
  await vi.advanceTimersByTimeAsync(20_000)
  // The reply with the finished PDF is still queued: closing the popup has stopped the asking
  // before it was fetched.
  expect(paths()).toEqual([request])
})

// A lost connection ends it only on the first request; once the service has said that it is making
// the PDF, the next attempt simply follows.
it.each([
  [[{ code: 500, msg: '没有浏览器' }], '没有浏览器'],
  [[making, { code: 500, msg: '没有浏览器' }], '没有浏览器'],
  [[null], '下载失败'],
])('ends with the reason when there will be no PDF: %j', async (replies, message) => {
  const { paths, isWaiting } = await askForPdf(...replies)
  // The first request has been made already, so one reply needs no waiting and two need 5000 ms.
  await vi.advanceTimersByTimeAsync(5000 * (replies.length - 1))
  expect(dialogs.toast?.text).toBe(message)
  expect(isWaiting()).toBe(false)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(paths()).toHaveLength(replies.length)
})
