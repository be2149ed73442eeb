import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import { toast, withLoading } from '@/platform/dialogs'
import { openDocument } from '@/platform/documents'
import { writeFile } from '@/platform/files'
import { download } from '@/platform/http'
import { fileNameOf, isStored } from './attachFiles'

/** `failed` is shown when it cannot be opened; without it, nothing is. */
export async function openAttachedDocument({ url, name }: AttachFile, failed = '') {
  try {
    const path = isStored(url) ? await withLoading('加载中...', () => fetchFile(url)) : url
    await openDocument(path, { title: name })
  } catch (error) {
    console.warn('A document was not opened:', error)
    if (failed) toast(failed)
  }
}

async function fetchFile(url: string): Promise<string> {
  const { status, body } = await download({ url })
  if (status !== 200) throw new Error(`status ${status}`)
  // The viewer goes by the extension, which the name may lack.
  return writeFile('tmp', fileNameOf(url) || 'file', body)
}
