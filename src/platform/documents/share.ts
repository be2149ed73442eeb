import { readFile } from '@/platform/files'
import { extensionOf, fileTypes } from './fileTypes'

/**
 * Opens the system share sheet for a file. Where it cannot be shared, this rejects, or else saves the
 * file with `orSave`. Rejects when the user's tap is too long ago: browsers then refuse to share.
 */
export async function shareFile(path: string, { orSave = false } = {}): Promise<void> {
  const file = await typedFile(path)
  const data = { files: [file] }
  function giveUp(error: unknown) {
    if (!orSave) throw error
    saveFile(file)
  }
  if (!navigator.canShare?.(data)) return giveUp(new Error('share:fail not supported'))
  if (navigator.userActivation?.isActive === false) throw new Error('share:fail no tap')
  try {
    await navigator.share(data)
  } catch (error) {
    if (!isCancelled(error)) giveUp(error)
  }
}

/** Opens the system share sheet for a link; rejects where there is none. */
export async function shareLink(link: { title: string; url: string }): Promise<void> {
  if (!navigator.share) throw new Error('share:fail not supported')
  try {
    await navigator.share(link)
  } catch (error) {
    if (!isCancelled(error)) throw error
  }
}

/** Saves a file to the device's downloads. */
export function saveFile(file: File): void {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = file.name
  link.click()
  // The browser reads the file after the click.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

async function typedFile(path: string) {
  const file = await readFile(path)
  const type = fileTypes[extensionOf(file.name)] ?? 'application/octet-stream'
  return new File([file], file.name, { type })
}

/** The share sheet was closed without sharing. */
const isCancelled = (error: unknown) => (error as DOMException)?.name === 'AbortError'
