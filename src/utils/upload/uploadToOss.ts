import { getUploadForm, type FileKind, type OssPostPolicy } from '@/api/upload/storage'
import { readFile } from '@/platform/files'
import { upload } from '@/platform/http'

/**
 * Uploads a local file to object storage and returns its URL; the service accepts only such URLs.
 * `tries` is the maximum number of attempts.
 */
export async function uploadToOss(
  path: string,
  kind: FileKind,
  suffix: string,
  tries: 1 | 3 = 1,
  onProgress?: (percent: number) => void,
): Promise<string> {
  const file = await readFile(path)
  // Object storage would accept an empty file, and the teacher would notice only after grading.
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
      // Monitoring identifies this failure by this exact text.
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
  checkUploadStatus(status)
}

export function checkUploadStatus(status: number) {
  if (status !== 200 && status !== 204) throw new Error(`OSS上传失败，状态码: ${status}`)
}
