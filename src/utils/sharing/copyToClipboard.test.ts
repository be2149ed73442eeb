import { expect, it, onTestFinished, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { copyToClipboard } from './copyToClipboard'

it('hands the clipboard a text that is still loading, since Safari copies only during the tap', async () => {
  let copied: Promise<Blob> | undefined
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
  const copying = copyToClipboard(new Promise((resolve) => (arrive = resolve)), '全文已复制')
  expect(copied).toBeDefined()
  arrive('亲爱的爸爸')
  expect(await copying).toBe(true)
  expect(await (await copied)!.text()).toBe('亲爱的爸爸')
  expect(dialogs.toast?.text).toBe('全文已复制')

  await expect(copyToClipboard(Promise.reject(new Error('offline')))).rejects.toThrow('offline')
})
