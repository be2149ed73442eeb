/*
 * Mounts the multi-file uploader with compression and the upload itself replaced, so that each
 * test decides when and how an upload ends. `open` returns helpers around one mounted component:
 * `pick` goes through the action sheet, `store` accepts one upload, and `shown` and `reports` read
 * the tiles and the emitted addresses. They depend on the `uploads` that `beforeEach` renews.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { writeFile } from '@/platform/files'
import * as pictures from '@/platform/pictures'
import { shownToast, stubUploads } from '@/testSupport'
import { cropsPickedKey } from '@/utils/pictures/cropsPicked'
import * as oss from '@/utils/upload/uploadToOss'
import UploadMultiFile from './UploadMultiFile.vue'

let uploads: ReturnType<typeof stubUploads>
beforeEach(() => {
  uploads = stubUploads()
  vi.spyOn(oss, 'uploadToOss').mockImplementation(uploads.store)
  vi.spyOn(pictures, 'compressPicture').mockImplementation(async (path) => path)
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})

const photo = async (name: string, size = 5) => ({
  path: await writeFile('tmp', name, new Blob(['photo'])),
  name,
  size,
})

function open(props = {}) {
  const uploader = mount(UploadMultiFile, { props })
  const shown = () => uploader.findAll('.tile').length
  const reports = () =>
    uploader
      .emitted<[Array<{ imgUrl: string }>]>('upload')
      ?.map(([all]) => all.map((one) => one.imgUrl))
  async function pick(...picked: pictures.PickedPicture[]) {
    // The fake album honours the limit it is given, so a test can offer more pictures than the
    // uploader asks for.
    vi.spyOn(pictures, 'choosePictures').mockImplementation(async (most) => picked.slice(0, most))
    await uploader.findAll('button').at(-1)!.trigger('click')
    // Actions count from zero, so this is the second one. It has to lead to the album, or the
    // mocked `choosePictures` is not reached.
    dialogs.actions!.answer(1)
    await flushPromises()
  }
  async function store(index: number, url: string) {
    // Expects exactly `index` + 1 calls: pictures must be stored in order, and the wait fails if a
    // later upload has started before this one is accepted.
    await vi.waitFor(() => expect(uploads.calls).toHaveLength(index + 1))
    uploads.calls[index].accept(url)
    await flushPromises()
  }
  return { uploader, shown, reports, pick, store }
}

it('uploads one picture after the other, in place of those before', async () => {
  const { uploader, shown, reports, pick, store } = open({ uploadImageList: ['old'], size: 2 })
  expect(shown()).toBe(1)
  await pick(await photo('a.heic'), await photo('b.jpg'), await photo('c.jpg'))
  await store(0, 'a')
  await store(1, 'b')
  // Each stored picture brings a report of the whole list so far. 'old' is in neither, because the
  // new pick has replaced it.
  expect([shown(), reports()]).toEqual([2, [['a'], ['a', 'b']]])

  await uploader.get('.remove-badge').trigger('click')
  expect([shown(), uploader.emitted('handleDelete')]).toEqual([1, [[]]])

  // The second photo is one byte over 10 × 1024 × 1024 = 10,485,760. It makes the whole pick fail,
  // and the picture left from before is gone as well.
  await pick(await photo('d.jpg'), await photo('e.jpg', 10_485_761))
  expect([shown(), shownToast()]).toEqual([0, '图片大小不能超过 10M'])

  uploader.vm.setData([{ imgUrl: 'x' }, { imgUrl: 'y' }])
  await flushPromises()
  expect(shown()).toBe(2)
  uploader.vm.clearFileList()
  await flushPromises()
  // Still the two reports of the first pick: neither removing, `setData` nor clearing emits
  // `upload`.
  expect([shown(), reports()?.length]).toEqual([0, 2])
})

it('opens the next cropper while the last picture is uploaded', async () => {
  cropsPickedKey.set(true)
  const crop = vi.spyOn(pictures, 'cropImage').mockResolvedValue(undefined)
  const { pick } = open({ maxCount: 2 })
  await pick(await photo('a.jpg'), await photo('b.jpg'), await photo('c.jpg'))
  // No upload is accepted here, so the second call shows that the next picture doesn't wait until
  // the first is stored. The third photo is beyond `maxCount` and never gets a cropper.
  await vi.waitFor(() => expect(uploads.calls).toHaveLength(2))
  expect(crop).toHaveBeenCalledTimes(2)
})

it('tells what no tile shows: that a picture is uploaded, or that it failed', async () => {
  const { shown, reports, pick } = open({ isPreview: false })
  await pick(await photo('a.jpg'))
  await vi.waitFor(() => expect(uploads.calls).toHaveLength(1))
  expect([shown(), dialogs.loading]).toEqual([0, '上传中……'])
  uploads.calls[0].refuse()
  await flushPromises()
  // `emitted` gives undefined for an event that never happened, so a failed upload reports
  // nothing, not even an empty list.
  expect([dialogs.loading, shownToast(), reports()]).toEqual([undefined, '上传失败', undefined])
})
