/*
 * Runs the class settings against a stubbed service that keeps one record, and records what the
 * page tells its opener. The tests change that record, hold back a save or refuse it, then compare
 * the requests, the shown record, the notice and the messages. They rely on saves being queued: a
 * save starts in a later microtask, so whatever a test changes right after calling it is already
 * in place. The last test mounts the name field by itself.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import type { ClassRecord } from '@/api/classes/classes'
import { dialogs } from '@/platform/dialogs'
import { createChannel } from '@/platform/pages/channel'
import { pageKey } from '@/platform/pages/hooks'
import { stubService } from '@/testSupport'
import ClassNameField from './components/record/ClassNameField.vue'
import { useClassSettings } from './useClassSettings'

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // The notice is shared by the whole module, and one left by an earlier test could satisfy a
  // later expectation.
  dialogs.toast = undefined
})

/** The settings of a class that the stubbed service has; `refuse` answers the next save. */
async function openSettings() {
  const stored = { id: '7', name: '旧名', grade: 'GRADE_3', gradeStr: '三年级', classNum: '2班' }
  const service = { stored: stored as ClassRecord, hold: Promise.resolve(), refusal: '' }
  const calls = stubService(async ({ method, body }) => {
    if (method === 'GET') return { code: 200, data: service.stored }
    // Read before the wait, so a save is judged by the refusal in force when it arrives, not by
    // one set while it is held.
    const { refusal } = service
    await service.hold
    if (refusal) return { code: 1001, msg: refusal }
    service.stored = body as ClassRecord
    return { code: 200 }
  })

  const [toPage, opener] = createChannel()
  const messages: string[] = []
  for (const name of ['updateClassInfo', 'reload']) {
    toPage.on(name, (payload: unknown) => messages.push(`${name} ${JSON.stringify(payload)}`))
  }
  const app = createApp({}).provide(pageKey, { opener, query: {}, route: { path: '' } } as never)
  // The settings look up their page by injection, which works outside a component only within an
  // app's context.
  const settings = app.runWithContext(() => useClassSettings('7'))
  await settings.reload()
  // A function, because requests keep arriving after the settings are opened.
  const saves = () => calls.filter(({ method }) => method === 'PUT').map(({ body }) => body)
  return { settings, service, saves, messages }
}

it('saves one change after another, each with the whole record and its own notice', async () => {
  const { settings, service, saves, messages } = await openSettings()
  let release = () => {}
  // Until `release` is called, the first save gets no answer and the second cannot begin.
  service.hold = new Promise((resolve) => (release = resolve))
  // By a colleague, on another phone.
  service.stored = { ...service.stored, classNum: '3班' }
  void settings.saveName('新名')
  void settings.saveFixedRoster(true)
  await flushPromises()
  // One request only, though two changes were made. It carries 3班, which the page had not loaded
  // when it opened, because each save fetches the record first. The switches that the service left
  // out are filled in.
  expect(saves()).toMatchObject([
    { name: '新名', classNum: '3班', isFixed: false, isAllowJoin: true },
  ])
  // Both changes show already, although neither has been answered.
  expect(settings.record).toMatchObject({ name: '新名', isFixed: true })

  release()
  await flushPromises()
  expect(saves()[1]).toEqual({ ...service.stored, name: '新名', isFixed: true, classNum: '3班' })
  // Only the name is told to the opener. The roster switch gives a notice instead.
  expect(messages).toEqual([
    'updateClassInfo {"id":"7","grade":"GRADE_3","gradeStr":"三年级","classNum":"3班","name":"新名"}',
    'reload {"isReload":true}',
  ])
  expect(dialogs.toast?.text).toBe('已开启固定花名册！')
})

it('shows what the service has after a refused save, and says why', async () => {
  const { settings, service, messages } = await openSettings()
  service.refusal = '班级名称不合规'
  void settings.saveName('新名')
  // Still ahead of the queued save, which fetches the record before sending. After the refusal the
  // name is dropped and 9班 remains.
  service.stored = { ...service.stored, classNum: '9班' }
  await flushPromises()
  expect(dialogs.toast?.text).toBe('班级名称不合规')
  expect(settings.record).toMatchObject({ name: '旧名', classNum: '9班' })
  expect(messages).toEqual([])
})

it('says that the roster is open when the service has not stored the switch', async () => {
  const { settings, service } = await openSettings()
  const { stored } = service
  void settings.saveFixedRoster(true)
  // Saves are now accepted but change nothing. The notice follows the record fetched after the
  // save, where the switch is missing and so counts as off.
  Object.defineProperty(service, 'stored', { get: () => stored, set: () => {} })
  await flushPromises()
  expect(dialogs.toast?.text).toBe('已关闭固定花名册')
  expect(settings.record?.isFixed).toBe(false)
})

it('keeps the name being typed when the class is reloaded, and saves it once', async () => {
  const onSave = vi.fn()
  const field = mount(ClassNameField, { props: { name: '旧名', onSave } })
  const input = field.get('input')
  await input.setValue('新')
  await field.setProps({ name: '同事改的' })
  expect(input.element.value).toBe('新')
  await input.setValue('新名')
  await input.trigger('blur')
  await input.trigger('blur')
  // Typed but never blurred: unmounting has to save it, while the second blur above must not save
  // 新名 again.
  await input.setValue('离开时')
  field.unmount()
  expect(onSave.mock.calls).toEqual([['新名'], ['离开时']])
})
