import { copyText } from '@/platform/clipboard'
import { askModal, showLoading, toast } from '@/platform/dialogs'
import { openDocument } from '@/platform/documents'
import { writeFile } from '@/platform/files'
import { download } from '@/platform/http'
import { isFile } from './downloadUtils'
import { onThisPage } from './onThisPage'

/**
 * Opens a document that teachers fill in or print. Where that fails, its address can be opened
 * elsewhere.
 */
export async function openTemplate(url: string, name: string) {
  const address = new URL(url).href
  const opening = open(address, name)
  try {
    // Begun during the tap: later, Safari refuses to copy.
    await copyText(opening.then(nothingToCopy, () => address))
  } catch {
    return
  }
  await askModal({
    title: '提示',
    content: '链接已复制到粘贴板，可将链接打开到任意浏览器下载',
    confirmText: '知道啦',
    showCancel: false,
  })
}

/** Rejects when there is nothing to open, unless the teacher has left. */
const open = (address: string, name: string) =>
  onThisPage(async (isHere) => {
    showLoading('下载中...')
    const path = await save(address, name).catch((error) => {
      if (!isHere()) return
      toast('下载失败')
      throw error
    })
    if (!path || !isHere()) return
    await openDocument(path)
    toast('文件已打开')
  })

function nothingToCopy(): never {
  throw new Error('The template is open')
}

async function save(address: string, name: string) {
  const reply = await download({ url: address })
  if (!(await isFile(reply))) throw new Error('The reply is not a file')
  return writeFile('tmp', name, reply.body)
}
