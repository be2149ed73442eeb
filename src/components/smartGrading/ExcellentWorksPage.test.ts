/*
 * Removes an excellent work on the mounted page and checks that the works left and the toast fit
 * what the service did, also when its reply is lost.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, shownToast, stubService } from '@/testSupport'
import ExcellentWorksPage from './ExcellentWorksPage.vue'

it.each([
  ['is refused', { code: 500, msg: '系统繁忙' }, 2, '移除失败，请稍后重试'],
  ['got no reply', new Response('', { status: 502 }), 1, '没有收到回复，可能已成功'],
])('when a removal %s, the works and the toast agree', async (_, reply, left, told) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  let works = ['1', '2'].map((id) => ({ id, answerId: id, studentName: `学生${id}` }))
  stubService(({ method }) => {
    if (method !== 'PUT') return { code: 200, data: works }
    // The simulated service decides here whether the removal took effect: `slice(-2)` keeps both
    // works, `slice(-1)` drops the first although the reply is a 502. The page must then show the
    // list as the service has it.
    works = works.slice(-left)
    return reply
  })
  await openTestPage('/pages/homework/smart/ExcellentHomework/index?homeworkId=7')
  const page = mount(ExcellentWorksPage, {
    global: { provide: { [pageKey as symbol]: topPage() } },
  })
  await flushPromises()
  await page.get('.remove').trigger('click')
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  expect(page.findAll('.work')).toHaveLength(left)
  expect(shownToast()).toBe(told)
})
