import { getUploadAddress } from '@/api/upload/storage'
import { readFile } from '@/platform/files'
import { request } from '@/platform/http'
import { suffixOf } from './suffixOf'
import { checkStored } from './uploadToOss'

/** The cameras' way into storage: the bytes go to an address made for this one file. */
export async function presignedUpload(path: string, fileType: 'IMG' | 'FILE'): Promise<string> {
  const { uploadUrl, contentType, fileUrl } = await getUploadAddress(fileType, suffixOf(path))
  const bytes = await readFile(path)
  if (!bytes.size) throw new Error('读取文件为空')
  // Not through the API client: the session token is none of the storage's business.
  const { status } = await request({
    method: 'PUT',
    url: uploadUrl,
    headers: { 'content-type': contentType },
    bytes,
    replyType: 'text',
  })
  checkStored(status)
  return fileUrl
}
