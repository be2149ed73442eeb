import { copyText } from '@/platform/clipboard'
import { toast } from '@/platform/dialogs'

/** Resolves to whether the text was copied; a toast shows either outcome. */
export async function copyToClipboard(
  text: string,
  copied = '内容已复制到粘贴板',
): Promise<boolean> {
  try {
    await copyText(text)
    toast(copied)
    return true
  } catch {
    toast('复制失败，请尝试手动复制内容')
    return false
  }
}
