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
  /** Where the page that opened the camera keeps its works. */
  storageKey: string
  /** The work at which the teacher opened it. */
  position: number
  /** The most pictures of an essay. */
  limit: number
  notify: (text: string, duration?: number) => void
}

/**
 * The essays of the camera. Until they are handed back they are also in storage, at every change:
 * a phone that dies in the middle of the stack loses nothing.
 */
export function useCameraEssays({ storageKey, position, ...capture }: Options) {
  const draftKey = cameraWorksKeyOf(storageKey)
  const given = readWorks(worksKeyOf(storageKey))
  const left = readWorks(draftKey)
  // What a closed camera has left goes on. Works that it never saw must not be missing at the end:
  // the page that opened it deletes what doesn't come back.
  const ids = new Set(left.map(({ _id }) => _id))
  const works = [...left, ...given.filter(({ _id }) => !ids.has(_id))]

  const essays = shallowReactive(works.length ? works.map(open) : [open(newWork())])
  const current = shallowRef(essays[left.length ? left.length - 1 : position] ?? essays[0])
  const takenBefore = new Set(left.length ? essays.flatMap(idsOfPictures) : [])

  const stopKeeping = watch(() => essays.map(toWork), keep, { flush: 'sync' })
  onScopeDispose(() => essays.forEach(({ list }) => list.close()))

  function open({ _id, name, userImgAnswerList }: UploadWorkItem): CameraEssay {
    const list = createCaptureList(cameraId(_id), capture)
    // With any of them still on its way, the list has all its pictures itself.
    if (!list.pictures.length) list.addUploaded(userImgAnswerList.map(({ imgUrl }) => imgUrl))
    return { _id, name, list }
  }

  function keep(now: UploadWorkItem[]) {
    const isEmpty = now.length === 1 && !now[0].name && !essays[0].list.pictures.length
    if (isEmpty) draftKey.remove()
    else draftKey.set(now)
  }

  function add() {
    current.value = open(newWork())
    essays.push(current.value)
  }

  function remove(essay: CameraEssay) {
    essays.splice(essays.indexOf(essay), 1)
    current.value = essays[essays.length - 1]
    forget(essay)
  }

  /** Drops what was taken in this visit. What a closed camera had left waits for the next one. */
  function discard() {
    for (const { list } of essays) {
      for (const { id } of [...list.pictures]) if (!takenBefore.has(id)) list.remove(id)
    }
    end(essays.filter(({ list }) => list.pictures.length))
  }

  /** The teacher leaves the camera: of its essays only the `rest` stays in storage. */
  function end(rest: CameraEssay[] = []) {
    stopKeeping()
    if (rest.length) draftKey.set(rest.map(toWork))
    else draftKey.remove()
    for (const essay of essays) if (!rest.includes(essay)) forget(essay)
  }

  return { essays, current, add, remove, discard, end }
}

const idsOfPictures = ({ list }: CameraEssay) => list.pictures.map(({ id }) => id)

function forget({ _id, list }: CameraEssay) {
  // One by one, so that what is on its way stops.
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
