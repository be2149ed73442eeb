/*
 * Mounts the checklist against a stubbed service and reads its state from the aria-checked marks.
 * The stub answers from one array, so pushing a class into it and then sending an event plays a
 * change on the server.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { appEvents } from '@/platform/appEvents'
import { stubService } from '@/testSupport'
import ClassChecklist from './ClassChecklist.vue'
import ClassCreator from './ClassCreator.vue'

it('chooses a class as soon as it is created, and drops one that is gone', async () => {
  const classes = [{ id: 1, gradeStr: '四年级', classNum: '2班' }]
  stubService(() => ({ code: 200, data: classes }))
  const list = mount(ClassChecklist, {
    props: {
      // The service's ids may be numbers.
      modelValue: ['1', '9'],
      choosesNew: true,
      'onUpdate:modelValue': (modelValue: string[]) => list.setProps({ modelValue }),
    },
  })
  await flushPromises()
  const checked = () =>
    list.findAll('[role=checkbox]').map((item) => item.attributes('aria-checked'))
  // Only one class is loaded: "1" matches its number 1, while "9" matches nothing and leaves the
  // model.
  expect(checked()).toEqual(['true'])
  expect(list.props('modelValue')).toEqual(['1'])

  // The class has to be in the array before the event, or the reload would not bring it.
  classes.push({ id: 2, gradeStr: '四年级', classNum: '3班' })
  list.getComponent(ClassCreator).vm.$emit('handleCreate', { name: '四年级3班' })
  await flushPromises()
  expect(checked()).toEqual(['true', 'true'])

  await list.get('[role=checkbox]').trigger('click')
  expect(checked()).toEqual(['false', 'true'])

  // Created, but the reply got lost.
  classes.push({ id: 3, gradeStr: '四年级', classNum: '4班' })
  appEvents.emit('listsOutdated')
  await flushPromises()
  // A reload alone checks nothing new, even with choosesNew, and the first class stays unchecked
  // as the click left it.
  expect(checked()).toEqual(['false', 'true', 'false'])
})

it('tells a new teacher, who gets no list, that she has no class yet', async () => {
  stubService(() => ({ code: 200, data: null }))
  const list = mount(ClassChecklist, { props: { modelValue: [] } })
  await flushPromises()
  expect(list.text()).toContain('您还没有班级，请先创建班级')
})
