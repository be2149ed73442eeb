import { openFilePicker } from '@/platform/fileInput'
import { writeFile } from '@/platform/files'
import { deviceInfo } from '@/platform/runtime'

export interface PickedDocument {
  path: string
  name: string
  size: number
}

/**
 * Opens the phone's document picker; empty when it is cancelled. Phones may return more files, and
 * other types, than requested. A browser's picker shows no title.
 */
export async function chooseDocuments({
  count,
  types,
}: {
  title?: string
  count: number
  /** Extensions. */
  types: string[]
}): Promise<PickedDocument[]> {
  // Android filters by media type, not by extension, and would hide files received in a chat.
  const accept = deviceInfo().platform === 'android' ? '' : types.map((type) => `.${type}`).join()
  const files = await openFilePicker({ accept, multiple: count > 1 })
  return Promise.all(
    files.map(async (file) => ({
      path: await writeFile('tmp', file.name, file),
      name: file.name,
      size: file.size,
    })),
  )
}
