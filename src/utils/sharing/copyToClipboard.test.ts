import { expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { copyToClipboard } from './copyToClipboard'

it.each([
  ['the browser copies it', true, '全文已复制'],
  ['the browser refuses', false, '复制失败，请尝试手动复制内容'],
])('%s', async (_, accepts, notice) => {
  const written = accepts ? Promise.resolve() : Promise.reject(new Error('NotAllowedError'))
  vi.spyOn(navigator.clipboard, 'writeText').mockReturnValue(written)
  await copyToClipboard('春天来了', '全文已复制')
  expect(dialogs.toast?.text).toBe(notice)
})
