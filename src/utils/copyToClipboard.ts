/*
 * Copies a text and reports the outcome in a toast, so a failed copy does not reject.
 */
import { copyText } from '@/platform/clipboard'
import { toast } from '@/platform/dialogs'

export async function copyToClipboard(text: string, copied = '内容已复制到粘贴板'): Promise<void> {
  try {
    await copyText(text)
    toast(copied)
  } catch {
    toast('复制失败，请尝试手动复制内容')
  }
}
