import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import { fileNameFromUrl, repairFileName } from '@/components/upload/UploadFile/fileNames'

const editable: Record<string, AttachFile['type']> = {
  IMAGE: 'IMAGE',
  AUDIO: 'AUDIO',
  VIDEO: 'VIDEO',
  ELECTRONIC_FILE: 'ELECTRONIC_FILE',
  FILE: 'ELECTRONIC_FILE',
}

/** The attachments of a stored homework, as their editor takes them. Other types are dropped. */
export function attachmentsToEdit(files?: AttachFile[] | null): AttachFile[] {
  return (Array.isArray(files) ? files : []).flatMap((file, index) => {
    const type = editable[String(file?.type).toUpperCase()]
    if (!type || !file.url) return []
    const name = repairFileName(file.name) || fileNameFromUrl(file.url) || `附件${index + 1}`
    return { ...file, type, name }
  })
}
