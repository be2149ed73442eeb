/*
 * Checks when the question sheet searches, by reading the keywords that reach the stubbed service
 * while fake timers move the clock.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { stubService } from '@/testSupport'
import OwnQuestionSheet from './OwnQuestionSheet.vue'

it('searches once the teacher pauses, and at once when the search is cleared', async () => {
  // Set before mounting, so that the sheet's own timers are fake from the start.
  vi.useFakeTimers()
  const calls = stubService(() => ({ code: 200, data: { records: [], current: 1, pages: 0 } }))
  const searched = () => calls.map(({ body }) => (body as { keyword: string }).keyword)
  const sheet = mount(OwnQuestionSheet, { props: { zwType: 'Chinese' } })
  await sheet.vm.open()
  await flushPromises()
  expect(calls).toMatchObject([
    { body: { keyword: '', subject: 'Chinese', pageNo: 1, pageSize: 5 } },
  ])

  const input = sheet.get('input')
  await input.setValue('秋')
  await vi.advanceTimersByTimeAsync(400)
  // Typing again after 400 ms restarts the wait: nothing is sent 499 ms later, and one search for
  // the full text goes out at 500.
  await input.setValue('秋游')
  await vi.advanceTimersByTimeAsync(499)
  expect(searched()).toEqual([''])
  await vi.advanceTimersByTimeAsync(1)
  expect(searched()).toEqual(['', '秋游'])

  await input.setValue('秋游趣')
  await sheet.get('[aria-label=清空]').trigger('click')
  await vi.advanceTimersByTimeAsync(0)
  expect(searched()).toEqual(['', '秋游', ''])
  // The search for 秋游趣 was still waiting when the field was cleared. It must be dropped, so even a
  // further second adds no call.
  await vi.advanceTimersByTimeAsync(1000)
  expect(searched()).toHaveLength(3)
})
