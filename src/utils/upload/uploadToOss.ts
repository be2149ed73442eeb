import { getUploadForm, type FileKind, type OssPostPolicy } from '@/api/upload/storage'
import { readFile } from '@/platform/files'
import { upload } from '@/platform/http'

/**
 * Puts a local file into storage and gives the address at which it can be read: the service takes
 * nothing but such addresses. `tries` is how often the file may be sent.
 */
export async function uploadToOss(
  path: string,
  kind: FileKind,
  suffix: string,
  tries: 1 | 3 = 1,
  onProgress?: (percent: number) => void,
): Promise<string> {
  const file = await readFile(path)
  // Storage would take it, and the teacher would find an empty page once the work is graded.
  if (!file.size) throw new Error('读取文件为空')
  const form = await getUploadForm(kind, suffix)

  for (let attempt = 1; ; attempt += 1) {
    try {
      await post(form, file, onProgress)
      return form.fileUrl
    } catch (error) {
      if (tries === 1) throw error
      console.error('上传图片失败:', error)
      if (attempt < tries) continue
      const failure = new Error(`上传失败，已重试${tries}次`, { cause: error })
      // Known to the monitoring by this name.
      console.error('UploadImgDrag/index 组件 requestFile 重试3次后失败', failure)
      throw failure
    }
  }
}

async function post(form: OssPostPolicy, file: File, onProgress?: (percent: number) => void) {
  const { signature } = form
  const { status } = await upload({
    url: form.uploadUrl,
    file,
    fields: [
      ['key', form.keyValue],
      ['policy', signature.policy],
      ['x-oss-signature-version', signature.x_oss_signature_version],
      ['x-oss-credential', signature.x_oss_credential],
      ['x-oss-date', signature.x_oss_date],
      ['x-oss-signature', signature.signature],
      ['x-oss-security-token', signature.security_token],
      ['success_action_status', '200'],
    ],
    onProgress: onProgress && ((fraction) => onProgress(Math.round(fraction * 100))),
  })
  checkStored(status)
}

export function checkStored(status: number) {
  if (status !== 200 && status !== 204) throw new Error(`OSS上传失败，状态码: ${status}`)
}
