/*
 * Opens the answer page for stored answer 3 of homework 7, makes one change, saves, and checks
 * whether a dialog says that graded works stay as they were. The dialog is expected just where the
 * pages changed and the homework still uses this answer; the toast confirms the save in each case.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { stack } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import AnswerPage from './index.vue'

it.each([
  ['other pages', '删除第1张图片', '3', 1],
  ['another title', '清空', '3', 0],
  ['other pages, but the homework has another answer', '删除第1张图片', '4', 0],
])('an answer with %s says what became of graded works', async (_, change, used, told) => {
  await openTestPage('/pages/index/index')
  await openTestPage(
    '/pages/homework/smart/uploadAnswer/index?questionId=3&editMode=1&homeworkId=7',
  )
  // Two pictures, so that one is left when the first is deleted: `problemOf` reports an empty set
  // as missing.
  const mergeFiles = ['a', 'b'].map((name) => ({ imgUrl: `https://files/${name}.jpg` }))
  stubService(({ path }) => {
    if (path.endsWith('get/3')) {
      return { code: 200, data: { id: '3', name: '答案', contentJson: { source: { mergeFiles } } } }
    }
    return { code: 200, data: path.endsWith('detail/7') ? { id: '7', questionId: used } : true }
  })
  const page = mount(AnswerPage, { global: { provide: { [pageKey as symbol]: stack.at(-1) } } })
  await flushPromises()
  const tap = async (name: string) => {
    const buttons = page.findAll('button')
    await buttons
      .find((button) => [button.text(), button.attributes('aria-label')].includes(name))!
      .trigger('click')
    await flushPromises()
  }
  await tap(change)
  await tap('保存')
  await flushPromises()
  // `splice(0)` also empties the shared list, so the next case starts without this one's dialogs.
  const titles = dialogs.modals.splice(0).map(({ title }) => title)
  expect(titles).toEqual(told ? ['已批改的作业没有改变'] : [])
  expect(dialogs.toast?.text).toBe('保存成功')
})
