import { onScopeDispose, shallowReactive, shallowRef, watch } from 'vue'
import type { UploadWorkItem } from '@/api/essays/essays'
import { createCaptureList } from '@/components/capture/captureList'
import type { StorageKey } from '@/platform/storage'
import { generateLocalId } from '@/utils/lists/localId'
import {
  cameraId,
  discardPictures,
  uploadedPictures,
  type PictureList,
} from '@/utils/pictures/pictureList'
import { cameraWorksKeyOf, worksKeyOf } from '@/utils/uploadWorks/storageKeys'

export interface CameraEssay {
  _id: string
  name: string
  list: PictureList
}

interface Options {
  /** The storage key of the opener's works. */
  storageKey: string
  /** The index of the work to start at. */
  position: number
  /** The maximum number of pictures per essay. */
  limit: number
  notify: (text: string, duration?: number) => boolean
}

/**
 * The camera's essays. They are stored as a draft at every change until they are returned to the
 * opener, so that a crash in the middle of a stack loses nothing.
 */
export function useCameraEssays({ storageKey, position, ...capture }: Options) {
  const draftKey = cameraWorksKeyOf(storageKey)
  const openerWorks = readWorks(worksKeyOf(storageKey))
  const restored = readWorks(draftKey)
  // Resume the draft of a closed camera, and add the opener's other works: the opener deletes any
  // work that is not returned.
  const ids = new Set(restored.map(({ _id }) => _id))
  const works = [...restored, ...openerWorks.filter(({ _id }) => !ids.has(_id))]

  const essays = shallowReactive(works.length ? works.map(open) : [open(newWork())])
  const current = shallowRef(essays[restored.length ? restored.length - 1 : position] ?? essays[0])
  const takenBefore = new Set(restored.length ? essays.flatMap(idsOfPictures) : [])

  const stopSavingDraft = watch(() => essays.map(toWork), saveDraft, { flush: 'sync' })
  onScopeDispose(() => essays.forEach(({ list }) => list.close()))

  function open({ _id, name, userImgAnswerList }: UploadWorkItem): CameraEssay {
    const list = createCaptureList(cameraId(_id), capture)
    // A list that was restored with pending uploads already contains all its pictures.
    if (!list.pictures.length) list.addUploaded(userImgAnswerList.map(({ imgUrl }) => imgUrl))
    return { _id, name, list }
  }

  function saveDraft(now: UploadWorkItem[]) {
    // Without pictures there is nothing that the opener lacks.
    if (essays.some(({ list }) => list.pictures.length)) draftKey.set(now)
    else draftKey.remove()
  }

  function add() {
    current.value = open(newWork())
    essays.push(current.value)
  }

  function remove(essay: CameraEssay) {
    essays.splice(essays.indexOf(essay), 1)
    current.value = essays[essays.length - 1]
    discardEssay(essay)
  }

  /** Discards the photos of this visit. Those restored from an earlier draft stay in the draft. */
  function discard() {
    for (const { list } of essays) {
      for (const { id } of [...list.pictures]) if (!takenBefore.has(id)) list.remove(id)
    }
    end(essays.filter(({ list }) => list.pictures.length))
  }

  /** Ends the camera session; only the essays in `rest` stay in the draft. */
  function end(rest: CameraEssay[] = []) {
    stopSavingDraft()
    if (rest.length) draftKey.set(rest.map(toWork))
    else draftKey.remove()
    for (const essay of essays) if (!rest.includes(essay)) discardEssay(essay)
  }

  return { essays, current, add, remove, discard, end }
}

const idsOfPictures = ({ list }: CameraEssay) => list.pictures.map(({ id }) => id)

function discardEssay({ _id, list }: CameraEssay) {
  // Removed one by one, so that their pending uploads are cancelled.
  for (const { id } of [...list.pictures]) list.remove(id)
  discardPictures([cameraId(_id)])
}

const newWork = (): UploadWorkItem => ({ _id: generateLocalId(), name: '', userImgAnswerList: [] })

export const toWork = ({ _id, name, list }: CameraEssay): UploadWorkItem => ({
  _id,
  name,
  userImgAnswerList: uploadedPictures(list.pictures),
})

/** The key's name comes from the page's address: anything may be stored under it. */
function readWorks(key: StorageKey<UploadWorkItem[]>): UploadWorkItem[] {
  const works = key.get()
  return Array.isArray(works) ? works : []
}
