import { readFile, writeFile } from '@/platform/files'
import type { Edit } from './edit'
import { makePicture } from './workshop'

/**
 * A new, upright JPEG file: clipped first, then turned. Rejects when the file is no picture that
 * the browser can read.
 */
export async function compressPicture(
  path: string,
  { quality, clip, rotate }: Omit<Edit, 'shortSide'> = {},
): Promise<string> {
  const picture = await makePicture(() => readFile(path), { quality, clip, rotate })
  const name = path.slice(path.lastIndexOf('/') + 1).replace(/\.[^.]*$/, '')
  return writeFile('tmp', `${name}.jpg`, picture)
}
