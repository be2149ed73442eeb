/*
 * Runs the whole re-polish page against a stubbed service and operates it through its buttons and
 * text box. Each test supplies the answers to the calls that follow the page's entry data,
 * including replies that get lost. The outcome is read from the page's text, the open dialogs, the
 * bodies sent, and whether a layer holds back leaving.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { hasLayer } from '@/platform/pages/backButton'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { dialogs } from '@/platform/dialogs'
import { openTestPage, stubService, type ServiceCall } from '@/testSupport'
import CustomPolish from './index.vue'

async function open(query: string, answer: (call: ServiceCall) => unknown) {
  await openTestPage(`/pages/zw/customPolish/index?answerId=7&types=Polish${query}`)
  stubService((call) =>
    call.path.includes('entry')
      ? { code: 200, data: { availableTypes: ['Polish'] } }
      : answer(call),
  )
  // The page gets the top entry of the page stack, which exists only after `openTestPage`, so the
  // address has to be opened before mounting.
  const page = mount(CustomPolish, {
    global: { provide: { [pageKey as symbol]: topPage()! }, stubs: { teleport: true } },
  })
  await flushPromises()
  async function tap(name: string) {
    const buttons = page.findAll('button')
    await buttons.find((button) => button.text() === name)!.trigger('click')
    await flushPromises()
  }
  return { page, tap }
}
/**
 * An empty 502 carries no service code, so it stands for a reply that never arrived.
 */
const noReply = () => new Response('', { status: 502 })

it.each([
  { reply: 'a refusal', answer: () => ({ code: 500, msg: '系统繁忙' }), asks: true },
  // She may leave to look whether it is being made.
  { reply: 'no reply', answer: noReply, asks: false },
])('after $reply, leaving asks about the requirement: $asks', async ({ answer, asks }) => {
  const { page, tap } = await open('', answer)
  expect(hasLayer()).toBe(false)
  await page.get('textarea').setValue('短一点')
  expect(hasLayer()).toBe(true)
  await tap('生成修改稿')
  // Takes away the dialogs that the attempt may have left open before the layer is checked.
  dialogs.modals.splice(0)
  await flushPromises()
  expect(hasLayer()).toBe(asks)
})

it('shows an edited revision, although the reply to its saving got lost', async () => {
  const record = { id: '1', polishType: 'Polish', generationStatus: 'Success', content: '旧稿' }
  const { page, tap } = await open('&taskId=3', ({ path, body }) => {
    if (!path.includes('updateContent'))
      return { code: 200, data: { id: '3', status: 'Success', records: [{ ...record }] } }
    // The stub stores the new text before it answers with a failure, so loading the task again
    // brings 新稿. Loads hand out a copy of `record`, which keeps a task loaded earlier from
    // changing along with it.
    Object.assign(record, body)
    return noReply()
  })
  await tap('手动修改')
  await page.get('textarea').setValue('新稿')
  await tap('保存')
  expect(page.get('.revision').text()).toContain('新稿')
})

it('asks, and then goes on from the revision, although it is outdated', async () => {
  const revision = { generationStatus: 'Success', content: '旧稿' }
  const records = [
    { id: '1', polishType: 'Polish', baseOutdated: true, ...revision },
    { id: '2', polishType: 'Model', ...revision },
  ]
  const sent: unknown[] = []
  const { page, tap } = await open('&taskId=3', ({ path, body }) => {
    if (path.includes('create')) sent.push(body)
    return { code: 200, data: { id: '3', status: 'Success', records } }
  })
  await tap('继续调整')
  expect(dialogs.modals[0].content).toContain('「习作升格」')
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  await page.get('textarea').setValue('再短一点')
  await tap('继续生成')
  // Only the Polish revision goes on, with its id 1 as the parent; Model with id 2 is left out.
  // The key holds a time and a random number, so any string is accepted.
  const request = { polishTypes: ['Polish'], require: '再短一点', parentIds: { Polish: '1' } }
  expect(sent).toEqual([{ requestKey: expect.any(String), ...request }])
})
