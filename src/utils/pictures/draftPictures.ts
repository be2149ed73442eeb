import { listFiles, removeFile } from '@/platform/files'
import { draftKey } from '@/platform/drafts'
import type { Picture } from './pictureList'

/**
 * Pictures that are not uploaded yet survive a closed app: the photos as files in `drafts/`, their
 * order and state under one storage key for each work.
 */
const keyOf = (workId: string) => draftKey<Picture[]>(`unsentPictures_${workId}`)

export function readDraftPictures(workId: string): Picture[] {
  const pictures = keyOf(workId).get() ?? []
  // Temporary files are gone after a restart; only the draft files remain.
  return pictures
    .filter(({ status, draft }) => status === 'success' || draft)
    .map((picture) => ({ ...picture, path: picture.draft ?? '' }))
}

export function writeDraftPictures(workId: string, pictures: Picture[]) {
  if (pictures.length) keyOf(workId).set(pictures)
  else keyOf(workId).remove()
}

export function removeDrafts(pictures: Array<Pick<Picture, 'draft'>>) {
  for (const { draft } of pictures) if (draft) removeFile(draft).catch(() => {})
}

/**
 * Removes the local files of uploaded or deleted pictures, which would otherwise fill the memory.
 */
export function removeFiles(pictures: Array<Pick<Picture, 'path' | 'draft'>>) {
  removeDrafts(pictures)
  for (const { path } of pictures) if (path.startsWith('tmp/')) void removeFile(path)
}

/** Called when the teacher changes, so that the next one cannot see these photos. */
export async function removeAllDrafts() {
  const paths = await listFiles('drafts').catch(() => [])
  await Promise.all(paths.map((path) => removeFile(path).catch(() => {})))
}
