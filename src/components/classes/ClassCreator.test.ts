/*
 * Drives the form for a new class through its buttons, with the service stubbed, and reads the
 * results from toasts, recorded calls and emitted events. The first test follows one draft through
 * missing entries, a refusal, closing, a remount and the final success, so its steps build on each
 * other and can't be reordered. The second covers the form without pupils, which keeps nothing
 * between two openings.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { hasLayer } from '@/platform/pages/backButton'
import { stubService } from '@/testSupport'
import PickerSheet from '@/components/ui/PickerSheet.vue'
import PopupCard from '@/components/ui/PopupCard.vue'
import ClassCreator from './ClassCreator.vue'

it('creates a class once, and shows the reason for a refusal', async () => {
  let reply: object = { code: 1001, msg: '班级已存在' }
  const calls = stubClasses(() => reply)
  let { creator, submit, pupils } = await openForm()
  await submit.trigger('click')
  expect(dialogs.toast?.text).toBe('请选择年级')
  creator.getComponent(PickerSheet).vm.$emit('confirm', ['GRADE_3', '3班'])
  // The grade is set by now, so the check moves on to the name, which is required when pupils are
  // entered, too.
  await submit.trigger('click')
  expect(dialogs.toast?.text).toBe('请输入班级名称')
  // Opened again, the wheels stand where the class stands.
  await creator.get('button.choosable').trigger('click')
  await flushPromises()
  expect(creator.getComponent(PickerSheet).props('modelValue')).toEqual(['GRADE_3', '3班'])
  await creator.get('input').setValue('向日葵班')
  // White space alone counts as no pupils.
  await pupils.setValue(' \n ')
  await submit.trigger('click')
  expect(dialogs.toast?.text).toBe('请输入学生名单')
  await pupils.setValue('张三 001\n李四 002\n')

  await submit.trigger('click')
  await flushPromises()
  expect(dialogs.toast?.text).toBe('班级已存在')
  expect(creator.getComponent(PopupCard).props('show')).toBe(true)

  // Closed, it keeps its entries without a question. Only leaving the page would lose them.
  await creator.findAll('.van-button')[0].trigger('click')
  expect([dialogs.modals, hasLayer()]).toEqual([[], true])
  await creator.get('button').trigger('click')
  expect(pupils.element.value).toBe('张三 001\n李四 002')

  // The app is closed and opened again.
  creator.unmount()
  ;({ creator, submit, pupils } = await openForm())
  expect(pupils.element.value).toBe('张三 001\n李四 002')
  // The stub asks for the reply at each creation, so changing the variable is enough to let the
  // next try succeed.
  reply = { code: 200 }
  // Neither click is awaited, so the second one comes while the first is still under way.
  void submit.trigger('click')
  void submit.trigger('click')
  await flushPromises()
  const sent = calls.filter(({ path }) => path.endsWith('AddStudent')).map(({ body }) => body)
  const studentsInfo = '张三 001\n李四 002'
  const newClass = { grade: 'GRADE_3', classNum: '3班', name: '向日葵班', studentsInfo }
  // One body is from the refused try, the other from the success; a second tap that got through
  // would make three.
  expect(sent).toEqual([newClass, newClass])
  expect(creator.emitted('handleCreate')).toHaveLength(1)
  expect([creator.getComponent(PopupCard).props('show'), hasLayer()]).toEqual([false, false])
  await creator.get('button').trigger('click')
  await flushPromises()
  expect(creator.get('textarea').element.value).toBe('')
  creator.unmount()
  // Success ends the kept draft as well: a freshly mounted form starts empty.
  expect((await openForm()).pupils.element.value).toBe('')
})

it('needs no name without pupils, and starts anew each time', async () => {
  const calls = stubClasses(() => ({ code: 200 }))
  const creator = mount(ClassCreator, { props: { withPupils: false } })
  const submit = () => creator.findAll('.van-button')[1].trigger('click')
  // The first round shows that an empty name is accepted, the second that the grade chosen before
  // is gone.
  for (const name of ['', '向日葵班']) {
    creator.vm.open()
    await flushPromises()
    await submit()
    expect(dialogs.toast?.text).toBe('请输入年级')
    creator.getComponent(PickerSheet).vm.$emit('confirm', ['GRADE_3', '3班'])
    await creator.get('input').setValue(name)
    await submit()
    await flushPromises()
  }
  const sent = calls.filter(({ path }) => path === '/user/class/manage/create')
  const grade = { grade: 'GRADE_3', classNum: '3班' }
  expect(sent.map(({ body }) => body)).toEqual([
    { ...grade, name: '' },
    { ...grade, name: '向日葵班' },
  ])
})

/** The teacher has no class yet. */
const stubClasses = (create: () => object) =>
  stubService(({ method, path }) => {
    if (method === 'GET') return { code: 200, data: [{ label: '三年级', value: 'GRADE_3' }] }
    // What is neither a GET nor a list is taken as a creation and gets the reply of the running
    // test.
    return path.endsWith('/list') ? { code: 200, data: [] } : create()
  })

async function openForm() {
  const creator = mount(ClassCreator, { slots: { default: '创建班级' } })
  await creator.get('button').trigger('click')
  await flushPromises()
  return {
    creator,
    submit: creator.findAll('.van-button')[1],
    pupils: creator.get('textarea'),
  }
}
