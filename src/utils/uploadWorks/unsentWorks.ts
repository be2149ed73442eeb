import type { UploadWorkItem } from '@/api/essays/essays'
import { storage } from '@/platform/storage'
import { cameraId, discardPictures, movePictures, picturesOf } from '@/utils/pictures/pictureList'

/** The works of the open upload page. */
export const worksKey = 'imgList'
/** The works of the camera on top of that page; removed once the camera has returned them. */
export const cameraWorksKey = `${worksKey}Camera`
/** The grading standard of the open upload page. */
export const standardKey = 'questionZw'
const laterKey = 'unsentWorks'

/** Works that were prepared and not sent, with the grading standard that belongs to them. */
export interface UnsentWorks {
  works: UploadWorkItem[]
  standard?: unknown
}

/**
 * Collects the works left by earlier upload pages and cameras. They move to a key of their own, so
 * that the page that opens now can store its own list.
 */
export function collectUnsentWorks(): UnsentWorks {
  const fromCamera = storage.get<UploadWorkItem[]>(cameraWorksKey) ?? []
  const fromPage = storage.get<UploadWorkItem[]>(worksKey) ?? []
  const later = storage.get<UnsentWorks>(laterKey)
  const isNew = fromCamera.length > 0 || fromPage.length > 0
  const unsent = {
    // The camera's copy of a work comes first, because it is newer than the page's.
    works: uniqueById([...fromCamera, ...fromPage, ...(later?.works ?? [])]),
    standard: isNew ? storage.get(standardKey) : later?.standard,
  }
  if (storeUnsentWorks(unsent)) {
    for (const { _id } of fromCamera) movePictures(cameraId(_id), _id)
    storage.remove(cameraWorksKey)
    storage.remove(worksKey)
  }
  return unsent
}

/** Takes the works that a camera left for the open page, once all their pictures are uploaded. */
export function takeCameraWorks(): UploadWorkItem[] {
  const works = storage.get<UploadWorkItem[]>(cameraWorksKey) ?? []
  const ids = works.map(({ _id }) => cameraId(_id))
  if (ids.some((id) => picturesOf(id).some(({ status }) => status !== 'success'))) return []
  discardPictures(ids)
  storage.remove(cameraWorksKey)
  return works
}

const uniqueById = (works: UploadWorkItem[]) =>
  works.filter(({ _id }, place) => works.findIndex((work) => work._id === _id) === place)

export function storeUnsentWorks(unsent: UnsentWorks): boolean {
  if (unsent.works.length) return storage.set(laterKey, unsent)
  storage.remove(laterKey)
  return true
}

export function discardUnsentWorks({ works }: UnsentWorks) {
  storage.remove(laterKey)
  discardPictures(works.map(({ _id }) => _id))
}
