/*
 * Mounts the uploader and checks what its parent relies on: a removal is announced for the
 * teacher's tap alone, and the camera reopens until the list is full. Upload, compression and
 * camera are mocked, so a photo is stored as soon as it is taken.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { writeFile } from '@/platform/files'
import { dialogs } from '@/platform/dialogs'
import * as pictures from '@/platform/pictures'
import { useUserStore } from '@/stores/modules/user'
import { shownToast } from '@/testSupport'
import * as oss from '@/utils/upload/uploadToOss'
import UploadImg from './UploadImg.vue'

it('says when the teacher removes a picture, not when the page does', async () => {
  const list = [{ imgUrl: 'a' }, { imgUrl: 'b' }]
  const uploader = mount(UploadImg, { props: { list }, slots: { uploadFile: '从文档上传' } })
  expect(uploader.text()).toContain('从文档上传')
  await uploader.setProps({ list: list.slice(1) })
  expect(uploader.emitted('handleDetele')).toBeUndefined()
  await uploader.get('.remove-badge').trigger('click')
  // One event without arguments: the outer array holds the calls, the inner one what each was
  // given.
  expect(uploader.emitted('handleDetele')).toEqual([[]])
})

it('opens the camera again after each photo while there is room', async () => {
  useUserStore().setContinuationPhoto(true)
  vi.spyOn(oss, 'uploadToOss').mockResolvedValue('stored')
  vi.spyOn(pictures, 'compressPicture').mockImplementation(async (path) => path)
  const camera = vi.spyOn(pictures, 'takePicture').mockImplementation(async () => ({
    path: await writeFile('tmp', 'a.jpg', new Blob(['photo'])),
    name: 'a.jpg',
    size: 5,
  }))
  const uploader = mount(UploadImg, { props: { size: 2 } })
  await uploader.get('button').trigger('click')
  // Takes the first entry of the menu. This single answer has to lead to both photos.
  dialogs.actions!.answer(0)
  await vi.waitFor(() => expect(uploader.emitted('update:list')).toHaveLength(2))
  // Gives a mistaken third shot the chance to happen before the calls are counted.
  await flushPromises()
  // Once it is full, nothing takes the place of this text.
  expect([camera.mock.calls.length, shownToast()]).toEqual([2, '上传成功'])
})
