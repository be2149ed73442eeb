/*
 * Tests the form that publishes an essay homework against a stubbed service. `open` mounts it with
 * one class and returns helpers that type a name, choose the class and tap the footer button.
 * Requests to `createV2` get the reply of `publish`, all others the class list. `names` reads the
 * names that were sent, which shows how many homeworks were really requested.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { generalStandard } from '@/components/questions/standard'
import { dialogs } from '@/platform/dialogs'
import { stubService } from '@/testSupport'
import EssayPublishing from './EssayPublishing.vue'

const created = { homeworkId: '7', classId: '1' }
const success = () => ({ code: 200, data: created })

async function open(publish: () => unknown = success) {
  const classes = [{ id: '1', gradeStr: '四年级', classNum: '2班' }]
  const calls = stubService(({ path }) =>
    path.includes('createV2') ? publish() : { code: 200, data: classes },
  )
  const names = () =>
    calls
      .filter(({ path }) => path.includes('createV2'))
      .map(({ body }) => (body as { homeworkInfo: { name: string } }).homeworkInfo.name)
  const props = { standard: { ...generalStandard(), score: 50 }, zwType: 'Chinese' } as const
  const page = mount(EssayPublishing, { props })
  await flushPromises()
  const type = (name: string) => page.get('textarea').setValue(name)
  const tap = async () => {
    await page.get('footer button').trigger('click')
    await flushPromises()
  }
  const fill = async (name: string) => {
    await type(name)
    await page.get('li button').trigger('click')
  }
  return { page, classes, names, type, tap, fill }
}

it('creates the same homework once a day, and another one after a change', async () => {
  vi.setSystemTime('2026-03-05 08:00')
  const { page, names, tap, type, fill } = await open()
  await fill('周末作文')
  // The second tap comes while the first request is still running, the third after its reply.
  // Together they make one request, one `created` and one `open`.
  void tap()
  await tap()
  await tap()
  expect(names()).toEqual(['周末作文'])
  expect([page.emitted('created'), page.emitted('open')]).toEqual([[[created]], [[]]])

  await type('假期作文')
  await tap()
  // The form is unchanged, but a homework is held back as a repeat only on the day it was created.
  vi.setSystemTime('2026-03-12 08:00')
  await tap()
  expect(names()).toEqual(['周末作文', '假期作文', '假期作文'])
})

it('brings back what may have been published only after a question', async () => {
  // A reply that never comes leaves it open whether the homework exists.
  const first = await open(() => new Promise(() => {}))
  await first.fill('周末作文')
  await first.tap()
  // What she changed now would not be sent.
  expect(first.page.get('li button').element.closest('[inert]')).not.toBeNull()
  // The app closes before the reply.
  first.page.unmount()
  const second = await open()
  expect(dialogs.modals[0]).toMatchObject({ title: '请先确认是否已提交' })
  // Refusing keeps the form: the name returns to its field, and the standard, being a prop, goes
  // to the parent as an update.
  dialogs.modals[0].answer('refused')
  await flushPromises()
  expect(second.page.get('textarea').element.value).toBe('周末作文')
  expect(second.page.emitted('update:standard')).toEqual([[expect.objectContaining({ score: 50 })]])
})

it('drops a class that turns out to be dissolved', async () => {
  // The stub answers with this same array, so emptying it makes the next request for classes
  // return none. The callback runs only after `open` has returned, when `classes` is set.
  const { page, classes, tap, fill } = await open(() => {
    classes.pop()
    return { code: 1002, msg: '班级不存在或已解散' }
  })
  await fill('秋游')
  await tap()
  expect(dialogs.toast?.text).toBe('班级不存在或已解散')
  expect(page.find('li button').exists()).toBe(false)
})
