import type { UploadWorkItem } from '@/api/essays/essays'
import type { GradingStandard } from '@/api/questions/questions'
import { userKey } from '@/platform/storage'
import { cameraId, discardPictures, movePictures, picturesOf } from '@/utils/pictures/pictureList'
import { cameraWorksKey, standardKey, worksKey } from './storageKeys'

/** Works that were prepared and not sent, with the grading standard that belongs to them. */
export interface UnsentWorks {
  works: UploadWorkItem[]
  standard?: GradingStandard
}

const unsentKey = userKey<UnsentWorks>('unsentWorks')

/**
 * Collects the works left by earlier upload pages and cameras. They move to a key of their own, so
 * that the page that opens now can store its own list.
 */
export function collectUnsentWorks(): UnsentWorks {
  const fromCamera = cameraWorksKey.get() ?? []
  const fromPage = worksKey.get() ?? []
  const later = unsentKey.get()
  const isNew = fromCamera.length > 0 || fromPage.length > 0
  const unsent = {
    // The camera's copy of a work comes first, because it is newer than the page's.
    works: uniqueById([...fromCamera, ...fromPage, ...(later?.works ?? [])]),
    standard: isNew ? standardKey.get() : later?.standard,
  }
  if (storeUnsentWorks(unsent)) {
    for (const { _id } of fromCamera) movePictures(cameraId(_id), _id)
    cameraWorksKey.remove()
    worksKey.remove()
  }
  return unsent
}

/** Takes the works that a camera left for the open page, once all their pictures are uploaded. */
export function takeCameraWorks(): UploadWorkItem[] {
  const works = cameraWorksKey.get() ?? []
  const ids = works.map(({ _id }) => cameraId(_id))
  if (ids.some((id) => picturesOf(id).some(({ status }) => status !== 'success'))) return []
  discardPictures(ids)
  cameraWorksKey.remove()
  return works
}

const uniqueById = (works: UploadWorkItem[]) =>
  works.filter(({ _id }, place) => works.findIndex((work) => work._id === _id) === place)

export function storeUnsentWorks(unsent: UnsentWorks): boolean {
  if (unsent.works.length) return unsentKey.set(unsent)
  unsentKey.remove()
  return true
}

export function discardUnsentWorks({ works }: UnsentWorks) {
  unsentKey.remove()
  discardPictures(works.map(({ _id }) => _id))
}
