/*
 * Opens three homework pages in turn, changes the name of the homework as the page for editing
 * would, and checks the last message to the opener. `stack[0]` is the page under test, `stack[1]`
 * the one its button has opened.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import EssayHomework from '@/pages/homework/detail/index.vue'
import SmartHomework from '@/pages/homework/smart/detail/index.vue'
import WordHomework from '@/pages/zc/homework/index.vue'
import { pageKey } from '@/platform/pages/hooks'
import { stack } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'

it.each([
  ['/pages/homework/detail/index', EssayHomework],
  ['/pages/homework/smart/detail/index', SmartHomework],
  ['/pages/zc/homework/index', WordHomework],
])('%s tells the card the new name, though it was left before it had it', async (path, view) => {
  await openTestPage(`${path}?homeworkId=7`)
  const tell = vi.spyOn(stack[0].opener, 'emit')
  const homework = { id: '7', name: '第一单元', deadline: '2026-03-05 08:00:00' }
  const noPupils = { students: [], submittedList: [] }
  // Built anew for each request, so the change made to `homework` further down shows in later
  // replies.
  stubService(() => ({
    code: 200,
    data: { ...homework, homeworkName: homework.name, ...noPupils },
  }))
  const page = mount(view, {
    global: { provide: { [pageKey as symbol]: stack[0] }, stubs: { teleport: true } },
  })
  await flushPromises()
  await page
    .findAll('button')
    .find((button) => button.text() === '去修改')!
    .trigger('click')
  await flushPromises()

  const name = '第二单元'
  Object.assign(homework, { name, deadline: null })
  // The unmount follows without a wait, so the page is gone before a reply to its reload can
  // arrive. The card must get the new name even so.
  stack[1].opener.emit('reloadPage', { isReload: true, homeworkId: '7', id: '7', name })
  page.unmount()
  await flushPromises()
  expect(tell.mock.lastCall).toEqual(['updateHomeworkItem', expect.objectContaining({ name })])
  // Where the page doesn't know the new one, it comes with the list.
  expect(tell.mock.lastCall![1]).not.toMatchObject({ deadline: expect.any(String) })
})
