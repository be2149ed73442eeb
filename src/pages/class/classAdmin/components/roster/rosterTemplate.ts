/*
 * Downloads the template, checks that the reply is a file, writes it to temporary storage and
 * opens it. The outcome is inverted for the clipboard: an opened document makes the copy fail, and
 * a failed step supplies the address.
 */
import { contentUrl } from '@/config/contentFiles'
import { copyText } from '@/platform/clipboard'
import { askModal, toast, withLoading } from '@/platform/dialogs'
import { openDocument } from '@/platform/documents'
import { writeFile } from '@/platform/files'
import { download } from '@/platform/http'
import { isFile } from '@/utils/exports/downloadUtils'

const address = new URL(contentUrl('xcx/class/template/学生名单模板(2).xlsx')).href

/** Opens the spreadsheet to fill in. Where that fails, its address can be opened elsewhere. */
export async function openRosterTemplate() {
  const opening = openTemplate()
  try {
    // Begun during the tap: later, Safari refuses to copy.
    await copyText(opening.then(nothingToCopy, () => address))
  } catch {
    // Reached when the document has opened, since `nothingToCopy` rejects the copy, and also when
    // copying itself fails. Either way no address was copied, so the message below must not
    // appear.
    return
  }
  await askModal({
    title: '提示',
    content: '链接已复制到粘贴板，可将链接打开到任意浏览器下载',
    confirmText: '知道啦',
    showCancel: false,
  })
}

async function openTemplate() {
  const path = await withLoading('下载中...', downloadTemplate).catch((error) => {
    toast('下载失败')
    throw error
  })
  await openDocument(path)
  toast('文件已打开')
}

function nothingToCopy(): never {
  throw new Error('The template is open')
}

async function downloadTemplate() {
  const reply = await download({ url: address })
  if (!(await isFile(reply))) throw new Error('The reply is not a file')
  return writeFile('tmp', '学生名单模板.xlsx', reply.body)
}
