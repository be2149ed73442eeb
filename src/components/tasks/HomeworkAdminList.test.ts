/*
 * Checks the admin homework list together with the helpers that feed it: which requests the list
 * sends, how a raw entry gets its kind, and what sharing it produces. The backend is replaced by a
 * stub that returns a fixed page and records the calls, so the request bodies can be compared in
 * order. The later tables run plain entries through the normalising functions and then through the
 * card, the key or the share card.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { defineComponent } from 'vue'
import type { HomeworkTaskItem } from '@/api/homework/tasks'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import HomeworkAdminList from './HomeworkAdminList.vue'
import { asClassTask, asHomeTask } from './listedTask'
import { shareCardOf } from './shareCard'
import TaskCard from './TaskCard.vue'
import { keyOfTask } from './taskKey'

const createTime = '2026-03-05 08:00:00'

// Three requests are expected for five steps: one on mounting, one for the explicit refresh, and
// one for the change of kind. Setting the name to 春 must not send anything by itself.
it('asks for a kind as soon as it is chosen, and for a name only when told to', async () => {
  const calls = stubService(() => ({ code: 200, data: { records: [], current: 1, pages: 0 } }))
  const list = mount(HomeworkAdminList, { props: { classId: '' } })
  await flushPromises()
  await list.setProps({ searchName: '春' })
  await flushPromises()
  // The change is deliberately not awaited, so the refresh is called before Vue has passed the new
  // prop down. The request must carry 春游 all the same, not the earlier 春.
  void list.setProps({ searchName: '春游' })
  await list.vm.handelRefresh()
  // Kind and class change in one update and must lead to a single request holding both.
  await list.setProps({ currentType: 8, classId: '7' })
  await flushPromises()
  const asked = { pageNo: 1, pageSize: 5, includeCheckinScan: true }
  // toEqual treats an undefined property like an absent one, so the first two bodies may hold
  // classId as undefined, but not as an empty string.
  expect(calls.map(({ body }) => body)).toEqual([
    { ...asked, type: null, name: '' },
    { ...asked, type: null, name: '春游' },
    { ...asked, type: 8, name: '春游', classId: '7' },
  ])
})

it('tells which card can be shared while a menu is open, and can close the menu', async () => {
  const records = [{ dataType: 3, sheetInfo: { id: '3', createTime, className: '一班' } }]
  stubService(() => ({ code: 200, data: { records, current: 1, pages: 1 } }))
  // Stands in for the real NearScreen and renders its slot at once, so that the cards exist
  // without any scrolling or layout.
  const NearScreen = defineComponent(
    (_, { slots }) =>
      () =>
        slots.default?.(),
  )
  const list = mount(HomeworkAdminList, { global: { stubs: { NearScreen } } })
  await flushPromises()
  list.getComponent(TaskCard).vm.$emit('more')
  expect(list.emitted('onShare')).toMatchObject([[{ title: '一班-考试成绩' }]])
  expect(dialogs.actions).toBeDefined()
  // dialogs is state shared outside the component, so closing has to be visible there and not just
  // in the list.
  list.vm.closeSheetActions()
  expect(dialogs.actions).toBeUndefined()
})

// Columns are the given kind and type, then the expected ones. In the last row type 3 is not the
// essay type, so kind 1 becomes 2 while the type stays 3.
it.each([
  [1, 0, 1, 0],
  [2, undefined, 1, 0],
  [1, 3, 2, 3],
] as const)('an entry of kind %i with type %s counts as kind %i', (dataType, type, kind, as) => {
  // The exclamation mark only satisfies the compiler; undefined still reaches asClassTask in the
  // second row and comes back as 0.
  const homeworkInfo = { id: '1', createTime, type: type!, classId: '9', published: true }
  const task = asClassTask({ dataType, homeworkInfo })
  expect([task.dataType, task.homeworkInfo!.type]).toEqual([kind, as])
})

it.each([
  [{ homeworkInfo: { id: '1', createTime } }, '作文作业'],
  [{ homeworkInfo: { id: '1', createTime, type: 3, correctType: 'Dictation' } }, '词语听写'],
  [{ sheetInfo: { id: '1', createTime } }, '私密成绩'],
  [{ commentInfo: { id: '1', createTime } }, '班级评语'],
  [{ smartHomeworkInfo: { id: '1', createTime, correctType: 'NormalHomework' } }, '普通作业'],
  [{ smartHomeworkInfo: { id: '1', createTime } }, 'AI批改作业'],
  [{ checkinInfo: { id: '1' } }, '打卡'],
  [{ scanHomeworkInfo: { id: '1', createTime } }, '扫码作业'],
])('an entry without its kind, %o, has the card of "%s"', (record, name) => {
  // The cast is needed because a null kind does not fit the declared type.
  const entry = { dataType: null, ...record } as unknown as HomeworkTaskItem
  expect(
    mount(TaskCard, { props: { item: asHomeTask(entry) } })
      .get('.type')
      .text(),
  ).toBe(name)
})

// The home list keeps the known kind 2, whereas the class list turns type 0 into kind 1. Both must
// still yield one key, or the same homework would count as two.
it('names an essay homework alike in lists that disagree on its kind', () => {
  const homeworkInfo = { id: '1', createTime, type: 0, classId: '9', published: true }
  const entry: HomeworkTaskItem = { dataType: 2, homeworkInfo }
  expect(keyOfTask(asHomeTask(entry))).toBe(keyOfTask(asClassTask(entry)))
})

// The check-in has no title, so its heading shows empty brackets while the link carries the
// fallback 打卡任务 in encoded form.
it.each([
  [
    { dataType: 3, sheetInfo: { id: '3', createTime } },
    '-考试成绩',
    '/package/private-score/shareLanding/index?sheetId=3',
  ],
  [
    { dataType: 8, checkinInfo: { id: '8' } },
    '《》邀请你来打卡',
    `/package-common/homework/clock/sharePage/index?checkInId=8&title=${encodeURIComponent('打卡任务')}`,
  ],
] as const)('shares %o as %s', (item, title, path) => {
  expect(shareCardOf(item)).toMatchObject({ title, path })
})
