/*
 * Mounts the question list as a homework uses it, to pick a question from, and checks its request,
 * its reduced menu and the event that hands over the choice.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import QuestionZc from './QuestionZc.vue'

it('lets a homework choose a question, with both kinds of pinyin sheet in one list', async () => {
  const question = { id: '7', name: '第一周生字练习', type: 'WordToPy', typeStr: '看词语写拼音' }
  const calls = stubService(() => ({
    code: 200,
    data: { records: [question], current: 1, pages: 1 },
  }))
  const list = mount(QuestionZc, {
    props: { isComponent: true, zcType: 'PyToWord', quesName: '生字' },
  })
  await flushPromises()
  // Asking for one pinyin type requests both, which is why a 'WordToPy' question can appear under
  // 'PyToWord'.
  expect(calls[0].body).toEqual({
    pageNo: 1,
    pageSize: 10,
    name: '生字',
    types: ['PyToWord', 'WordToPy'],
  })

  expect(list.text()).not.toContain('下载打印')
  await list.get('[aria-label=更多操作]').trigger('click')
  expect(dialogs.actions?.items).toEqual(['删除'])
  // Opening the menu of a question must not select it as well.
  expect(list.emitted('selectZcQues')).toBeUndefined()
  await list.get('[aria-label=第一周生字练习]').trigger('click')
  expect(list.emitted('selectZcQues')).toEqual([[question]])
})
