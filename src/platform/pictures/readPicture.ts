import { isFilePath, readFile } from '@/platform/files'

/** The bytes of a picture, given its path or its address. */
export async function readPicture(address: string): Promise<Blob> {
  if (isFilePath(address)) return readFile(address)
  const reply = await fetch(address)
  if (!reply.ok) throw new Error(`picture:fail ${reply.status}`)
  return reply.blob()
}
