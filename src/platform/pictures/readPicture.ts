import { isFilePath, readFile } from '@/platform/files'

/** The bytes of a picture, given its path or its address. */
export async function readPicture(address: string): Promise<Blob> {
  if (isFilePath(address)) return readFile(address)
  // Storage lets a page read a picture only if the request asks for it. An `<img>` doesn't, and may
  // have left such a copy in the cache.
  const reply = await fetch(address).catch(() => fetch(address, { cache: 'reload' }))
  if (!reply.ok) throw new Error(`picture:fail ${reply.status}`)
  return reply.blob()
}
