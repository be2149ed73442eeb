import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { generalStandard } from '@/components/questions/standard'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import EssayPublishing from './EssayPublishing.vue'

it('creates the same homework once, and another one after a change', async () => {
  const created = { homeworkId: '7', classId: '1' }
  const classes = [{ id: '1', gradeStr: '四年级', classNum: '2班' }]
  const calls = stubService(({ path }) => ({
    code: 200,
    data: path.includes('createV2') ? created : classes,
  }))
  const names = () =>
    calls
      .filter(({ path }) => path.includes('createV2'))
      .map(({ body }) => (body as { homeworkInfo: { name: string } }).homeworkInfo.name)

  const form = mount(EssayPublishing, {
    props: { standard: generalStandard(), zwType: 'Chinese', name: '周末作文' },
  })
  await flushPromises()
  await form.get('[role=checkbox]').trigger('click')
  const tap = () => form.get('footer button').trigger('click')
  void tap()
  void tap()
  await flushPromises()
  await tap()
  await flushPromises()
  expect(names()).toEqual(['周末作文'])
  expect([form.emitted('created'), form.emitted('open')]).toEqual([[[created]], [[]]])

  await form.setProps({ name: '假期作文' })
  await tap()
  await flushPromises()
  expect(names()).toEqual(['周末作文', '假期作文'])
})

it('drops a class that turns out to be dissolved', async () => {
  const classes = [{ id: '1', gradeStr: '四年级', classNum: '2班' }]
  stubService(({ path }) => {
    if (path !== '/user/homework/manage/createV2') return { code: 200, data: classes }
    classes.pop()
    return { code: 1002, msg: '班级不存在或已解散' }
  })
  const page = mount(EssayPublishing, {
    props: { name: '秋游', standard: generalStandard(), zwType: 'Chinese' },
  })
  await flushPromises()
  await page.get('li button').trigger('click')
  await page.get('footer button').trigger('click')
  await flushPromises()
  expect(dialogs.toast?.text).toBe('班级不存在或已解散')
  expect(page.find('li button').exists()).toBe(false)
})
