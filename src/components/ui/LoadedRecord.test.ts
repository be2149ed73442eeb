/*
 * Drives the component with a `load` function whose replies succeed, fail, come late or hold no
 * record. A failed first load gives way to a failure view with a retry button, while a failed
 * reload leaves the record in place and shows a toast. The record itself lives with the parent,
 * which `show` plays by passing each update back in as `modelValue`.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { appEvents } from '@/platform/appEvents'
import { dialogs } from '@/platform/dialogs'
import LoadedRecord from './LoadedRecord.vue'

interface Essay {
  title: string
}

beforeEach(() => void vi.spyOn(console, 'warn').mockImplementation(() => {}))

function show(load: () => Promise<Essay>) {
  const view = mount(LoadedRecord<Essay>, {
    props: {
      modelValue: undefined,
      'onUpdate:modelValue': (modelValue?: Essay) => view.setProps({ modelValue }),
      load,
    },
    slots: { default: ({ record }: { record: Essay }) => record.title },
  })
  return view
}

it('shows nothing to edit before the record is there, and loads again on a tap', async () => {
  const load = vi.fn().mockRejectedValueOnce(new Error('offline'))
  const view = show(load.mockResolvedValue({ title: '我的家乡' }))
  expect(view.text()).toBe('')
  await flushPromises()
  expect(view.text()).toContain('加载失败')
  await view.get('button').trigger('click')
  await flushPromises()
  expect(view.text()).toBe('我的家乡')
})

it('keeps the record when a reload fails, and drops a stale reply', async () => {
  let answerFirst: (essay: Essay) => void = () => {}
  // The load on mounting takes this pending promise, and the reload takes the value queued below.
  // The newer reply therefore arrives first, and the older one, answered afterwards, must not
  // replace it.
  const load = vi.fn(() => new Promise<Essay>((resolve) => (answerFirst = resolve)))
  const view = show(load)
  load.mockResolvedValueOnce({ title: '春游' })
  await view.vm.reload()
  answerFirst({ title: '我的家乡' })
  await flushPromises()
  expect(view.text()).toBe('春游')

  load.mockRejectedValueOnce(new Error('offline'))
  await view.vm.reload()
  expect(view.text()).toBe('春游')
  expect(dialogs.toast?.text).toBe('刷新失败，请稍后再试')
})

it.each([null, undefined, {}])('counts the reply %j as a failure', async (reply) => {
  // These replies resolve rather than reject, so the component has to notice by itself that there
  // is no record in them.
  const view = show(vi.fn().mockResolvedValue(reply))
  expect(view.find('[aria-busy=true]').exists()).toBe(true)
  await flushPromises()
  expect(view.text()).toContain('加载失败')
})

it.each([
  { compact: false, code: 1002, heard: 1 },
  { compact: true, code: 1002, heard: 0 },
  { compact: false, code: 500, heard: 0 },
])('lists load again when a page opens for a deleted record: %o', async ({ heard, ...about }) => {
  const onMissing = vi.fn()
  const stop = appEvents.on('listsOutdated', onMissing)
  // Rejects with a plain object, whose `code` decides: 1002 is announced once, but not in compact
  // mode, and 500 is not announced at all.
  const load = () => Promise.reject({ code: about.code, msg: '内容已被删除' })
  mount(LoadedRecord, { props: { modelValue: undefined, load, compact: about.compact } })
  await flushPromises()
  // Unsubscribes before the assertion, so that a failing case leaves no listener behind for the
  // next one.
  stop()
  expect(onMissing).toHaveBeenCalledTimes(heard)
})
