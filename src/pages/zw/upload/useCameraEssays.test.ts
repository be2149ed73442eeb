import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import type { UploadWorkItem } from '@/api/essays/essays'
import { writeFile } from '@/platform/files'
import * as platformPictures from '@/platform/pictures'
import { storedValues } from '@/testSupport'
import { discardAllPictures } from '@/utils/pictures/pictureList'
import * as uploadModule from '@/utils/upload/presignedUpload'
import { toWork, useCameraEssays } from './useCameraEssays'

let photos = 0
beforeEach(() => {
  discardAllPictures()
  photos = 0
  vi.spyOn(platformPictures, 'compressPicture').mockImplementation(async (path) => path)
  vi.spyOn(uploadModule, 'presignedUpload').mockImplementation(async () => `photo${(photos += 1)}`)
})

const work = (_id: string, ...urls: string[]): UploadWorkItem => ({
  _id,
  name: `${_id}的作文`,
  userImgAnswerList: urls.map((imgUrl) => ({ imgUrl })),
})

function openCamera(position = 0) {
  const scope = effectScope()
  const options = { storageKey: 'imgList', position, limit: 6, notify: () => true }
  const camera = scope.run(() => useCameraEssays(options))!
  const shoot = async () =>
    camera.current.value.list.add([{ path: await writeFile('tmp', 'a.jpg', new Blob(['a'])) }])
  return { ...camera, shoot, close: () => scope.stop(), works: () => camera.essays.map(toWork) }
}

const ids = (works?: UploadWorkItem[]) => works?.map(({ _id }) => _id)
const draft = () => storedValues.get<UploadWorkItem[]>('imgListCamera')

it.each([
  { stored: undefined, position: 3, current: undefined },
  { stored: 'broken', position: 0, current: undefined },
  { stored: [work('a'), work('b')], position: 1, current: 'b' },
  { stored: [work('a'), work('b')], position: 2, current: 'a' },
])('starts at work $position of $stored.length', ({ stored, position, current }) => {
  storedValues.set('imgList', stored)
  const { essays, current: shown } = openCamera(position)
  expect(essays).toHaveLength(Array.isArray(stored) ? stored.length : 1)
  expect(shown.value._id).toBe(current ?? essays[0]._id)
})

it('stores every change and resumes from it after a restart', async () => {
  storedValues.set('imgList', [work('a', 'old')])
  const evening = openCamera()
  expect(draft()).toBeUndefined()
  evening.add()
  await evening.shoot()
  const before = evening.works()
  expect(draft()).toEqual(before)
  expect(before.map(({ userImgAnswerList }) => userImgAnswerList)).toEqual([
    [{ imgUrl: 'old' }],
    [{ imgUrl: 'photo1' }],
  ])
  evening.close()

  // The camera returns untouched works too, because the opener deletes those that are missing.
  storedValues.set('imgList', [work('a', 'old'), work('new', 'other')])
  const morning = openCamera()
  expect(morning.works()).toEqual([...before, work('new', 'other')])
  expect(morning.current.value._id).toBe(before[1]._id)
})

it('leaves no photos behind when the visit is discarded', async () => {
  storedValues.set('imgList', [work('a', 'old')])
  const camera = openCamera()
  await camera.shoot()
  camera.add()
  await camera.shoot()
  camera.discard()
  camera.close()
  expect(storedValues.names()).toEqual(['imgList'])
})

it("discards only this visit's photos, not the restored draft", async () => {
  storedValues.set('imgListCamera', [work('a', 'old'), work('b', 'older')])
  const camera = openCamera()
  await camera.shoot()
  camera.add()
  await camera.shoot()
  camera.discard()
  camera.close()
  expect(draft()).toEqual([work('a', 'old'), work('b', 'older')])
})

it('makes the last essay the current one when any is deleted', () => {
  storedValues.set('imgList', [work('a'), work('b'), work('c')])
  const { essays, remove, current, works } = openCamera()
  remove(essays[1])
  expect(ids(works())).toEqual(['a', 'c'])
  expect(current.value._id).toBe('c')
})
