/*
 * Drives the uploader from shooting or picking to the stored picture, with camera, album,
 * compression and upload mocked. It runs in an effect scope instead of a component, and the scope
 * is stopped after each test. Stubbed uploads gather in `calls` and finish when a test accepts
 * them, so the page can be changed while a picture is on its way.
 */
import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { dialogs, hideLoading, showLoading } from '@/platform/dialogs'
import { writeFile } from '@/platform/files'
import { interceptBack } from '@/platform/pages/backButton'
import * as pictures from '@/platform/pictures'
import * as runtime from '@/platform/runtime'
import { stubUploads } from '@/testSupport'
import * as oss from '@/utils/upload/uploadToOss'
import { usePictureUpload } from './usePictureUpload'

let scope: EffectScope
beforeEach(() => {
  scope = effectScope()
  // Returning the same path means that the original is uploaded.
  vi.spyOn(pictures, 'compressPicture').mockImplementation(async (path) => path)
})
afterEach(() => scope.stop())

const photo = async () => ({
  path: await writeFile('tmp', 'a.jpg', new Blob(['photo'])),
  name: 'a.jpg',
  size: 5,
})
/**
 * Running inside the scope ties the cleanup of the composable to it. A test names just the options
 * that it is about.
 */
const uploader = (options: Partial<Parameters<typeof usePictureUpload>[0]>) =>
  scope.run(() => usePictureUpload({ size: 1, crops: false, ...options }))!

const sheet = () => interceptBack(() => {})
/**
 * Unlike a sheet, this does not cover the page: the camera may still reopen over it, as the cases
 * below expect.
 */
const unsaved = () => interceptBack(() => {}, false)
function sending() {
  showLoading('发布中')
  return hideLoading
}

// The camera reopens unless something has come over the uploader since the first shot. A sheet
// that contains the uploader does not count as such, but once it is closed the series ends.
it.each([
  { place: 'a page', open: [], shots: 2 },
  { place: 'an edited form, which asks before it is left', open: [unsaved], shots: 2 },
  { place: 'a page with the camera of another work', open: [sheet], shots: 1 },
  { place: 'a page that is being sent', open: [sending], shots: 1 },
  { place: 'a sheet', isInSheet: true, open: [], shots: 2 },
  { place: 'a sheet that was closed', isInSheet: true, isClosed: true, open: [], shots: 1 },
])('takes $shots photos in a row on $place', async ({ isInSheet, isClosed, open, shots }) => {
  const { calls, store } = stubUploads()
  vi.spyOn(oss, 'uploadToOss').mockImplementation(store)
  const camera = vi.spyOn(pictures, 'takePicture').mockResolvedValue(undefined)
  // Just the first shot yields a photo. A second call returns nothing, as if the teacher had
  // cancelled, and so ends the series.
  camera.mockResolvedValueOnce(await photo())
  // The containing sheet is open before the uploader exists, whereas the other layers open while
  // the first photo is uploading.
  const closers = isInSheet ? [sheet()] : []
  await uploader({ size: 2, isContinuationPhoto: true }).shoot()
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  if (isClosed) closers[0]()
  closers.push(...open.map((layer) => layer()))
  // Whether to shoot again must be decided after this point, when the layers have already changed.
  calls[0].accept('stored')
  await flushPromises()
  expect(camera).toHaveBeenCalledTimes(shots)
  // These were opened outside the scope, so stopping it does not close them, and they would affect
  // the next case.
  for (const close of closers) close()
})

// With room for 6, the album is asked for 7: the one extra makes it noticeable that too many were
// chosen.
it.each([
  { isPartition: true, limit: 1 },
  { isPartition: false, limit: 7 },
])('the album is asked for $limit at most, when one by one: $isPartition', async (options) => {
  const album = vi.spyOn(pictures, 'choosePictures').mockResolvedValue([])
  await uploader({ size: 6, isPartition: options.isPartition }).pick()
  expect(album.mock.calls).toEqual([[options.limit]])
})

it.each([
  { isAttachment: true, together: 2 },
  { isAttachment: false, together: 1 },
])(
  'uploads $together at a time; attachments: $isAttachment',
  async ({ isAttachment, together }) => {
    const { calls, store } = stubUploads()
    vi.spyOn(oss, 'uploadToOss').mockImplementation(store)
    vi.spyOn(pictures, 'choosePictures').mockResolvedValue([await photo(), await photo()])
    await uploader({ size: 6, isAttachment }).pick()
    await vi.waitFor(() => expect(calls).toHaveLength(together))
    // The first check can pass before a surplus upload has started, so the count is taken again
    // once everything has settled.
    await flushPromises()
    expect(calls).toHaveLength(together)
  },
)

it('keeps a picture that is on its way when the page sets the others', async () => {
  const { calls, store } = stubUploads()
  vi.spyOn(oss, 'uploadToOss').mockImplementation(store)
  vi.spyOn(pictures, 'takePicture').mockResolvedValue(await photo())
  const { list, shoot, setData, addUploaded } = uploader({ size: 6 })
  addUploaded(['one', 'two'])
  await shoot()
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  // The page names neither `one` nor the photo on its way, yet just `one` may go: the photo keeps
  // its place and receives its URL below.
  setData([{ imgUrl: 'two' }])
  calls[0].accept('three')
  await flushPromises()
  expect(list.pictures.map(({ url }) => url)).toEqual(['two', 'three'])
})

it.each([
  { picture: 'a page to grade', isAttachment: false, isComputer: true, quality: [90] },
  { picture: 'an attachment', isAttachment: true, isComputer: false, quality: [80] },
  { picture: 'an attachment on a computer', isAttachment: true, isComputer: true, quality: [] },
])('compresses $picture as it is needed', async ({ isAttachment, isComputer, quality }) => {
  vi.spyOn(runtime, 'isDesktop').mockReturnValue(isComputer)
  vi.spyOn(oss, 'uploadToOss').mockResolvedValue('stored')
  vi.spyOn(pictures, 'takePicture').mockResolvedValue(await photo())
  const { list, shoot, choose } = uploader({ isAttachment })
  await shoot()
  await vi.waitFor(() => expect(list.pictures[0].status).toBe('success'))
  const compressed = vi.mocked(pictures.compressPicture).mock.calls
  // There is one entry per compression, so the empty list stands for a picture that is not
  // compressed at all.
  expect(compressed.map(([, options]) => options?.quality)).toEqual(quality)

  // An attachment's limit is told before the menu.
  void choose()
  await flushPromises()
  expect(dialogs.actions === undefined).toBe(isAttachment)
  if (isAttachment) expect(dialogs.toast?.text).toBe('最多可以上传 1 张图片')
  // Dismisses the menu, if there is one, so that the call to `choose` is not left waiting.
  dialogs.actions?.answer(undefined)
})
