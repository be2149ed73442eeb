import { getUploadAddress } from '@/api/upload/storage'
import { readFile } from '@/platform/files'
import { request } from '@/platform/http'
import { suffixOf } from './suffixOf'
import { checkUploadStatus } from './uploadToOss'

/** The upload used by the cameras: a PUT to a URL that is presigned for this one file. */
export async function presignedUpload(path: string, fileType: 'IMG' | 'FILE'): Promise<string> {
  const { uploadUrl, contentType, fileUrl } = await getUploadAddress(fileType, suffixOf(path))
  const bytes = await readFile(path)
  if (!bytes.size) throw new Error('读取文件为空')
  // Bypasses the API client, so that the session token is not sent to the storage host.
  const { status } = await request({
    method: 'PUT',
    url: uploadUrl,
    headers: { 'content-type': contentType },
    bytes,
    replyType: 'text',
  })
  checkUploadStatus(status)
  return fileUrl
}
