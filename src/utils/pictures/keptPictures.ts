import { listFiles, removeFile } from '@/platform/files'
import { storage } from '@/platform/storage'
import type { Picture } from './pictureList'

/**
 * Pictures that are not stored yet survive a closed app: the photos as files in `drafts/`, their
 * order and state under a key for each piece of work.
 */
const keyOf = (workId: string) => `unsentPictures_${workId}`

export function readKept(workId: string): Picture[] {
  const pictures = storage.get<Picture[]>(keyOf(workId)) ?? []
  // Of the files that they had, only the drafts are still there.
  return pictures
    .filter(({ status, draft }) => status === 'success' || draft)
    .map((picture) => ({ ...picture, path: picture.draft ?? '' }))
}

export function keep(workId: string, pictures: Picture[]) {
  if (pictures.length) storage.set(keyOf(workId), pictures)
  else storage.remove(keyOf(workId))
}

export function removeDrafts(pictures: Picture[]) {
  for (const { draft } of pictures) if (draft) removeFile(draft).catch(() => {})
}

/** Of pictures that are stored or deleted: a batch of photos would fill the memory. */
export function removeFiles(pictures: Picture[]) {
  removeDrafts(pictures)
  for (const { path } of pictures) if (path.startsWith('tmp/')) void removeFile(path)
}

/** When the teacher changes: nobody else on this phone may find them. */
export async function removeAllDrafts() {
  const paths = await listFiles('drafts').catch(() => [])
  await Promise.all(paths.map((path) => removeFile(path).catch(() => {})))
}
