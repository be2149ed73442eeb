import { readFile, writeFile } from '@/platform/files'
import type { Edit } from './edit'
import { processPicture } from './workerPool'

/**
 * Writes a new, upright JPEG file: clipped first, then rotated. Rejects when the browser cannot
 * decode the file.
 */
export async function compressPicture(
  path: string,
  { quality, clip, rotate }: Omit<Edit, 'shortSide'> = {},
): Promise<string> {
  const picture = await processPicture(() => readFile(path), { quality, clip, rotate })
  const name = path.slice(path.lastIndexOf('/') + 1).replace(/\.[^.]*$/, '')
  return writeFile('tmp', `${name}.jpg`, picture)
}
