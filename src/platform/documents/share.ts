import { readFile } from '@/platform/files'
import { extensionOf, fileTypes } from './fileTypes'

interface ShareOptions {
  title?: string
  /** The media type; that of the file's extension unless given. */
  type?: string
}

/**
 * Hands a file to the phone's own sharing; where there is none, or none for this kind of file, saves
 * it. Rejects when too much time has passed since the teacher's tap: browsers then share nothing.
 */
export async function shareFile(path: string, { title, type }: ShareOptions = {}): Promise<void> {
  const file = await typedFile(path, type)
  const data = { files: [file], title }
  if (!navigator.canShare?.(data)) return saveFile(file)
  if (navigator.userActivation?.isActive === false) throw new Error('share:fail no tap')
  try {
    await navigator.share(data)
  } catch (error) {
    if (!isClosed(error)) saveFile(file)
  }
}

/** Offers an address to the phone's own sharing; rejects where there is none. */
export async function shareLink(link: { title: string; url: string }): Promise<void> {
  if (!navigator.share) throw new Error('share:fail not supported')
  try {
    await navigator.share(link)
  } catch (error) {
    if (!isClosed(error)) throw error
  }
}

/** Puts a file where the teacher's other apps find it. */
export function saveFile(file: File): void {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = file.name
  link.click()
  // The browser reads the file after the click.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

async function typedFile(path: string, type?: string) {
  const file = await readFile(path)
  const known = type ?? fileTypes[extensionOf(file.name)] ?? 'application/octet-stream'
  return new File([file], file.name, { type: known })
}

/** The teacher has closed the sheet without sharing. */
const isClosed = (error: unknown) => (error as DOMException)?.name === 'AbortError'
