/*
 * Checks that `run` takes one action at a time and shows its failure, that a missing record makes
 * lists reload, and that `uncovered` waits while another page lies on top. The tests set the
 * timing themselves, by promises that they reject and pages that they open, close or unmount.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import { effectScope } from 'vue'
import { appEvents } from '@/platform/appEvents'
import { dialogs } from '@/platform/dialogs'
import { goBack, openPage } from '@/platform/pages'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { openTestPage } from '@/testSupport'
import { useBusy } from './useBusy'

it('runs one action at a time, and shows why one failed', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const scope = effectScope()
  const { busy, run } = scope.run(useBusy)!
  let fail: (reason: unknown) => void = () => {}
  const save = vi.fn(() => new Promise((_, reject) => (fail = reject)))

  const first = run(save, '保存失败')
  // Resolves while the first run is still pending, without calling `save`. If it queued instead,
  // the test would hang here.
  await run(save, '保存失败')
  expect(save).toHaveBeenCalledOnce()
  fail({ code: 500, msg: '名称已存在' })
  await first
  expect([busy.value, dialogs.toast?.text]).toEqual([false, '名称已存在'])

  const second = run(save, '保存失败')
  fail(new Error('offline'))
  await second
  expect(dialogs.toast?.text).toBe('保存失败')

  const third = run(save, '没有离开')
  // Once the scope has ended, a failure shows nothing: the toast below is still that of the second
  // run.
  scope.stop()
  fail(new Error('offline'))
  await third
  expect(dialogs.toast?.text).toBe('保存失败')
})

it('has the lists load again when a record turns out to be gone', async () => {
  const reload = vi.fn()
  onTestFinished(appEvents.on('listsOutdated', reload))
  const { run } = effectScope().run(useBusy)!
  // Only this failure says that the record is gone. The next one must not raise the event, hence
  // one reload for two failures.
  await run(() => Promise.reject({ code: 1002, msg: '作文不存在或已被删除' }), '重批失败')
  await run(() => Promise.reject({ code: 500 }), '重批失败')
  expect(reload).toHaveBeenCalledOnce()
})

it('goes on with a covered page when the teacher returns to it, and with a closed one at once', async () => {
  await openTestPage('/pages/index/index')
  const open = (name: string) => {
    let isUncovered = () => Promise.resolve(true)
    const setup = () => {
      isUncovered = useBusy().uncovered
      return () => null
    }
    // Ties the component to the page that is on top now. Both components thus belong to the index
    // page, and the page opened later covers them both.
    const view = mount({ setup }, { global: { provide: { [pageKey as symbol]: topPage() } } })
    return { view, end: () => isUncovered().then((isOpen) => ended.push(`${name} ${isOpen}`)) }
  }
  const ended: string[] = []
  const [form, closed] = [open('form'), open('closed')]
  await openPage('/pages/zw/index?id=1')
  void form.end()
  void closed.end()
  await flushPromises()
  expect(ended).toEqual([])
  closed.view.unmount()
  await flushPromises()
  expect(ended).toEqual(['closed false'])
  await goBack()
  expect(ended).toEqual(['closed false', 'form true'])
})
