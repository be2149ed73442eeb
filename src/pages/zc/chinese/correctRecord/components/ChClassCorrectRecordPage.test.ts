/*
 * Runs the page of a class's graded homework against a stubbed service: which homework it asks
 * scores for, at the start and after a change of class, and which page a result opens in.
 * openRecords mounts the view and returns helpers for it. Its `asked` lists the bodies of the
 * score requests so far, in order, so the tests can check what was loaded as well as what is
 * shown.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { topRoute } from '@/platform/pages'
import { openTestPage, stubService } from '@/testSupport'
import ChClassCorrectRecordPage from './ChClassCorrectRecordPage.vue'

/**
 * The homework ids of each class. The class "failing" has no entry, so the stub answers its
 * request with code 500.
 */
const homework: Record<string, string[]> = { p: ['p1', 'p2'], s: ['s1', 's2'], none: [] }

/** The homework "s2" was graded the second way. */
async function openRecords(props: object) {
  await openTestPage('/pages/index/index')
  const calls = stubService(({ path, body }) => {
    if (path === '/user/class/manage/list') {
      return { code: 200, data: ['p', 's', 'none', 'failing'].map((id) => ({ id, name: id })) }
    }
    if (path.includes('listByZcQuestion')) {
      const list = homework[(body as { classId: string }).classId]
      return list ? { code: 200, data: list.map((id) => ({ id, name: id })) } : { code: 500 }
    }
    if (path.includes('studentScoresByLevel')) {
      return { code: 200, data: [{ answerId: '7', studentName: '李一诺', level: '优秀' }] }
    }
    // The path of the class list also ends in "manage/" and a word, so it must be answered above,
    // or "list" would be taken for a homework id.
    const [, id] = /manage\/(\w+)$/.exec(path) ?? []
    if (id) return { code: 200, data: { id, type: 1, correctType: id === 's2' ? 'V2' : '' } }
    return { code: 200, data: [] }
  })
  const view = mount(ChClassCorrectRecordPage, {
    props: { quesId: 'q', quesType: 'Dictation', ...props },
  })
  await flushPromises()
  const tapClass = async (id: string) => {
    const classes = view.findAll('[role=radio]')
    await classes.find((item) => item.text().startsWith(id))!.trigger('click')
    await flushPromises()
  }
  const openResult = async () => {
    await view.get('tbody button').trigger('click')
    await flushPromises()
  }
  const asked = () =>
    calls.filter(({ path }) => path.includes('studentScoresByLevel')).map(({ body }) => body)
  return { view, tapClass, openResult, asked }
}

it('starts with the homework that it was opened for, and then with the first of each class', async () => {
  const { view, tapClass, openResult, asked } = await openRecords({
    classId: 's',
    homeworkId: 's2',
  })
  expect(asked()).toEqual([{ level: '全部', homeworkId: 's2' }])
  await tapClass('p')
  await view.findAll('[role=tab]')[4].trigger('click')
  // Leaves out the first request, checked above. Class "p" loads its first homework, and the fifth
  // tab asks for the same one with its own level.
  expect(asked().slice(1)).toEqual([
    { level: '全部', homeworkId: 'p1' },
    { level: '不及格', homeworkId: 'p1' },
  ])
  await tapClass('none')
  expect(view.text()).toContain('暂无作业')
  expect(view.find('tbody').exists()).toBe(false)

  // Brings a name back on the screen, so that the failing class can be seen to remove it.
  await tapClass('s')
  expect(view.text()).toContain('李一诺')
  await tapClass('failing')
  expect(view.text()).not.toContain('李一诺')

  // Coming back chooses "s1", the first of the class, not the "s2" that the page was opened for.
  // It has no V2 mark, so its result opens in the plain page.
  await tapClass('s')
  await openResult()
  expect(topRoute()).toBe('pages/zc/result/index')
})

it('opens the result in the page for the way in which the homework was graded', async () => {
  const { openResult } = await openRecords({ quesId: '', homeworkId: 's2' })
  await openResult()
  expect(topRoute()).toBe('pages/zc/result/indexV1')
})
