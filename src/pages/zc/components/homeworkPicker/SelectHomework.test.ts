/*
 * Mounts the homework picker on a test page and drives it through its classes, cards, creation
 * form and delete action. The stub holds back each list of homework until the test answers for
 * that class, so a test decides in which order replies arrive. Results are read from the rendered
 * text, the emitted events, the recorded requests, the dialogs and the current route.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { topRoute } from '@/platform/pages'
import { openTestPage, stubService } from '@/testSupport'
import HomeworkCreator from './HomeworkCreator.vue'
import SelectHomework from './SelectHomework.vue'

/**
 * Has no name of its own, so the tests find it by grade and class, as 三年级2班.
 */
const poplars = { id: 'p', name: '', gradeStr: '三年级', classNum: '2班', studentNum: 30 }
const sunflowers = {
  id: 's',
  name: '向日葵班',
  gradeStr: '三年级',
  classNum: '1班',
  studentNum: 28,
}
const first = { id: 'h1', name: '第一单元听写', createTime: '2026-03-02 08:00:00' }
const second = { id: 'h2', name: '第二单元听写', createTime: '2026-03-09 08:00:00' }

let isReplyLost = false
// The test of the lost reply leaves this set, and the tests after it need their creations
// answered.
beforeEach(() => void (isReplyLost = false))

/** Answers the lists of homework when the test says so. */
async function openPicker(props = {}) {
  await openTestPage('/pages/index/index')
  // Keyed by class: a second request for the same class replaces the first resolver, so an answer
  // goes to the latest request.
  const replies = new Map<string, (homework: object[]) => void>()
  const calls = stubService(({ path, body }) => {
    if (path === '/user/class/manage/list') return { code: 200, data: [poplars, sunflowers] }
    // Throwing stands for a lost connection: the request is recorded, but the picker can't tell
    // whether the homework was created.
    if (path.endsWith('/create/zc') && isReplyLost) throw new Error('no reply')
    if (!path.includes('listByZcQuestion')) return { code: 200 }
    const { classId } = body as { classId: string }
    return new Promise((resolve) => {
      replies.set(classId, (data) => resolve({ code: 200, data }))
    })
  })
  // The teleport is stubbed so that content meant for elsewhere in the page stays within reach of
  // `picker.get`.
  const picker = mount(SelectHomework, {
    props: { zcQuestionId: 'q', ...props },
    global: { stubs: { teleport: true } },
  })
  await flushPromises()
  const answer = async (classId: string, ...homework: object[]) => {
    // Fails if the picker hasn't asked for this class, so each answer also proves that the request
    // was made.
    replies.get(classId)!(homework)
    await flushPromises()
  }
  const tapClass = (name: string) =>
    picker
      .findAll('[role=radio]')
      .find((item) => item.text().includes(name))!
      .trigger('click')
  const titles = () => picker.findAll('h3').map((title) => title.text())
  return { picker, calls, answer, tapClass, titles }
}

it('drops the homework of a class that is no longer the chosen one', async () => {
  const { picker, answer, tapClass, titles } = await openPicker({ classId: 's' })
  expect(picker.get('[aria-checked=true]').text()).toContain('向日葵班')
  await tapClass('三年级2班')
  // The class chosen last is answered first. The late reply for 's' must then neither replace the
  // titles nor emit a change.
  await answer('p', second)
  await answer('s', first)
  expect(titles()).toEqual([second.name])
  // One event with one argument, the list itself; a second event would mean that the outdated
  // reply got through.
  expect(picker.emitted('handleHomeworkChange')).toEqual([[[second]]])
  expect(picker.text()).toContain('已提交：0')
})

it('reports a tap on a homework, while its button opens the page of that homework', async () => {
  // No class is given, so the picker takes the first one of the reply, 'p'.
  const { picker, answer } = await openPicker({
    isUseSlot: true,
    isShowSmallBtn: true,
    cardPlaceholder: '点击前往查看',
    homeworkId: 'h1',
  })
  await answer('p', first, second)
  // Skips the card of 'h1', which is already the chosen homework, so the tap makes a real change.
  const [, card] = picker.findAll('article')
  await card.trigger('click')
  expect(picker.emitted('update:homeworkId')).toEqual([['h2']])
  expect(picker.emitted('handleSelectHomework')).toEqual([[second]])
  expect(topRoute()).toBe('pages/index/index')

  // This button belongs to the first card, so the address must name 'h1' although 'h2' was tapped
  // before.
  const [button] = picker.findAll('footer button')
  await button.trigger('click')
  await flushPromises()
  expect(topRoute()).toBe('pages/zc/homework/index')
  expect(location.search).toContain('homeworkId=h1')
})

it('creates a homework of the question for the chosen class', async () => {
  const { picker, calls, answer } = await openPicker()
  await answer('p')
  expect(picker.text()).toContain('创建作业后可批量上传、自动识别、分发作业')
  await picker.get('.create').trigger('click')
  // The name is still empty: the form answers with a toast, and the single creation expected below
  // shows that nothing was sent.
  await picker.get('form').trigger('submit')
  expect(dialogs.toast?.text).toBe('请输入作业名称')

  await picker.get('[placeholder=请输入作业名称]').setValue('周末听写')
  await picker.get('form').trigger('submit')
  // A second submit before the first is answered must not create the homework twice.
  await picker.get('form').trigger('submit')
  await flushPromises()
  expect(calls.filter(({ path }) => path.endsWith('/create/zc')).map(({ body }) => body)).toEqual([
    { name: '周末听写', classId: 'p', zcQuestionId: 'q' },
  ])
  // This can only take effect if the picker has asked for the list again after the creation, as
  // the first request of 'p' is already resolved.
  await answer('p', first)
  expect(picker.text()).toContain(first.name)
})

it('shows a homework that was created although the reply got lost', async () => {
  const { picker, calls, answer, tapClass, titles } = await openPicker()
  await tapClass('向日葵班')
  await answer('s')
  await picker.get('.create').trigger('click')
  await picker.get('[placeholder=请输入作业名称]').setValue(first.name)
  // Set just before the submit, so that only the creation loses its reply.
  isReplyLost = true
  await picker.get('form').trigger('submit')
  await flushPromises()
  // Confirming the dialog closes the form and loads the list again, where the homework turns up if
  // the service did create it.
  dialogs.modals[0].answer('confirmed')
  expect(picker.getComponent(HomeworkCreator).props('show')).toBe(false)
  await answer('s', first)
  expect(titles()).toEqual([first.name])
  // Confirming must not send the creation again, or there would be two homeworks of that name.
  expect(calls.filter(({ path }) => path.endsWith('/create/zc'))).toHaveLength(1)
})

it('deletes a homework only after the question of the task lists', async () => {
  const { picker, calls, answer } = await openPicker()
  await answer('p', first)
  const deletions = () => calls.filter(({ method }) => method === 'DELETE').length
  // The parameter hides the outer `answer`: in here it is the reply to the dialog, not a list of
  // homework.
  const choose = async (answer: 'refused' | 'confirmed') => {
    await picker.get('[aria-label=更多操作]').trigger('click')
    // The first action of the menu is the deletion; it opens a question and sends nothing by
    // itself.
    dialogs.actions!.answer(0)
    await flushPromises()
    expect(dialogs.modals[0].content).toContain('提交记录将不可恢复')
    dialogs.modals[0].answer(answer)
    await flushPromises()
  }
  await choose('refused')
  expect(deletions()).toBe(0)
  await choose('confirmed')
  expect(deletions()).toBe(1)
})
