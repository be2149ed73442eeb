/*
 * Mounts the whole check-in page against a stubbed service that answers each request by its path.
 * openCheckin opens the page, mounts it, waits for the first load and hands out the page, the
 * requests so far and a way to tap buttons. The tests then change or hold back answers between
 * taps, and compare the texts, the dialogs and the latest requests.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { goBack, openPage } from '@/platform/pages'
import { pageKey } from '@/platform/pages/hooks'
import { stack } from '@/platform/pages/stack'
import { openTestPage, storedValues, stubService, type ServiceCall } from '@/testSupport'
import CheckinPage from './index.vue'

async function openCheckin(query: string, answer: (call: ServiceCall) => unknown) {
  // Comes before the mount, which provides stack[0] as the page that the component belongs to.
  await openTestPage(`/pages/homework/clock/detail/index?${query}`)
  const calls = stubService(answer)
  const page = mount(CheckinPage, {
    global: { provide: { [pageKey as symbol]: stack[0] }, stubs: { teleport: true } },
  })
  await flushPromises()
  const tap = async (name: string) => {
    // Compares only the start of the text, so a label that goes on after the name is found too. A
    // name that no button has makes the test fail on the next line.
    const button = page.findAll('button').find((item) => item.text().startsWith(name))!
    // The browser gives such parts no taps.
    if (!button.element.closest('[inert]')) await button.trigger('click')
    await flushPromises()
  }
  return { page, calls, tap }
}

const classTabs = [
  { checkInId: '7', className: '一班' },
  { checkInId: '8', className: '二班' },
]

it('keeps the class that it shows when another one cannot be loaded', async () => {
  let isOffline = false
  const { page, calls, tap } = await openCheckin('checkInId=7', ({ path }) => {
    if (isOffline) throw new Error('offline')
    const id = path.split('/').at(-1)
    if (path.includes('/task/detail/')) return { code: 200, data: { id, title: '晨读', classTabs } }
    if (path.includes('/day/list/')) {
      // This day has not opened, so dayToShow passes over it. The other one has no submitAction,
      // which counts as open, and is shown although it comes first.
      const dateless = { id: 'later', checkinDate: null, submitAction: 'NOT_OPEN' }
      return { code: 200, data: [{ id: `day${id}`, checkinDate: '2026-03-02' }, dateless] }
    }
    return { code: 200, data: { list: [{ studentId: id, studentName: '小明' }] } }
  })
  const chosen = () => page.find('[role="tab"][aria-selected="true"]').text()
  isOffline = true
  await tap('二班')
  // loadTask throws before it has a new task to give, so the tab, the days and the pupils all stay
  // those of class 7.
  expect([chosen(), dialogs.toast?.text]).toEqual(['一班', '加载失败'])
  expect(page.text()).toContain('小明')

  isOffline = false
  await tap('搜索')
  // The search must carry the ids of the task on the page, not those of the class that failed to
  // load.
  expect(calls.at(-1)!.body).toMatchObject({ checkInId: '7', checkInDayId: 'day7' })
  await tap('二班')
  expect(chosen()).toBe('二班')
  expect(calls.at(-1)!.body).toMatchObject({ checkInId: '8', checkInDayId: 'day8' })
})

it('goes back to the class that it still shows, although another one was tapped first', async () => {
  // Does nothing until task 8 is requested; from then on it lets that reply through.
  let replyLate = () => {}
  const { page, calls, tap } = await openCheckin('checkInId=7', async ({ path }) => {
    const id = path.split('/').at(-1)
    if (path.includes('/remind')) return { code: 200, data: {} }
    if (path.includes('/day/list/')) {
      return { code: 200, data: [{ id: `day${id}`, checkinDate: '2026-03-02' }] }
    }
    if (!path.includes('/task/detail/')) return { code: 200, data: { list: [] } }
    // Only the task itself is held back. Its days are answered at once, but loadTask needs both,
    // so the switch stays unfinished.
    if (id === '8') await new Promise<void>((resolve) => (replyLate = resolve))
    return { code: 200, data: { id, title: '晨读', classTabs } }
  })
  await tap('二班')
  // She means the other class.
  const state = () => [page.html(), calls.length, dialogs.actions, dialogs.toast, stack.length]
  // Covers what a tap could cause: a changed page, a request, a menu, a toast or another page on
  // the stack. None of it may happen while the other class is loading.
  const before = state()
  for (const name of ['一键催交', '导出', '打卡分发', '排行榜', '批量点评', '去修改']) {
    await tap(name)
    expect([name, ...state()]).toEqual([name, ...before])
  }
  await tap('一班')
  // The reply for class 8 comes after she has gone back to class 7, and must not replace it. The
  // reminder below shows that the day is still that of class 7 as well.
  replyLate()
  await flushPromises()
  expect(page.find('[role="tab"][aria-selected="true"]').text()).toBe('一班')
  await tap('一键催交')
  expect(calls.at(-1)).toMatchObject({ method: 'POST', body: { checkInDayId: 'day7' } })
})

it('says whom it has reminded also to a teacher who comes back from another page', async () => {
  let reply = () => {}
  const { tap } = await openCheckin('checkInId=7', async ({ path }) => {
    // The reminder stays unanswered until another page lies on top.
    if (path.includes('/remind')) await new Promise<void>((resolve) => (reply = resolve))
    if (path.includes('/task/detail/')) return { code: 200, data: { title: '晨读' } }
    const days = [{ id: 'day', checkinDate: '2026-03-02' }]
    return { code: 200, data: path.includes('/day/list/') ? days : { remindCount: 3 } }
  })
  await tap('一键催交')
  await openPage('/pages/zw/index?id=1')
  reply()
  await flushPromises()
  // The reply is there, but remind waits for uncovered() before it opens its dialog, so nothing
  // appears above the other page.
  expect(dialogs.modals).toEqual([])
  await goBack()
  await flushPromises()
  expect(dialogs.modals[0].content).toContain('已提醒 3 人')
})

it('comments in the morning on those whom she has picked in the evening', async () => {
  const days = [
    { id: 'monday', checkinDate: '2026-03-02', submitAction: 'SUBMIT' },
    { id: 'tuesday', checkinDate: '2026-03-03', submitAction: 'NOT_OPEN' },
  ]
  const list = [{ studentId: '1', submissionId: 'work', studentName: '小明' }]
  const { page, calls, tap } = await openCheckin('checkInId=7', ({ path }) => {
    if (path.includes('/task/detail/')) return { code: 200, data: { title: '晨读' } }
    // A copy for each reply, because the test changes days[1] later. With shared objects the page
    // could see Tuesday open before it has loaded again.
    return { code: 200, data: path.includes('/day/list/') ? structuredClone(days) : { list } }
  })
  await tap('批量点评')
  await page.find('.pupil').trigger('click')
  // Monday was the latest open day, so dayToFollow would now go on to Tuesday. Since pupils are
  // picked, useCheckin keeps Monday by its id.
  days[1].submitAction = 'SUBMIT'
  const { hide, show } = stack[0].hooks
  // Runs the hooks of the page by hand, first those for hiding and then those for showing, as if
  // the app had been left overnight.
  for (const hook of [...hide, ...show]) hook(0)
  await flushPromises()
  expect(page.text()).toContain('已选 1 人')
  expect(calls.at(-1)!.body).toMatchObject({ checkInDayId: 'monday' })
})

it.each([
  ['NOT_OPEN', '3月2日的打卡未开放，不能催交'],
  ['CLOSED', '3月2日的打卡已关闭，不能催交'],
])('reminds nobody of a day that is %s', async (submitAction, refusal) => {
  const { calls, tap } = await openCheckin('checkInId=7', ({ path }) => {
    const days = [{ id: 'day', checkinDate: '2026-03-02', submitAction }]
    return { code: 200, data: path.includes('/day/list/') ? days : { title: '晨读' } }
  })
  await tap('一键催交')
  // The refusal is a toast that names the date and the state. It comes before the request, so
  // there is no dialog with counts either.
  expect([dialogs.toast?.text, dialogs.modals]).toEqual([refusal, []])
  expect(calls.some(({ path }) => path.includes('/remind'))).toBe(false)
})

it('tells its opener of a change, even if the teacher leaves at once', async () => {
  const { page, tap } = await openCheckin('checkInId=7', ({ path }) => ({
    code: 200,
    data: path.includes('/task/detail/') ? { title: '晨读' } : [],
  }))
  const heard: unknown[] = []
  // Added only after the first load, yet expected to hear of that one too.
  stack[0].opener.other.on('reload', (task) => heard.push(task))
  await tap('去修改')
  stack[1].opener.emit('updateCheckin', {})
  // The reload has been started but not answered. loadTask itself tells the opener, so the news
  // gets out although the component is gone.
  page.unmount()
  await flushPromises()
  // Once as it was opened, because pupils may have checked in since, and once for the change.
  expect(heard).toEqual(Array(2).fill({ id: '7', title: '晨读' }))
})

it('previews a task: nothing is requested, only its days can be looked at', async () => {
  // Stored before the page opens, because a preview reads its form from here instead of from the
  // service.
  storedValues.set('homework_clock_preview_draft_v2', {
    version: 1,
    savedAt: 1,
    data: { homeworkDescription: '每天读书', clockSettings: { targetDays: 7 } },
  })
  const { page, calls, tap } = await openCheckin('previewMode=teacher', () => ({ code: 500 }))
  for (const name of ['去修改', '未打卡', '搜索', '批量点评', '打卡分发', '一键催交']) {
    // Cleared before each tap, or the toast of the button before would pass for this one's.
    dialogs.toast = undefined
    await tap(name)
    expect([name, dialogs.toast]).toEqual([name, { text: '预览模式下不可操作' }])
  }
  await tap('打卡要求')
  await tap('展开全部')
  expect(page.text()).toContain('每天读书')
  expect(page.findAll('.day')).toHaveLength(8)
  expect(calls).toEqual([])
  page.unmount()
  // The draft lasts as long as the preview: useCheckin removes it when its scope ends.
  expect(storedValues.get('homework_clock_preview_draft_v2')).toBeUndefined()
})
