/*
 * Mounts the picture uploader with stubbed camera, compression and upload, and checks that changed
 * props and the user's setting take effect without mounting it again.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { writeFile } from '@/platform/files'
import * as pictures from '@/platform/pictures'
import { useUserStore } from '@/stores/modules/user'
import { shownToast } from '@/testSupport'
import * as oss from '@/utils/upload/uploadToOss'
import CommonHomeworkUploadImg from './CommonHomeworkUploadImg.vue'

it('follows its limits and the switch for continuous shooting while it is open', async () => {
  vi.spyOn(oss, 'uploadToOss').mockResolvedValue('two')
  vi.spyOn(pictures, 'compressPicture').mockImplementation(async (path) => path)
  const path = await writeFile('tmp', 'a.heic', new Blob(['photo']))
  const camera = vi.spyOn(pictures, 'takePicture').mockResolvedValue(undefined)
  // The first shot gives a photo and later ones give undefined, which ends the continuous shooting
  // after the second call.
  camera.mockResolvedValueOnce({ path, name: 'a.heic', size: 5 })

  // One picture already fills the limit of 1, so a toast appears and no choice is offered.
  const props = { list: [{ imgUrl: 'one' }], size: 1 }
  const uploader = mount(CommonHomeworkUploadImg, { props })
  uploader.vm.chooseImage()
  await flushPromises()
  expect([shownToast(), dialogs.actions]).toEqual(['最多可以上传 1 张图片', undefined])

  // The limit now leaves room for two more, and 'HEIC' has to match the lower-case ending of
  // a.heic.
  await uploader.setProps({ size: 3, ext: ['HEIC'] })
  useUserStore().setContinuationPhoto(true)
  await uploader.get('button').trigger('click')
  dialogs.actions!.answer(0)
  await vi.waitFor(() => expect(camera).toHaveBeenCalledTimes(2))
  expect(uploader.emitted('update:list')).toEqual([[[{ imgUrl: 'one' }, { imgUrl: 'two' }]]])
})
