import { readFile } from '@/platform/files'
import { compressPicture } from '@/platform/pictures'

/**
 * Resolves to the compressed file. On failure the caller decides whether to upload the original.
 */
export const compressImageFile = (path: string, quality = 80): Promise<string> =>
  compressPicture(path, { quality })

export async function appFileToBuffer(path: string): Promise<ArrayBuffer> {
  if (isFolder(path)) throw new Error('not a file')
  return (await readFile(path)).arrayBuffer()
}

const isFolder = (path: string) => /^[a-z]+\/?$/.test(path)
