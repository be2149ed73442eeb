/*
 * Runs the capture list against simulated compression and upload, in which a file's text records
 * what was done to it and the upload returns that text as the address. One look at the addresses
 * then shows which photos were cut, compressed or left alone, and in what order. A photo goes
 * through prepare, which compresses or cuts it, and then through store, which uploads it and, in
 * the 'ai' mode, asks for a column split. The tests cover this path when it succeeds, fails, is
 * resumed from drafts or is overtaken by a deletion.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as essayPictures from '@/api/essays/essayPictures'
import { readFile, writeFile } from '@/platform/files'
import * as pictures from '@/platform/pictures'
import { storedValues } from '@/testSupport'
import {
  discardAllPictures,
  canBeSent,
  uploadedPictures,
  type ColumnMode,
} from '@/utils/pictures/pictureList'
import * as uploadModule from '@/utils/upload/presignedUpload'
import { createCaptureList } from './captureList'

/** Strings stand in for photos: a compressed one ends with "~", a band with its top offset. */
beforeEach(() => {
  // The tests build their lists under the same id, 'essay', so pictures left by one could turn up
  // in the next.
  discardAllPictures()
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // A portrait photo, so bands are cut along its height: 400 / 2 gives tops 0 and 200, and 400 /
  // 3, rounded down to 133, gives 0, 133 and 266.
  vi.spyOn(pictures, 'pictureInfo').mockResolvedValue({
    width: 300,
    height: 400,
    orientation: 'up',
  })
  vi.spyOn(pictures, 'compressPicture').mockImplementation(async (path, { clip } = {}) => {
    const photo = await (await readFile(path)).text()
    return writeFile('tmp', 'a.jpg', new Blob([clip ? `${photo}@${clip.top}` : `${photo}~`]))
  })
  vi.spyOn(uploadModule, 'presignedUpload').mockImplementation(async (path) =>
    (await readFile(path)).text(),
  )
})

/**
 * Returning true means that the camera is on the screen, so a failure counts as told and is not
 * shown again for that photo.
 */
const notify = vi.fn(() => true)
const newList = () => createCaptureList('essay', { limit: 6, notify })
const photo = async (text: string, columns: ColumnMode) => ({
  path: await writeFile('tmp', 'IMG.jpg', new Blob([text])),
  columns,
})
const addresses = (list: ReturnType<typeof newList>) =>
  uploadedPictures(list.pictures).map(({ imgUrl }) => imgUrl)
const done = (list: ReturnType<typeof newList>) =>
  vi.waitFor(() => expect(canBeSent(list.pictures)).toBe(true))

it('replaces a photo with its columns at the same position, whatever was taken meanwhile', async () => {
  const list = newList()
  const [cut, whole] = [await photo('first', 'triple'), await photo('second', 'single')]
  // Neither call is awaited, so the second photo joins the list while the first is still uncut.
  void list.add([cut])
  void list.add([whole])
  expect(list.pictures).toHaveLength(2)
  await done(list)
  expect(addresses(list)).toEqual(['first@0', 'first@133', 'first@266', 'second~'])
  // Once the bands exist, the photo that they were cut from is deleted.
  await expect(readFile(cut.path)).rejects.toThrow('missing')
})

it('keeps only as many detected columns as the limit allows, and says so', async () => {
  const list = newList()
  vi.spyOn(essayPictures, 'requestColumnSplit').mockImplementation(async ({ imgUrl }) => {
    expect(list.pictures.at(-1)?.progress).toBe('AI识别分割中...')
    return ['一', '二', '三'].map((column) => `${imgUrl}${column}`)
  })
  list.addUploaded(['a', 'b', 'c', 'd'])
  await list.add([await photo('page', 'ai')])
  // The four uploaded pictures and the page itself count as 5, so 6 - 5 + 1 = 2 columns fit: the
  // page gives up its own place to the first one.
  expect(addresses(list)).toEqual(['a', 'b', 'c', 'd', 'page~一', 'page~二'])
  expect(notify).toHaveBeenLastCalledWith('AI分割出3张，受限最多6张，已截取2张', 3000)
})

it('uses the whole photo when the service finds no columns', async () => {
  vi.spyOn(essayPictures, 'requestColumnSplit').mockResolvedValue([])
  const list = newList()
  await list.add([await photo('page', 'ai')])
  expect(addresses(list)).toEqual(['page~'])
  expect(notify).toHaveBeenCalledWith('AI未识别到多栏，已使用原图')
})

it('keeps each photo that fails, says so once, and finishes it when the network is back', async () => {
  // The mock is shared by the tests, and the calls are compared exactly below.
  notify.mockClear()
  const upload = vi.spyOn(uploadModule, 'presignedUpload').mockRejectedValue(new Error())
  const info = vi.spyOn(pictures, 'pictureInfo').mockRejectedValueOnce(new Error())
  // This rejection is not used up while uploads fail, because the split is requested after the
  // upload. It strikes in the first retry.
  const split = vi.spyOn(essayPictures, 'requestColumnSplit').mockRejectedValueOnce(new Error())
  const list = newList()
  // 'ai' and 'single' fail in the upload, 'double' already when its size is read. The toast
  // depends on the mode, not on the step that failed.
  for (const mode of ['ai', 'single', 'double'] as const) await list.add([await photo(mode, mode)])
  expect(list.pictures.map(({ status }) => status)).toEqual(['failed', 'failed', 'failed'])
  const texts = ['AI分割失败，请重试', '上传失败，请重试', '图片处理失败']
  expect(notify.mock.calls).toEqual(texts.map((text) => [text]))

  upload.mockImplementation(async (path) => (await readFile(path)).text())
  split.mockResolvedValue(['left', 'right'])
  await list.retryAll()
  // The first retry finishes two photos. The 'ai' one is uploaded but its split fails, so it keeps
  // an empty url until the second retry.
  expect(list.pictures.map(({ url }) => url)).toEqual(['', 'single~', 'double@0', 'double@200'])
  await list.retryAll()
  expect(addresses(list)).toEqual(['left', 'right', 'single~', 'double@0', 'double@200'])
  expect(info).toHaveBeenCalledTimes(2)
  // The second failure of the 'ai' photo brought no further toast.
  expect(notify.mock.calls.slice(3)).toEqual([['AI分割完成，共2张', undefined]])
})

it('resumes the drafts of a closed app, split or not', async () => {
  const draft = (text: string) => writeFile('drafts', 'IMG.jpg', new Blob([text]))
  // The path leads nowhere, so the photo has to be read from its draft.
  const left = { status: 'uploading', path: 'tmp/gone', url: '' }
  // Must be stored before the list is created, which is what resumes the drafts. The first is
  // already a band: it is neither cut nor compressed again, although its mode is still 'double'.
  storedValues.set('unsentPictures_essay', [
    { ...left, id: '1', columns: 'double', isPrepared: true, draft: await draft('ready') },
    { ...left, id: '2', columns: 'double', draft: await draft('page') },
  ])
  const list = newList()
  await done(list)
  expect(addresses(list)).toEqual(['ready', 'page@0', 'page@200'])
})

it('discards the columns of a photo that was deleted meanwhile', async () => {
  const list = newList()
  const added = list.add([await photo('page', 'double')])
  // Removed before the cutting is done; the finished bands must not bring it back.
  list.remove(list.pictures[0].id)
  await added
  expect(list.pictures).toEqual([])
})
