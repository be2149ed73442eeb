import { onScopeDispose, shallowReactive, shallowRef, watch } from 'vue'
import { createCaptureList } from '@/components/capture/captureList'
import {
  discardPictures,
  uploadedPictures,
  type Picture,
  type PictureList,
} from '@/utils/pictures/pictureList'
import { essayKind, stackKey, type CardWork } from '@/utils/uploadWorks/stacks'
import { copyWorks, newWork } from '@/utils/uploadWorks/useWorkList'

export interface CameraEssay {
  work: CardWork
  list: PictureList
}

interface Options {
  /** The name of the opener's stack. */
  name: string
  /** The index of the work to start at. */
  position: number
  /** The maximum number of pictures per essay. */
  limit: number
  notify: (text: string, duration?: number) => boolean
}

/**
 * The camera's essays. They are stored with the opener's stack at every change, where the opener
 * finds them, so that a crash in the middle of a stack loses nothing.
 */
export function useCameraEssays({ name, position, ...capture }: Options) {
  const key = stackKey(name)
  const before = key.get()
  const works = before?.works ?? []
  const camera = before?.camera ?? copyWorks(works)
  const essays = shallowReactive((camera.length ? camera : [newWork()]).map(open))
  // After a restart, the last one was being photographed.
  const isResumed = pagesOf(camera) !== pagesOf(works)
  const current = shallowRef(essays[isResumed ? essays.length - 1 : position] ?? essays[0])
  const takenBefore = new Set(essays.flatMap(({ list }) => list.pictures.map(({ id }) => id)))
  const isNew = ({ id }: Picture) => !takenBefore.has(id)

  const save = (now?: CardWork[]) =>
    key.set({ kind: essayKind, works: [], ...key.get(), camera: now })
  const stopSaving = watch(() => essays.map(toWork), save, { flush: 'sync' })
  onScopeDispose(() => essays.forEach(({ list }) => list.close()))

  function open(work: CardWork): CameraEssay {
    const list = createCaptureList(work.listId, capture)
    // A list that was restored with pending uploads already contains all its pictures.
    if (!list.pictures.length) {
      list.addUploaded(work.userImgAnswerList.map(({ imgUrl }) => imgUrl))
    }
    return { work, list }
  }

  function add() {
    current.value = open(newWork())
    essays.push(current.value)
  }

  function remove(essay: CameraEssay) {
    essays.splice(essays.indexOf(essay), 1)
    current.value = essays[essays.length - 1]
    discardPictures([essay.work.listId])
  }

  /** Whoever leaves now loses photos. */
  const hasNewPhotos = () => essays.some(({ list }) => list.pictures.some(isNew))

  /** Undoes this visit: the opener's works are as they were. */
  function discard() {
    stopSaving()
    for (const { list } of essays) {
      for (const { id } of list.pictures.filter(isNew)) list.remove(id)
    }
    if (before) save(before.camera)
    else key.remove()
  }

  return { essays, current, add, remove, hasNewPhotos, discard }
}

const toWork = ({ work, list }: CameraEssay): CardWork => ({
  ...work,
  userImgAnswerList: uploadedPictures(list.pictures),
})

const pagesOf = (works: CardWork[]) =>
  JSON.stringify(works.map(({ _id, userImgAnswerList }) => [_id, userImgAnswerList]))
