import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import { writeFile } from '@/platform/files'
import { interceptBack } from '@/platform/pages/backButton'
import * as pictures from '@/platform/pictures'
import { stubUploads } from '@/testSupport'
import * as oss from '@/utils/upload/uploadToOss'
import { usePictureUpload } from './usePictureUpload'

let scope: EffectScope
beforeEach(() => {
  scope = effectScope()
  vi.spyOn(pictures, 'compressPicture').mockImplementation(async (path) => path)
})
afterEach(() => scope.stop())

it.each([
  { opened: 'nothing', open: () => () => {}, shots: 2 },
  { opened: 'an edited form, which asks before it is left', open: () => unsaved(), shots: 2 },
  { opened: 'the camera of another work', open: () => interceptBack(() => {}), shots: 1 },
])('goes on shooting after an upload unless it would cover $opened', async ({ open, shots }) => {
  const { calls, store } = stubUploads()
  vi.spyOn(oss, 'uploadToOss').mockImplementation(store)
  const path = await writeFile('tmp', 'a.jpg', new Blob(['photo']))
  const camera = vi.spyOn(pictures, 'takePicture').mockResolvedValue(undefined)
  camera.mockResolvedValueOnce({ path, name: 'a.jpg', size: 5 })
  const { shoot } = scope.run(() =>
    usePictureUpload({ size: 6, ext: ['jpg'], index: 0, crops: false, isContinuationPhoto: true }),
  )!
  await shoot()
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  const close = open()
  calls[0].accept('stored')
  await flushPromises()
  expect(camera).toHaveBeenCalledTimes(shots)
  close()
})

const unsaved = () => interceptBack(() => {}, false)
