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
  let name = '第一单元'
  const noPupils = { students: [], submittedList: [] }
  stubService(() => ({ code: 200, data: { id: '7', name, homeworkName: name, ...noPupils } }))
  const page = mount(view, {
    global: { provide: { [pageKey as symbol]: stack[0] }, stubs: { teleport: true } },
  })
  await flushPromises()
  await page
    .findAll('button')
    .find((button) => button.text() === '去修改')!
    .trigger('click')
  await flushPromises()

  name = '第二单元'
  stack[1].opener.emit('reloadPage', { isReload: true, homeworkId: '7', id: '7', name })
  page.unmount()
  await flushPromises()
  expect(tell.mock.lastCall).toEqual(['updateHomeworkItem', expect.objectContaining({ name })])
})
