/*
 * Checks the toast for either outcome of a copy, and that a text still being loaded reaches the
 * clipboard before it has arrived.
 */
import { expect, it, onTestFinished, vi } from 'vitest'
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

it('hands over a text that is still loading, because Safari copies only during the tap', async () => {
  let copied: Promise<Blob> | undefined
  // An arrow function could not be called with new; this one keeps the data on the instance, where
  // write reads it.
  vi.stubGlobal('ClipboardItem', function (this: object, data: object) {
    Object.assign(this, data)
  })
  const write = async ([item]: Array<Record<string, Promise<Blob>>>) => {
    copied = item['text/plain']
    await copied
  }
  vi.stubGlobal('navigator', { clipboard: { write } })
  onTestFinished(() => void vi.unstubAllGlobals())

  let arrive!: (text: string) => void
  const copying = copyToClipboard(new Promise((resolve) => (arrive = resolve)))
  // Nothing is awaited before this check: write must have run within the call itself.
  expect(copied).toBeDefined()
  arrive('亲爱的爸爸')
  expect(await copying).toBe(true)
  expect(await (await copied)!.text()).toBe('亲爱的爸爸')

  // The catch block awaits the text again, so a failed load rejects instead of resolving to false.
  await expect(copyToClipboard(Promise.reject(new Error('offline')))).rejects.toThrow('offline')
})
