/*
 * Checks that the camera's essays start at the right work, are stored at every change, and can be
 * resumed or given up. `openCamera` plays one visit to the camera, and the stored stack is what
 * links one visit to the next. Compressing and uploading are replaced, so a photo ends up under a
 * predictable name.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { writeFile } from '@/platform/files'
import * as platformPictures from '@/platform/pictures'
import { storedValues } from '@/testSupport'
import { discardAllPictures } from '@/utils/pictures/pictureList'
import * as uploadModule from '@/utils/upload/presignedUpload'
import type { CardWork, Stack } from '@/utils/uploadWorks/stacks'
import { useCameraEssays } from './useCameraEssays'

/**
 * Numbers the uploads across all essays of a test, and starts again at photo1 in the next one.
 */
let photos = 0
beforeEach(() => {
  discardAllPictures()
  photos = 0
  vi.spyOn(platformPictures, 'compressPicture').mockImplementation(async (path) => path)
  vi.spyOn(uploadModule, 'presignedUpload').mockImplementation(async () => `photo${(photos += 1)}`)
})

const work = (_id: string, ...urls: string[]): CardWork => ({
  _id,
  listId: `list_${_id}`,
  name: `${_id}的作文`,
  userImgAnswerList: urls.map((imgUrl) => ({ imgUrl })),
})
/**
 * Just the `listId` differs from the original. Resuming is detected by comparing ids and pages, so
 * an untouched copy counts as a fresh visit and the requested position applies.
 */
const copy = (original: CardWork) => ({ ...original, listId: `camera_${original._id}` })
/** As the upload page stores it when it opens the camera. */
const stackOf = (...works: CardWork[]) => ({
  kind: 'essay',
  form: 'spring',
  works,
  camera: works.map(copy),
})
const stored = () => storedValues.get<Stack>('imgList')
/** The ids and pages of the camera's works, as they are stored. */
const kept = () =>
  stored()?.camera?.map(({ _id, userImgAnswerList }) =>
    [_id, ...userImgAnswerList.map(({ imgUrl }) => imgUrl)].join(' '),
  )

/**
 * The scope stands in for the component that would own the camera: stopping it ends the watcher
 * and closes the picture lists. `shoot` reads `current` at each call, so a photo goes to the essay
 * that is current at that moment.
 */
function openCamera(position = 0) {
  const scope = effectScope()
  const options = { name: 'imgList', position, limit: 6, notify: () => true }
  const camera = scope.run(() => useCameraEssays(options))!
  const shoot = async () =>
    camera.current.value.list.add([{ path: await writeFile('tmp', 'a.jpg', new Blob(['a'])) }])
  return { ...camera, shoot, close: () => scope.stop() }
}

// Position 2 of two works is past the end and falls back to the first, "a". Without a stack there
// is one new work, whose id is not known beforehand, so it is compared with the first essay.
it.each([
  { stack: undefined, position: 3, count: 1, current: undefined },
  { stack: stackOf(work('a'), work('b')), position: 1, count: 2, current: 'b' },
  { stack: stackOf(work('a'), work('b')), position: 2, count: 2, current: 'a' },
  // The camera's own address was opened: nothing that is unsent may get lost.
  { stack: { ...stackOf(work('a', '1')), camera: undefined }, position: 0, count: 1, current: 'a' },
])('starts at work $position of $stack', ({ stack, position, count, current }) => {
  if (stack) storedValues.set('imgList', stack)
  const { essays, current: shown } = openCamera(position)
  expect(essays).toHaveLength(count)
  expect(shown.value.work._id).toBe(current ?? essays[0].work._id)
})

it('stores every change with the stack, and resumes from it after a restart', async () => {
  const stack = stackOf(work('a', 'old'))
  storedValues.set('imgList', stack)
  const evening = openCamera()
  evening.add()
  await evening.shoot()
  const { _id } = evening.current.value.work
  expect(kept()).toEqual(['a old', `${_id} photo1`])
  expect(stored()).toMatchObject({ kind: 'essay', form: 'spring', works: stack.works })
  evening.close()

  // The position is 0 again, yet the new essay is current: the stored camera has two works and the
  // opener one, so the visit counts as resumed and starts at the last. Its next photo joins
  // photo1.
  const morning = openCamera()
  expect(morning.current.value.work._id).toBe(_id)
  await morning.shoot()
  expect(kept()).toEqual(['a old', `${_id} photo1 photo2`])
})

// The visit changes one essay, deletes another and adds a third, and `discard` must bring back the
// stack exactly as it was stored.
it('gives up what was done in a visit, and nothing else', async () => {
  const stack = stackOf(work('a', 'old'), work('b', 'older'))
  storedValues.set('imgList', stack)
  const camera = openCamera()
  await camera.shoot()
  camera.remove(camera.essays[1])
  camera.add()
  await camera.shoot()
  camera.discard()
  expect(stored()).toEqual(stack)

  // With no stack before the visit there is nothing to restore, so the key itself must go, and
  // closing afterwards must not store it again.
  storedValues.remove('imgList')
  const unasked = openCamera()
  await unasked.shoot()
  unasked.discard()
  unasked.close()
  expect(stored()).toBeUndefined()
})

// The first essay was current and is still there, but after "b" is removed the choice moves to
// "c", the last one left.
it('makes the last essay the current one when any is deleted', () => {
  storedValues.set('imgList', stackOf(work('a'), work('b'), work('c')))
  const { essays, remove, current } = openCamera()
  remove(essays[1])
  expect(essays.map((essay) => essay.work._id)).toEqual(['a', 'c'])
  expect(current.value.work._id).toBe('c')
})
