/*
 * Mounts the autosaving form in a host that holds the record, and checks when it loads and saves
 * and what it shows. The tests write to the host's record as a field would, and flushing lets the
 * form react, so all changes before one flush count as one action. To keep a save pending, a test
 * stores the resolve function of its promise and calls it later as the reply.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, h, ref, useTemplateRef } from 'vue'
import { dialogs } from '@/platform/dialogs'
import { useUserStore } from '@/stores/modules/user'
import AutosavedRecord from './AutosavedRecord.vue'

interface Config {
  score: boolean
  items: Array<{ enable: boolean }>
  /**
   * No field shows this, but it has to come back in what is saved, or saving would lose it.
   */
  unknownToTheForm?: number
}

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  dialogs.toast = undefined
})

/**
 * Makes a new object per call, so changes in one test don't reach the next.
 */
const stored = (): Config => ({ score: true, items: [{ enable: true }], unknownToTheForm: 7 })

async function openForm(options: { load?: () => Promise<Config>; isShowToast?: boolean } = {}) {
  const load = vi.fn(options.load ?? (async () => stored()))
  const save = vi.fn<(config: Config) => Promise<unknown>>(async () => {})
  const config = ref<Config>()
  let form!: Readonly<{ value: { reload(): Promise<void>; allSaved(): Promise<boolean> } | null }>
  const view = mount(
    defineComponent(() => {
      form = useTemplateRef('form') as typeof form
      return () =>
        h(
          AutosavedRecord<Config>,
          {
            ref: 'form',
            modelValue: config.value,
            'onUpdate:modelValue': (loaded?: Config) => (config.value = loaded),
            load,
            save,
            isShowToast: options.isShowToast,
          },
          { default: ({ record }: { record: Config }) => `score: ${record.score}` },
        )
    }),
  )
  await flushPromises()
  // The form is read through a function, because the template ref is filled only once the host has
  // rendered.
  return { view, config, load, save, form: () => form.value! }
}

it('saves nothing by loading, and the whole record once for each action', async () => {
  const { config, save } = await openForm()
  expect(save).not.toHaveBeenCalled()

  config.value!.score = false
  // Together with the line before, this is one action: two changed fields, but a single save.
  for (const item of config.value!.items) item.enable = false
  await flushPromises()
  config.value!.score = true
  await flushPromises()
  // The first call still has the score false after the record went back to true, so each save has
  // to get a copy and not the live record.
  expect(save.mock.calls).toEqual([
    [{ score: false, items: [{ enable: false }], unknownToTheForm: 7 }],
    [{ score: true, items: [{ enable: false }], unknownToTheForm: 7 }],
  ])
  expect(dialogs.toast?.text).toBe('保存成功')
})

it('sends one save after another, each with the values of its moment', async () => {
  const { config, save } = await openForm()
  let answer: (reply?: unknown) => void = () => {}
  // Only the first save is held back; later ones use the default, which resolves at once.
  save.mockImplementationOnce(() => new Promise((resolve) => (answer = resolve)))
  config.value!.score = false
  await flushPromises()
  config.value!.score = true
  await flushPromises()
  config.value!.items = []
  await flushPromises()
  // The two later changes wait for the reply to the first. They aren't joined into one save, as
  // the three calls below show.
  expect(save).toHaveBeenCalledOnce()
  answer()
  await flushPromises()
  expect(save.mock.calls.map(([{ score, items }]) => [score, items.length])).toEqual([
    [false, 1],
    [true, 1],
    [true, 0],
  ])
})

it('shows no form before the record has loaded, and offers to try again', async () => {
  // Only the first load fails, so the retry gets the record.
  const load = vi.fn(async () => stored()).mockRejectedValueOnce(new Error('offline'))
  const { view, form, save } = await openForm({ load })
  expect(view.text()).toContain('加载失败')
  // A record that never loaded doesn't count as saved, so a host that waits for this can't go on.
  expect(await form().allSaved()).toBe(false)
  await view.get('button').trigger('click')
  await flushPromises()
  expect(view.text()).toBe('score: true')
  expect(save).not.toHaveBeenCalled()
})

it('loads again only after the latest save, and hides the form until then', async () => {
  const { view, config, load, save, form } = await openForm()
  let answer: (reply?: unknown) => void = () => {}
  save.mockImplementationOnce(() => new Promise((resolve) => (answer = resolve)))
  config.value!.score = false
  await flushPromises()
  // Opening the form has used the first load already, so this failure meets the one after the
  // save.
  load.mockRejectedValueOnce(new Error('offline'))
  // Not awaited, because it can't finish before the pending save is answered.
  void form().reload()
  await flushPromises()
  // Still only the load from opening, and the form is hidden, so nothing can be changed that the
  // reload would overwrite.
  expect([load.mock.calls.length, view.text()]).toEqual([1, ''])
  answer()
  await flushPromises()
  expect([load.mock.calls.length, save.mock.calls.length]).toEqual([2, 1])
  expect(view.text()).toContain('加载失败')
})

it('loads a form that is opened again only after what the closed one still saves', async () => {
  const { view, config, save } = await openForm()
  let answer: (reply?: unknown) => void = () => {}
  save.mockImplementationOnce(() => new Promise((resolve) => (answer = resolve)))
  config.value!.score = false
  await flushPromises()
  view.unmount()
  const { load } = await openForm()
  // Opening flushes before it returns, so a load that didn't wait for the old form's save would
  // have shown up by now.
  expect(load).not.toHaveBeenCalled()
  answer()
  await flushPromises()
  expect(load).toHaveBeenCalledOnce()
})

it('leaves a change that was not saved on the screen, and sends it with the next one', async () => {
  const { view, config, save } = await openForm()
  save.mockRejectedValueOnce(new Error('offline'))
  config.value!.score = false
  await flushPromises()
  expect([view.text(), dialogs.toast?.text]).toEqual(['score: false', '保存失败，请稍后重试'])
  config.value!.items = []
  await flushPromises()
  // The failed score isn't sent on its own: the next save has the whole record, and the score with
  // it.
  expect(save).toHaveBeenLastCalledWith({ ...stored(), score: false, items: [] })
})

it('tries to save again at the host’s button what was not saved', async () => {
  const { config, save, form } = await openForm({ isShowToast: false })
  // One failure is for the automatic save and one for the first call of allSaved, so the second
  // call succeeds.
  save.mockRejectedValueOnce(new Error('offline')).mockRejectedValueOnce(new Error('offline'))
  config.value!.score = false
  await flushPromises()
  expect(await form().allSaved()).toBe(false)
  dialogs.toast = undefined
  // Forgets the recorded calls but keeps the implementation, so the counts below start from 0.
  save.mockClear()
  expect(await form().allSaved()).toBe(true)
  expect(save.mock.calls).toEqual([[{ ...stored(), score: false }]])
  // Everything is saved by now, so asking again sends nothing and the count stays at 1.
  expect(await form().allSaved()).toBe(true)
  expect([save.mock.calls.length, dialogs.toast]).toEqual([1, undefined])
})

it('drops what waits for its turn when another teacher signs in', async () => {
  const user = useUserStore()
  const signIn = (id: number) =>
    user.setLoginInfo({ token: `t${id}`, expireTime: 9e12, userInfo: { id } })
  signIn(1)
  const { config, save } = await openForm()
  let answer = () => {}
  save.mockImplementationOnce(() => new Promise<void>((resolve) => (answer = resolve)))
  config.value!.score = false
  await flushPromises()
  config.value!.score = true
  await flushPromises()
  // The first save is already under way, while the one with the score true still waits. It belongs
  // to the teacher before, so it must not go out under the new sign-in.
  signIn(2)
  answer()
  await flushPromises()
  expect(save).toHaveBeenCalledOnce()
})
