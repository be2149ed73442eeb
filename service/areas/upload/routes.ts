/*
 * Signs uploads to the file storage, either as a form or as a PUT request. Both routes check the
 * format first, so nothing is signed for a suffix that its kind of file doesn't allow.
 */
import type { FileKind, NewFile } from '@/api/upload/storage'
import type { Fields } from '@service/core/http/declaredCalls'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { signForm, signPut } from '@service/core/storage/signing'
import { route } from '@service/school/route'

const pictures = ['jpg', 'jpeg', 'png', 'webp', 'gif', 'bmp', 'heic']
const documents = ['pdf', 'doc', 'docx', 'ppt', 'pptx', 'xls', 'xlsx', 'txt', 'md', 'csv']

const suffixes: Record<FileKind, string[]> = {
  IMG: pictures,
  FILE: [...documents, ...pictures],
  // The formats that phones and browsers record.
  AUDIO: ['mp3', 'm4a', 'aac', 'wav', 'amr', 'ogg', 'webm', 'mp4'],
  VIDEO: ['mp4', 'mov', 'm4v', 'webm', '3gp', 'avi', 'mkv'],
}

export const uploadRoutes = [
  route('POST', '/user/auth/oss/generate_signature/app', (call) =>
    signForm(call, checkSuffix(call.body)),
  ),

  route('POST', '/user/auth/oss/presignUrl/v3', (call) => signPut(call, checkSuffix(call.body))),
]

function checkSuffix({ fileType, suffix }: Fields<NewFile>): string {
  // A map finds only the listed kinds; indexing the object would also find inherited names such as
  // "constructor".
  const known = new Map(Object.entries(suffixes)).get(text(fileType))
  // "JPG" passes as "jpg", and the lower-case form is what gets signed.
  const wanted = text(suffix).toLowerCase()
  if (!known?.includes(wanted)) throw new Refusal(400, '不支持该文件格式')
  return wanted
}
