import { watch } from 'vue'
import { requestColumnSplit } from '@/api/essays/essayPictures'
import { removeFile } from '@/platform/files'
import { compressPicture, pictureInfo } from '@/platform/pictures'
import { createPictureList, type Picture, type PictureList } from '@/utils/pictures/pictureList'
import { presignedUpload } from '@/utils/upload/presignedUpload'
import { bandsOf, columnModes, countPictures, modeOf, splitReport } from './columnModes'

interface Options {
  limit: number
  /** Shows a toast if the camera is on the screen, and returns whether it is. */
  notify: (text: string, duration?: number) => boolean
  /** See `createPictureList`. */
  keepsUploaded?: boolean
}

/**
 * The camera's picture list for one pupil or essay. A photo is shown and saved at once; splitting
 * it into columns happens in the background, and the results take its position.
 */
export function createCaptureList(
  workId: string,
  { limit, notify, keepsUploaded }: Options,
): PictureList {
  const list = createPictureList({ draftId: workId, prepare, store, keepsUploaded })
  const takenBefore = new Set(list.pictures.map(({ id }) => id))
  /** Photos whose failure was shown; without a network, their retries fail too. */
  const told = new Set<string>()
  return list

  async function prepare(path: string) {
    const photo = await photoAt(path)
    if (!photo) return undefined
    const mode = modeOf(photo)
    const { pieces } = columnModes[mode]
    const prepared = await attempt(photo, () =>
      pieces > 1
        ? cutIntoBands(photo, pieces)
        : compressPicture(path, { quality: mode === 'ai' ? 100 : 80 }),
    )
    // Sixty full-size photos would exhaust the memory.
    if (path.startsWith('tmp/')) void removeFile(path)
    return prepared
  }

  async function store(path: string) {
    const photo = (await photoAt(path))!
    return attempt(photo, async () => {
      const address = await presignedUpload(path, 'IMG')
      return modeOf(photo) === 'ai' ? splitIntoColumns(photo, address) : address
    })
  }

  async function photoAt(path: string) {
    // A restored list starts uploading before `list` is assigned.
    await Promise.resolve()
    return list.pictures.find((picture) => picture.path === path)
  }

  /** Cuts the photo into equal columns and returns the first, which replaces it. */
  async function cutIntoBands(photo: Picture, count: number) {
    const { path } = photo
    const bands: string[] = []
    for (const band of bandsOf(await pictureInfo(path), count)) {
      bands.push(await compressPicture(path, { quality: 90, ...band }))
    }
    const [first, ...others] = bands.map((band) => ({ path: band }))
    const added = insertAfter(photo, () => void list.add(others, { prepare: undefined }))
    // The original may only be removed once the other columns are saved as drafts.
    await until(() =>
      list.pictures
        .filter((picture) => added.includes(picture))
        .every(({ draft, status }) => draft || status !== 'uploading'),
    )
    photo.name = ''
    return first.path
  }

  /**
   * Has the service split the photo. Returns the first column's URL, or the photo's if none is
   * found.
   */
  async function splitIntoColumns(photo: Picture, address: string) {
    photo.progress = 'AI识别分割中...'
    const columns = await requestColumnSplit({ imgUrl: address })
    if (!list.pictures.includes(photo)) return address
    if (!columns?.length) {
      notify('AI未识别到多栏，已使用原图')
      return address
    }
    const freeSlots = Math.max(1, limit - countPictures(list.pictures) + 1)
    const [first, ...others] = columns.slice(0, freeSlots)
    insertAfter(photo, () => list.addUploaded(others))
    const taken = others.length + 1
    notify(splitReport(columns.length, taken, limit), taken < columns.length ? 3000 : undefined)
    return first
  }

  /**
   * Moves what `add` appends to just after the photo and returns it; empty if the photo was
   * deleted.
   */
  function insertAfter({ id }: Picture, add: () => void) {
    const ids = list.pictures.map((picture) => picture.id)
    const index = ids.indexOf(id) + 1
    if (!index) return []
    add()
    const added = list.pictures.slice(ids.length)
    ids.splice(index, 0, ...added.map((picture) => picture.id))
    list.reorder(ids)
    return added
  }

  async function attempt<T>(photo: Picture, job: () => Promise<T>) {
    const mode = modeOf(photo)
    delete photo.progress
    try {
      return await job()
    } catch (error) {
      const isNews = list.pictures.includes(photo) && !told.has(photo.id)
      if (isNews && notify(columnModes[mode].failure)) {
        told.add(photo.id)
        // The teacher takes a page again that could not be split. After a restart it may no longer
        // be at hand: its photo stays, to be retried.
        if (mode !== 'single' && !takenBefore.has(photo.id)) list.remove(photo.id)
      }
      throw error
    }
  }
}

function until(isTrue: () => boolean) {
  return new Promise<void>((resolve) => {
    const stop = watch(isTrue, (now) => now && queueMicrotask(end), { immediate: true })
    function end() {
      stop()
      resolve()
    }
  })
}
