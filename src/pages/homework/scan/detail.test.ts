/*
 * Mounts the detail page of a homework with two pupils over a stubbed service and works its batch
 * actions by tapping buttons. Each test makes the service fail at one step, then checks what the
 * teacher is told and what a second attempt does. The toast, the popup and the recorded calls
 * serve as evidence.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import BatchActions from './components/detail/BatchActions.vue'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import ScanDetail from './detail.vue'

beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => {}))

/** `answer` replies instead of the service where it doesn't return undefined. */
async function open(answer: (path: string) => unknown) {
  const pupils = ['小明', '小红'].map((studentName, index) => ({
    studentId: `${index + 1}`,
    studentName,
    submitStatus: '0',
  }))
  // The test's own answer comes first. When it is undefined, a path with "detail" gets the
  // homework and every other path, a registration included, gets the pupils with code 200.
  const calls = stubService(
    ({ path }) =>
      answer(path) ?? {
        code: 200,
        data: /detail/i.test(path) ? { id: '7', title: '抄写' } : pupils,
      },
  )
  await openTestPage('/pages/homework/scan/detail?homeworkId=7')
  const page = mount(ScanDetail, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  // Runs when the test ends, also after a failed expectation, so no mounted page is left over for
  // the next test.
  onTestFinished(() => page.unmount())
  await flushPromises()
  const batch = page.getComponent(BatchActions)
  // The aria-label goes before the text, a part of the name is enough, and the first match is
  // tapped. Buttons outside the batch popup need the page as `within`.
  const tap = async (name: string, within: typeof batch | typeof page = batch) => {
    await within
      .findAll('button')
      .find((button) => (button.attributes('aria-label') ?? button.text()).includes(name))!
      .trigger('click')
    await flushPromises()
  }
  return { page, batch, tap, calls }
}

it('keeps the picked pupils when they could not be registered', async () => {
  // Read anew on each request, so flipping it changes the replies of the page that is already
  // open.
  let isOnline = true
  const { page, batch, tap } = await open(() =>
    isOnline ? undefined : { code: 500, msg: '系统繁忙' },
  )
  const isOpen = () => batch.getComponent({ name: 'van-popup' }).props('show')
  await tap('批量登记', page)
  await tap('小明')
  isOnline = false
  await tap('确认')
  expect([dialogs.toast?.text, isOpen()]).toEqual(['系统繁忙', true])
  isOnline = true
  // 小明 is not tapped again: the toast can name him only if he stayed picked through the failure.
  await tap('确认')
  expect([dialogs.toast?.text, isOpen()]).toEqual(['小明：已交', false])
})

it('gives points once, although the reply gets lost and the teacher taps on', async () => {
  const { page, batch, tap, calls } = await open((path) => {
    // The request is recorded in calls although its reply is lost, so the page can't know whether
    // the points were given.
    if (path.includes('manualAward')) throw new Error('no reply')
  })
  await tap('批量加分', page)
  await tap('小明')
  // The search hides him, but he stays chosen.
  await batch.get('input').setValue('小红')
  await tap('确认')
  await tap('分数加1')
  await tap('确定')
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  // The points are not entered again, so this second round must end at the request for a number,
  // without another award.
  await tap('确认')
  await tap('确定')
  expect(dialogs.toast?.text).toBe('请输入分值')
  expect(calls.filter(({ path }) => path.includes('manualAward'))).toHaveLength(1)
})
