/*
 * Mounts the two invitation pages at a given address and checks their text, the requests they make
 * and the query handed on to the shared `Invitation`. One stubbed reply serves both: the class
 * page uses its nickname, the homework page its name.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import ClassInvitation from './class/index.vue'
import HomeworkInvitation from './homework/index.vue'
import Invitation from './components/Invitation.vue'

async function open(view: typeof ClassInvitation, address: string, nickName = '') {
  const calls = stubService(() => ({ code: 200, data: { nickName, name: '春游' } }))
  await openTestPage(address)
  // The page has to be opened first, since the view is given whatever is on top of the stack.
  const page = mount(view, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  await flushPromises()
  const paths = calls.map(({ path }) => path)
  return { text: page.text(), paths, target: page.getComponent(Invitation).props('query') }
}

// Of the six characters in 欧阳老师小雨 the last four remain, and 老师 follows them. 用户6666 is left out
// entirely, so only 老师 is shown.
it.each([
  ['欧阳老师小雨', '老师小雨老师'],
  ['陈静', '陈静老师'],
  ['用户6666', '老师'],
])('invites to a class in the name of its teacher, %s', async (nickName, signature) => {
  const address = '/pages/class/share/class/index?classId=123'
  const { text, paths, target } = await open(ClassInvitation, address, nickName)
  expect(text).toContain(`立即参加${signature}`)
  expect(paths).toEqual(['/user/class/manage/getTeacherInfo/123'])
  expect(target).toBe('type=class&classId=123')
})

// With an empty classId nothing is requested and the title stays empty, yet the query is handed on
// unchanged.
it.each([
  ['homeworkId=5&classId=123', ['/user/homework/manage/5'], '《春游》'],
  ['homeworkId=5&classId=', [], '《》'],
])('announces the homework of %s', async (query, requests, name) => {
  const address = `/pages/class/share/homework/index?${query}`
  const { text, paths, target } = await open(HomeworkInvitation, address)
  expect(text).toContain(name)
  expect(paths).toEqual(requests)
  expect(target).toBe(`type=homework&${query}`)
})
