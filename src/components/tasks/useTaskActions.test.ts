/*
 * Runs the actions of task cards on small lists and reads the outcome from the page stack, the
 * dialogs and the lists. Each list comes from a composable mounted in an empty component, with
 * spies for refreshing and for the export options. Messages of an opened page are sent through its
 * opener and reach the lists as app events. A menu action stays pending until its dialogs are
 * answered, so the tests start it, answer, and only then await it.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import type { HomeworkTaskItem } from '@/api/homework/tasks'
import { appEvents } from '@/platform/appEvents'
import { dialogs } from '@/platform/dialogs'
import { stack } from '@/platform/pages/stack'
import { openTestPage, stubService } from '@/testSupport'
import { useTaskActions } from './useTaskActions'

const createTime = '2026-03-05 08:00:00'
/**
 * Type 0 gives data type 1 and is exported as an essay; type 1 gives data type 2 and is exported
 * as words.
 */
const homework = (type: number, correctedNum = 0) =>
  ({
    dataType: type + 1,
    homeworkInfo: {
      id: '1',
      name: '我的妈妈',
      type,
      createTime,
      published: true,
      classId: '9',
      questionInfo: { subject: 'Chinese' },
      correctedNum,
    },
  }) as HomeworkTaskItem
/**
 * The number of graded works is under correctNum here, not correctedNum as in the homework above.
 */
const smart = (dataType: 5 | 6, correctNum = 0): HomeworkTaskItem => ({
  dataType,
  smartHomeworkInfo: { id: '5', createTime, correctNum },
})
/**
 * Has the id of the homework above on purpose: in a list with both, an entry found by its id alone
 * could be the wrong one.
 */
const sheet: HomeworkTaskItem = { dataType: 3, sheetInfo: { id: '1', name: '期中', createTime } }
const comment: HomeworkTaskItem = { dataType: 4, commentInfo: { id: '4', createTime } }
const checkin: HomeworkTaskItem = { dataType: 8, checkinInfo: { id: '8' } }
const scan: HomeworkTaskItem = { dataType: 9, scanHomeworkInfo: { id: '9', createTime } }

const listOf = (...entries: HomeworkTaskItem[]) => mountList(entries, false)
const classListOf = (...entries: HomeworkTaskItem[]) => mountList(entries, true)

function mountList(entries: HomeworkTaskItem[], inClass: boolean) {
  // The ref wraps the very objects that were passed in, so a merged change reaches them too. Tests
  // that change a shared sample pass a clone of it.
  const items = ref(entries)
  const chooseExport = vi.fn()
  const refresh = vi.fn()
  let tasks!: ReturnType<typeof useTaskActions>
  mount({
    setup() {
      // Called within setup, so that the composable's cleanup belongs to the scope of this
      // component.
      tasks = useTaskActions({ items, refresh, chooseExport, inClass })
      return () => null
    },
  })
  return { items, chooseExport, refresh, ...tasks }
}

/**
 * Looks at the stack on each call, so it can be asked again after another page was opened.
 */
const opened = () => stack[stack.length - 1]
beforeEach(() => openTestPage('/pages/index/index'))

it.each([
  [homework(0), 'homework/detail/index?homeworkId=1&zwType=Chinese&classId=9', 'homework/edit'],
  [homework(1), 'zc/homework/index?homeworkId=1', 'class/zcHomework/index?zcHomeworkId=1'],
  [
    sheet,
    'private-score/gradeDetails/index?examId=1',
    'private-score/createWizard/index?sheetId=1',
  ],
  [comment, 'agent/class-comment/commentDetails/index?commentId=4', undefined],
  [smart(5), 'homework/common/detail?homeworkId=5', 'homework/common/index?homeworkId=5'],
  [smart(6), 'homework/smart/detail/index?homeworkId=5', 'homework/smart/index?homeworkId=5'],
  [checkin, 'homework/clock/detail/index?checkInId=8', 'homework/clock/index?checkInId=8'],
  [scan, 'homework/scan/detail?homeworkId=9', 'homework/scan/new?homeworkId=9'],
])('opens and edits %o', async (item, page, editor) => {
  const { open, openMenu } = listOf(item)
  await open(item)
  expect(opened().address).toBe(`/pages/${page}`)

  const editing = openMenu(item)
  expect(dialogs.actions!.items).toEqual(editor ? ['编辑', '删除'] : ['删除'])
  // The first item is the edit entry if there is an editor. Otherwise nothing is chosen, and the
  // detail page that was opened before stays on top.
  dialogs.actions!.answer(editor ? 0 : undefined)
  await editing
  // Only a part of the address is compared, because some rows give no more than its beginning,
  // such as homework/edit.
  expect(opened().address).toContain(`/pages/${editor ?? page}`)
})

it('applies a change to the right entry, even after the list was reloaded', async () => {
  const { items, open, refresh } = listOf(homework(0), sheet)
  await open(items.value[0])
  // The reloaded list has other objects in another order. Neither the old object nor its old
  // position leads to the homework any more, only the key of kind and id.
  items.value = [structuredClone(sheet), homework(0)]
  // The number 1 finds the entry with the id '1', because the key is a string.
  opened().opener.emit('updateHomeworkItem', { homeworkId: 1, name: '我的爸爸', submitNum: 3 })
  expect(items.value[0]).toEqual(sheet)
  expect(items.value[1].homeworkInfo).toMatchObject({ name: '我的爸爸', submitNum: 3 })

  // No entry has the key now, so the change is dropped without an error. The one refresh comes
  // from resetPage, which is passed on as taskCreated.
  items.value = []
  opened().opener.emit('updateHomeworkItem', { homeworkId: 1, name: '我的奶奶' })
  opened().opener.emit('resetPage')
  expect(refresh).toHaveBeenCalledOnce()
})

it('a page that goes on to the second drafts changes their card, not that of the first', async () => {
  const second = homework(0)
  second.homeworkInfo!.id = '2'
  const { items, open } = listOf(homework(0), second)
  await open(items.value[0])
  // The page was opened for homework 1, but an id in the message goes before the one that the
  // listeners were made with.
  opened().opener.emit('updateHomeworkItem', { homeworkId: '2', submitNum: 3 })
  expect(items.value.map(({ homeworkInfo }) => homeworkInfo!.submitNum)).toEqual([undefined, 3])
})

it('what happens to a task shows in the lists of all tabs', async () => {
  // Each list has its own clone of the sheet, so the new name can reach the second list only
  // through the event.
  const home = listOf(structuredClone(sheet), comment)
  const homework = classListOf(comment, structuredClone(sheet))
  await home.open(home.items.value[0])
  opened().opener.emit('updateData', { name: '期末' })
  expect(homework.items.value[1].sheetInfo!.name).toBe('期末')
  // This sends no request. It announces the key, and both lists, the one that was asked included,
  // drop their entry on hearing it.
  home.remove(home.items.value[0])
  expect([home.items.value, homework.items.value]).toEqual([[comment], [comment]])
  appEvents.emit('taskCreated')
  expect(homework.refresh).toHaveBeenCalledOnce()
})

// The second and third rows have the same reply: a sheet outside a class takes null for a failure,
// whereas essay homework doesn't check the data.
it.each([
  { item: sheet, reply: { code: 200 }, said: '已删除' },
  { item: sheet, reply: { code: 200, data: null }, said: '删除失败' },
  { item: homework(0), reply: { code: 200, data: null }, said: '删除成功' },
  { item: sheet, reply: { code: 1002, msg: '内容已被删除' }, said: '已删除' },
  { item: homework(1), reply: { code: 500, msg: '作业正在批改中' }, said: '作业正在批改中' },
  { item: scan, reply: { code: 500 }, said: '删除失败' },
])('the reply $reply to a deletion shows $said', async ({ item, reply, said }) => {
  const calls = stubService(() => reply)
  const { items, openMenu } = listOf(item)
  const deleting = openMenu(items.value[0])
  // These items all have an editor, so the menu is edit, then delete, and 1 is the deletion.
  dialogs.actions!.answer(1)
  await flushPromises()
  // Choosing the menu entry must not send anything yet; the request waits for the confirmation.
  expect(calls).toHaveLength(0)
  dialogs.modals[0].answer('confirmed')
  await deleting
  expect(dialogs.toast!.text).toBe(said)
  // The entry may leave the list only when the toast reports a success, so the expected length
  // follows from the text.
  expect(items.value).toHaveLength(/^(已删除|删除成功)$/.test(said) ? 0 : 1)
})

// The samples have no graded works unless a number is given. With 3 of them, word homework is
// exported by a request, while the others are handed to the export options.
it.each([
  { item: homework(0), said: '暂无可导出的作文' },
  { item: homework(1), said: '暂无可导出的字词' },
  { item: smart(6), said: '暂无可导出的作业' },
  { item: homework(0, 3), chooses: true },
  { item: smart(6, 3), chooses: true },
  { item: homework(1, 3), path: '/user/zc/export/class/1' },
])('exports $item', async ({ item, said, chooses = false, path }) => {
  // A toast from an earlier test would otherwise count as one of a row that expects none.
  dialogs.toast = undefined
  const calls = stubService(() => ({ code: 200 }))
  const { exportWorks, chooseExport } = listOf(item)
  await exportWorks(item)
  // Rows without a text compare with undefined, which means that no toast was shown.
  expect(dialogs.toast).toEqual(said && { text: said })
  expect(chooseExport.mock.calls).toEqual(chooses ? [[item]] : [])
  expect(calls.map((call) => call.path)).toEqual(path ? [path] : [])
  dialogs.modals[0]?.answer('dismissed')
})

it('exports what has been graded since the list was loaded', async () => {
  const { items, exportWorks, chooseExport, refresh } = listOf(homework(0))
  // Refreshing replaces the array, while the card that was passed in still has 0 graded works. The
  // export has to look up the new entry by its key and hand over that one.
  refresh.mockImplementation(async () => void (items.value = [homework(0, 3)]))
  await exportWorks(items.value[0])
  expect(chooseExport).toHaveBeenCalledExactlyOnceWith(homework(0, 3))
})

describe('in the lists of a class', () => {
  // The edit entry is second after sharing and first without it, so it is looked up by name below.
  // Scan homework is edited on its detail page here.
  it.each([
    [homework(0), ['分享', '编辑', '删除'], 'homework/edit/index?homeworkId=1&scene=homework'],
    [comment, ['分享', '删除'], undefined],
    [scan, ['编辑', '删除'], 'homework/scan/detail?homeworkId=9'],
  ])('the menu of %o has %j', async (item, names, editor) => {
    const editing = classListOf(item).openMenu(item)
    expect(dialogs.actions!.items).toEqual(names)
    dialogs.actions!.answer(editor ? names.indexOf('编辑') : undefined)
    await editing
    if (editor) expect(opened().address).toBe(`/pages/${editor}`)
  })

  it('an editor of essay homework may empty a field, one of scan homework may not', async () => {
    // The scan sample is cloned because its record is written to below.
    const { items, openMenu } = classListOf(homework(0), structuredClone(scan))
    const edit = async (item: HomeworkTaskItem, name: string, message: object) => {
      const editing = openMenu(item)
      dialogs.actions!.answer(dialogs.actions!.items.indexOf('编辑'))
      await editing
      opened().opener.emit(name, message)
    }
    // Without isReload nothing was saved, so the name has to stay.
    await edit(items.value[0], 'reloadPage', { homeworkId: '1', name: '没有保存' })
    expect(items.value[0].homeworkInfo!.name).toBe('我的妈妈')
    // Essay messages from a class's editor are merged as they are, so even an empty name replaces
    // the old one.
    await edit(items.value[0], 'reloadPage', { isReload: true, homeworkId: '1', name: '' })
    expect(items.value[0].homeworkInfo!.name).toBe('')
    // Only filled fields are merged for scan homework: the title arrives, and the empty rate
    // leaves the 90% alone.
    const scanned = { isReload: true, homeworkId: '9', title: '练习册', submitRate: '' }
    items.value[1].scanHomeworkInfo!.submitRate = '90%'
    await edit(items.value[1], 'scanWorkChanged', scanned)
    expect(items.value[1].scanHomeworkInfo).toMatchObject({ title: '练习册', submitRate: '90%' })
  })

  // Unlike elsewhere, null is a success in a class even for kinds that check the reply. Only
  // false, or an object whose re is false, is a refusal.
  it.each([
    { item: homework(0), data: null, said: '删除成功', left: 0, tells: true },
    { item: sheet, data: null, said: '已删除', left: 0 },
    { item: sheet, data: false, said: '删除失败', left: 1 },
    { item: checkin, data: null, said: '已删除', left: 0 },
    { item: scan, data: null, said: '删除成功', left: 0, reloads: true },
    { item: sheet, data: { re: false }, said: '删除失败', left: 1 },
  ])('deletes $item after $data: $said', async (expected) => {
    const { item, data, said, left, reloads = false, tells = false } = expected
    stubService(() => ({ code: 200, data }))
    const told = vi.fn()
    const stop = appEvents.on('homeworkList', told)
    const { items, openMenu, refresh } = classListOf(item)
    const deleting = openMenu(items.value[0])
    dialogs.actions!.answer(dialogs.actions!.items.indexOf('删除'))
    await flushPromises()
    dialogs.modals[0].answer('confirmed')
    await deleting
    expect([dialogs.toast!.text, items.value.length]).toEqual([said, left])
    expect(refresh).toHaveBeenCalledTimes(reloads ? 1 : 0)
    // The key in this event is the position that the entry had before its removal, here 0, and not
    // the key made of kind and id.
    expect(told.mock.calls).toEqual(tells ? [[{ type: 'deleteHomework', key: 0 }]] : [])
    // Without this, the listener would go on hearing the events of later rows.
    stop()
  })
})
