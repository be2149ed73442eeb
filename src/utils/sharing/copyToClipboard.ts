import { copyText } from '@/platform/clipboard'
import { toast } from '@/platform/dialogs'

/**
 * Resolves to whether the text was copied; a toast shows either outcome. Pass a text that has to be
 * loaded as a promise, during the tap. Rejects only when that fails.
 */
export async function copyToClipboard(
  text: string | Promise<string>,
  copied = '内容已复制到粘贴板',
): Promise<boolean> {
  try {
    await copyText(text)
    toast(copied)
    return true
  } catch {
    await text
    toast('复制失败，请尝试手动复制内容')
    return false
  }
}
