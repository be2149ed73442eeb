import { requestColumnSplit } from '@/api/essays/essayPictures'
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
 * The camera's picture list for one pupil or essay. A photo is shown and saved at once; it is split
 * into columns in the background. One that fails stays, to be tried again.
 */
export function createCaptureList(
  workId: string,
  { limit, notify, keepsUploaded }: Options,
): PictureList {
  /** Photos whose failure was shown; without a network, their retries fail too. */
  const told = new Set<string>()
  const list = createPictureList({
    draftId: workId,
    keepsUploaded,
    prepare,
    store,
    failed(photo) {
      if (!told.has(photo.id) && notify(columnModes[modeOf(photo)].failure)) told.add(photo.id)
    },
  })
  return list

  async function prepare(path: string, photo: Picture) {
    const mode = modeOf(photo)
    const { pieces } = columnModes[mode]
    if (pieces === 1) return compressPicture(path, { quality: mode === 'ai' ? 100 : 80 })
    const bands: string[] = []
    for (const band of bandsOf(await pictureInfo(path), pieces)) {
      bands.push(await compressPicture(path, { quality: 90, ...band }))
    }
    return bands
  }

  async function store(path: string, photo: Picture) {
    const address = await presignedUpload(path, 'IMG')
    if (modeOf(photo) !== 'ai') return address
    photo.progress = 'AI识别分割中...'
    const columns = await requestColumnSplit({ imgUrl: address })
    if (!columns?.length) {
      notify('AI未识别到多栏，已使用原图')
      return address
    }
    const freeSlots = Math.max(1, limit - countPictures(list.pictures) + 1)
    const taken = columns.slice(0, freeSlots)
    const isCut = taken.length < columns.length
    notify(splitReport(columns.length, taken.length, limit), isCut ? 3000 : undefined)
    return taken
  }
}
