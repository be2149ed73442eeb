/*
 * Mounts three views of a failed picture with the same props and expects each to print the reason
 * next to the failure text.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import UploadState from '@/components/attachments/UploadState.vue'
import CaptureThumbnail from '@/components/capture/CaptureThumbnail.vue'
import type { Picture } from '@/utils/pictures/pictureList'
import PictureTile from './PictureTile.vue'

it.each([
  { what: 'a tile', view: PictureTile },
  { what: "the camera's thumbnail", view: CaptureThumbnail },
  { what: 'the row of a recording', view: UploadState },
])('$what says why the upload has failed', ({ view }) => {
  const failed: Picture = { id: '1', status: 'failed', path: '', url: '', name: '' }
  // The picture is passed under two names, so that one helper can serve views whose props differ.
  const show = (picture: Picture) =>
    mount(view as typeof PictureTile, {
      props: { picture, upload: picture, position: 1, number: 1, text: '' },
    }).text()
  expect(show({ ...failed, failure: '不支持该文件格式' })).toMatch(/上传失败.*不支持该文件格式/s)
  // Without a reason, the colon that would introduce it has to go as well.
  expect(show({ ...failed, failure: '' })).not.toContain('：')
})
