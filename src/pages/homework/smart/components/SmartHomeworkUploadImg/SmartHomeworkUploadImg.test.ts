/*
 * Checks how pictures are measured, uploaded and reported by the uploader. mountUploader replaces
 * the album, the compression and the measuring, while each test decides what the upload itself
 * does. pick then goes through the sheet as a user would, and the list is read from the
 * update:list events. An upload ends some time after pick has returned, so the tests wait for its
 * report or its toast.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { writeFile } from '@/platform/files'
import * as pictures from '@/platform/pictures'
import * as oss from '@/utils/upload/uploadToOss'
import { completePicture, measuresOf } from './measuredPicture'
import SmartHomeworkUploadImg from './SmartHomeworkUploadImg.vue'

// The height follows the width of 1300: 4000 / 3000 × 1300 = 1733.3 is rounded to 1733. Without a
// width both drawn sizes are 0, which avoids dividing by 0.
it.each([
  [3000, 4000, 1300, 1733],
  [4000, 3000, 1300, 975],
  [1080, 1920, 1300, 2311],
  [1080, 0, 1300, 0],
  [undefined, undefined, 0, 0],
])('a picture of %s × %s is drawn at %i × %i', (width, height, canvasW, canvasH) =>
  expect(measuresOf(width, height)).toEqual({
    imgW: width ?? 0,
    imgH: height ?? 0,
    canvasW,
    canvasH,
  }),
)

/** Picks photos from the album; each has this size, or can't be measured. */
async function mountUploader(props: object, names: string[], info?: pictures.PictureInfo) {
  // The files are really written, so that their paths lead to something when the upload reads
  // them.
  const photos = names.map(async (name) => ({
    path: await writeFile('tmp', name, new Blob(['photo'])),
    name,
    size: 5,
  }))
  vi.spyOn(pictures, 'choosePictures').mockResolvedValue(await Promise.all(photos))
  vi.spyOn(pictures, 'compressPicture').mockImplementation(async (path) => path)
  const measuring = vi.spyOn(pictures, 'pictureInfo')
  if (info) measuring.mockResolvedValue(info)
  else measuring.mockRejectedValue(new Error('not a picture'))
  const uploader = mount(SmartHomeworkUploadImg, { props })
  // Looked up anew at each call, because emitted gives undefined until the first event.
  const reports = () => uploader.emitted('update:list') ?? []
  async function pick() {
    await uploader.get('button').trigger('click')
    // Answers by place in the sheet: 0 is the camera, 1 the album.
    dialogs.actions?.answer(1)
    await flushPromises()
  }
  return { uploader, reports, pick }
}

it('reports what the page has given with its own measures, and the new picture with its size', async () => {
  vi.spyOn(oss, 'uploadToOss').mockResolvedValue('new')
  const info = { width: 4000, height: 3000, orientation: 'up' } as const
  const { uploader, reports, pick } = await mountUploader({}, ['a.jpg'], info)
  const given = [
    { imgUrl: 'one', imgW: 100, imgH: 200, resizeUrl: 'small' },
    { imgUrl: 'two', canvasW: 1300 },
  ]
  // setData fills the list and handelUpdateList adds to it. Neither may send update:list, as the
  // page knows these pictures already.
  uploader.vm.setData(given)
  uploader.vm.handelUpdateList(['three'])
  await flushPromises()
  expect(reports()).toEqual([])

  await pick()
  await vi.waitFor(() => expect(reports()).toHaveLength(1))
  // The outer array holds the arguments of the event, the inner one the whole list: the given
  // pictures in their order, then the new one. 3000 / 4000 × 1300 = 975 is its drawn height.
  expect(reports()[0]).toEqual([
    [
      ...given.map((picture) => completePicture(picture.imgUrl, picture)),
      completePicture('three', {}),
      completePicture('new', { imgW: 4000, imgH: 3000, canvasW: 1300, canvasH: 975 }),
    ],
  ])
  expect(completePicture('three', {})).toMatchObject({ imgW: 0, direction: 0, resizeUrl: 'three' })
})

it('uploads a picture that it cannot measure', async () => {
  vi.spyOn(oss, 'uploadToOss').mockResolvedValue('new')
  // Without info the measuring rejects, so the new picture is expected with sizes of 0.
  const { reports, pick } = await mountUploader({ list: [{ imgUrl: 'one' }] }, ['a.jpg'])
  await pick()
  await vi.waitFor(() => expect(reports()).toHaveLength(1))
  expect(reports()[0]).toEqual([[completePicture('one', {}), completePicture('new', {})]])
})

it('a failed picture is not reported, and keeps its place until the page clears the list', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(oss, 'uploadToOss').mockRejectedValue(new Error('no network'))
  const { uploader, reports, pick } = await mountUploader({ size: 1 }, ['a.jpg'])
  await pick()
  await vi.waitFor(() => expect(dialogs.toast?.text).toBe('上传失败'))
  // The failed picture still fills the single place, so a second pick meets the limit.
  await pick()
  expect(dialogs.toast?.text).toBe('最多可以上传 1 张图片')
  uploader.vm.clearFileList()
  // The sheet opens again, which shows that clearing has freed the place.
  await uploader.get('button').trigger('click')
  expect(dialogs.actions?.items).toEqual(['拍照', '从相册中选取'])
  dialogs.actions?.answer(undefined)
  expect(reports()).toEqual([])

  await uploader.setProps({ disable: true })
  await uploader.get('button').trigger('click')
  expect(dialogs.actions).toBeUndefined()
})
