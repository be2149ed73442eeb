/*
 * Covers replies that come after the page has moved on: a roster reloaded, another class chosen, a
 * pupil gone. `open` mounts one popup on a real roster, and the returned `tap` and `returnToApp`
 * act as the teacher would. Tests change `pupils`, the service's own list, and the page learns of
 * it only when it loads the roster again. Toasts and dialogs are read from the shared `dialogs`,
 * so a test answers or removes the ones it has opened.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { h, ref, type Component } from 'vue'
import type { StudentRecord } from '@/api/classes/pupils'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage, stubService, type ServiceCall } from '@/testSupport'
import ParentsSheet from './ParentsSheet.vue'
import PupilPopup from './PupilPopup.vue'
import { confirmDeletion } from './pupilActions'
import TransferPopup from './TransferPopup.vue'
import { useBatchDeletion } from './useBatchDeletion'
import { useRoster, type Roster } from './useRoster'

/** The service sends some ids as numbers. */
let pupils: Array<{ id: string | number; name: string; studentNo?: string }> = []

/** Mounts a popup for the first pupil. `answer` stands for the calls that a test is about. */
async function open(popup: Component, answer: (call: ServiceCall) => unknown) {
  // One id is a number and the other a string, so that a comparison without conversion would show
  // up in the tests.
  pupils = [
    { id: 11, name: '王梓涵' },
    { id: '12', name: '吴一诺' },
  ]
  // The roster is answered from `pupils` as it stands at each call. Everything else goes to the
  // test's own `answer`.
  const calls = stubService((call) =>
    call.path === '/user/class/student/list/1' ? { code: 200, data: pupils } : answer(call),
  )
  let roster!: Roster
  const opened = ref<StudentRecord>()
  await openTestPage('/pages/class/classAdmin/index?classId=1')
  const page = topPage()!
  const view = mount(
    {
      setup() {
        // Created in `setup`, so that it can find the page provided below and belongs to a
        // component.
        roster = useRoster('1')
        return () => opened.value && h(popup, { roster, pupil: opened.value })
      },
    },
    { global: { provide: { [pageKey as symbol]: page } } },
  )
  await roster.load()
  // The popup is drawn only from here on, when the roster has a first pupil to give it.
  opened.value = roster.pupils[0]
  await flushPromises()
  const tap = async (text: string) => {
    const button = view.findAll('button').find((entry) => entry.text().includes(text))
    await button!.trigger('click')
    await flushPromises()
  }
  const returnToApp = () => {
    // Runs the page's hooks in the order of leaving the app and coming back to it.
    for (const hook of ['hide', 'show'] as const) page.hooks[hook].forEach((run) => run(0))
    return flushPromises()
  }
  return { calls, roster, view, tap, returnToApp }
}

it('sends the join code of the class that was chosen last, whenever the codes arrive', async () => {
  let answerFirst: (reply: object) => void = () => {}
  const { calls, tap } = await open(TransferPopup, ({ path }) => {
    // Keeps the reply with the code of class 2 open until the test calls `answerFirst`, which
    // happens after class 3 has been chosen.
    if (path === '/user/class/manage/2') return new Promise((resolve) => (answerFirst = resolve))
    if (path !== '/user/class/manage/list') return { code: 200 }
    const grade = { gradeStr: '四年级', classNum: '2班' }
    const data = [
      { id: 1, name: '本班', ...grade },
      { id: 2, name: '没有口令', ...grade },
      { id: 3, name: '', classPassword: '333333', ...grade },
    ]
    return { code: 200, data }
  })

  await tap('确认并换班')
  expect(dialogs.toast?.text).toBe('请选择目标班级')
  await tap('没有口令')
  await tap('确认并换班')
  // Class 2 came without a code in the list, so it is asked for separately, and the move has to
  // wait for it.
  expect(dialogs.toast?.text).toBe('正在获取目标班级信息，请稍候')
  await tap('未命名班级')
  answerFirst({ code: 200, data: { id: 2, password: '222222' } })
  await flushPromises()
  await tap('确认并换班')
  // A class without a name is called by its grade and number in the question.
  expect(dialogs.modals[0].content).toBe('确认将王梓涵等1名学生转入“四年级2班”吗？')
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  // The code is that of class 3, although the one of class 2 arrived later. The ids go out as
  // strings, even where the service gave numbers.
  expect(calls.find(({ path }) => path.endsWith('transferClass'))?.body).toEqual({
    studentIds: ['11'],
    targetClassId: '3',
    targetClassPassword: '333333',
  })
})

it('names a lost reply when pupils move: the roster loads again, and nothing is said to have failed', async () => {
  // The dialogs outlive a test, and a toast left by the one before would fail the last
  // expectation.
  dialogs.toast = undefined
  const { roster, tap } = await open(TransferPopup, ({ path }) => {
    if (path === '/user/class/manage/list')
      return { code: 200, data: [{ id: 3, name: '三班', classPassword: '333333' }] }
    // The pupil does move, but the call returns no reply, so the page cannot tell whether it
    // worked.
    pupils.shift()
  })
  await tap('三班')
  await tap('确认并换班')
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  // `splice(0)` also empties the list, so no dialog is left over for the next test.
  expect(dialogs.modals.splice(0).map(({ content }) => content)).toEqual([
    '学生可能已经转班，请先查看学生名单',
  ])
  expect(roster.pupils.map(({ name }) => name)).toEqual(['吴一诺'])
  expect(dialogs.toast).toBeUndefined()
})

it("writes the number of parents to their own pupil, and names the owner's successor", async () => {
  let answer: (reply: object) => void = () => {}
  const { roster, tap, view } = await open(
    ParentsSheet,
    () => new Promise((resolve) => (answer = resolve)),
  )
  // The roster was reloaded in the meantime, and the pupil stands elsewhere on it.
  pupils.reverse()
  // The pupil with id 11 now stands second. A count written to the old place in the list would
  // land on pupil 12.
  await roster.load()
  const data = [
    { userId: 1, identityName: '妈妈', phone: '139', isOwner: true },
    { userId: 2, identityName: '爸爸', nickName: '老王' },
  ]
  answer({ code: 200, data })
  await flushPromises()
  expect(roster.pupils.map(({ id, parentCount }) => [id, parentCount])).toEqual([
    ['12', undefined],
    ['11', 2],
  ])
  expect(view.text()).toContain('王梓涵的家长')
  await tap('移除')
  // The first parent is the owner, so the question names who takes over: the remaining parent,
  // with the nickname in brackets.
  expect(dialogs.modals[0].content).toMatch(
    /^妈妈（139）是最先绑定的家长，移除后由爸爸（老王）接管/,
  )
  dialogs.modals[0].answer('dismissed')
})

it('forgets chosen pupils who have left the roster before they are deleted', async () => {
  const { calls, roster } = await open({ render: () => null }, () => ({ code: 200, data: false }))
  let deletion!: ReturnType<typeof useBatchDeletion>
  // The comma expression keeps the result of `useBatchDeletion` for the test and gives Vue a
  // render function that draws nothing.
  mount({ setup: () => ((deletion = useBatchDeletion(roster)), () => null) })
  deletion.start()
  deletion.toggleAll()
  expect(deletion.areAllChosen).toBe(true)
  const done = deletion.deleteChosen()
  // Pupil 12 leaves while the question is still open, after both were chosen. Only 11 may be in
  // the request.
  pupils.pop()
  await roster.load()
  dialogs.modals[0].answer('confirmed')
  await done
  expect(calls.find(({ method }) => method === 'DELETE')?.body).toEqual({
    studentIds: ['11'],
    classId: '1',
  })
  // `data: false` counts as a failure despite the code 200, and choosing is switched off all the
  // same.
  expect([deletion.isOn, dialogs.toast?.text]).toEqual([false, '批量删除学生失败，请稍后重试！'])
})

it('deletes nobody who has moved to another class while the page was left open', async () => {
  const { calls, roster, returnToApp } = await open({ render: () => null }, () => ({ code: 200 }))
  const [first, second] = roster.pupils
  // The service no longer has the first pupil, while the roster on the page still lists him when
  // the deletion is asked for.
  pupils.shift()
  const done = confirmDeletion(roster, first)
  await returnToApp()
  dialogs.modals[0].answer('confirmed')
  await done
  expect(dialogs.toast?.text).toBe('该学生已不在本班级')
  void confirmDeletion(roster, second)
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  const deleted = calls.filter(({ method }) => method === 'DELETE').map(({ path }) => path)
  // Only the second pupil causes a DELETE. The first was confirmed too, but ends with the notice
  // that he has left the class.
  expect(deleted).toEqual(['/user/class/student/12'])
})

it('corrects a name without putting back the number that a colleague has corrected', async () => {
  const { calls, view } = await open(PupilPopup, () => ({ code: 200 }))
  // The popup was opened with a pupil who had no number. The colleague's `07` is only at the
  // service, so it can be in the request only if the pupil is read again before saving.
  pupils[0] = { ...pupils[0], studentNo: '07' }
  await view.get('input').setValue('王子涵')
  await view.get('form').trigger('submit')
  await flushPromises()
  const sent = calls.find(({ method }) => method === 'PUT')
  expect(sent?.body).toMatchObject({ name: '王子涵', studentNo: '07' })
})
