import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { dialogs } from '@/platform/dialogs'
import { useBusy } from './useBusy'

it('runs one action at a time, and shows why one failed', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const scope = effectScope()
  const { busy, run } = scope.run(useBusy)!
  let fail: (reason: unknown) => void = () => {}
  const save = vi.fn(() => new Promise((_, reject) => (fail = reject)))

  const first = run(save, '保存失败')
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
  scope.stop()
  fail(new Error('offline'))
  await third
  expect(dialogs.toast?.text).toBe('保存失败')
})
