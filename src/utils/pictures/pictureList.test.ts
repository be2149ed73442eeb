/*
 * Tests the picture list from adding a photo to its stored URL, and what remains of it when a view
 * closes, the app restarts or the teacher signs out. In many tests `stubUploads` holds every
 * upload in `calls` until the test accepts or refuses it, so that pictures can be moved, removed
 * or closed at a known moment. Files, stored values and the lists kept for a work outlive a single
 * list, which is why the tests look at them from outside, through `picturesOf`, `listFiles` and
 * `storedValues`.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { simulateOtherApp } from '@/platform/appEvents'
import * as drafts from '@/platform/drafts'
import * as files from '@/platform/files'
import { FileError, listFiles, readFile, writeFile } from '@/platform/files'
import { storedValues, stubUploads } from '@/testSupport'
import {
  createPictureList,
  discardAllPictures,
  discardPictures,
  canBeSent,
  picturesOf,
  uploadedPictures,
} from './pictureList'

/**
 * The content is the name, so a test can tell which photo was read.
 */
const photo = async (name: string) => ({ path: await writeFile('tmp', name, new Blob([name])) })
const names = (pictures: Array<{ url: string }>) => pictures.map(({ url }) => url)

// Lists of a work are found again by their id, so those of one test would turn up in the next,
// where 'work' is used again.
beforeEach(() => {
  discardAllPictures()
})

test('URLs are in display order, whatever was moved or deleted meanwhile', async () => {
  const { calls, store } = stubUploads()
  const list = createPictureList({ store })
  // Two photos share a name: only the ids can tell them apart.
  const sent = list.add([await photo('1.jpg'), await photo('1.jpg'), await photo('3.jpg')])
  const [first, second, third] = list.pictures.map(({ id }) => id)

  await vi.waitFor(() => expect(calls).toHaveLength(1))
  list.reorder([third, first, second])
  // The second photo goes before its upload has begun, so the next call belongs to the third. The
  // order is then third, first, and the one from the PDF at the end.
  list.remove(second)
  list.addUploaded(['from-pdf'])
  calls[0].accept('first')
  await vi.waitFor(() => expect(calls).toHaveLength(2))
  // The third picture is still on its way, so the list is not ready although the others have their
  // URLs.
  expect(canBeSent(list.pictures)).toBe(false)
  calls[1].accept('third')
  await sent

  expect(uploadedPictures(list.pictures)).toEqual([
    { imgUrl: 'third' },
    { imgUrl: 'first' },
    { imgUrl: 'from-pdf' },
  ])
  expect(canBeSent(list.pictures)).toBe(true)
})

test('the files of uploaded or deleted pictures are removed', async () => {
  const { calls, store } = stubUploads()
  const list = createPictureList({
    // Preparing writes a file of its own, which has to be removed as well as the photo it was made
    // from.
    prepare: () => writeFile('tmp', 'small.jpg', new Blob()),
    store,
  })
  const photos = [await photo('1.jpg'), await photo('2.jpg'), await photo('3.jpg')]
  // Taken after the photos were written: what is left over at the end can only come from
  // preparing.
  const before = await listFiles('tmp')
  const sent = list.add(photos.slice(0, 2))
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  calls[0].accept('first')
  await vi.waitFor(() => expect(calls).toHaveLength(2))
  // Removed during its upload; the reply that follows must not leave its file behind.
  list.remove(list.pictures[1].id)
  calls[1].accept('second')
  await sent
  const left = (await listFiles('tmp')).filter((path) => !before.includes(path))
  expect(left).toEqual([])
})

test('a picture added during a drag stays when the drag ends', () => {
  const list = createPictureList({ store: async () => '' })
  list.addUploaded(['a', 'b'])
  // This order was taken before 'c' was added and doesn't contain it. Such a picture is neither
  // lost nor moved forward, but stays behind those that are named.
  const order = list.pictures.map(({ id }) => id).reverse()
  list.addUploaded(['c'])
  list.reorder(order)
  expect(names(list.pictures)).toEqual(['b', 'a', 'c'])
})

test('a failed upload is retried on demand, on reconnection and on return to the foreground', async () => {
  const { calls, store } = stubUploads()
  // Counts the calls: five uploads of the photo must share one preparation, or the teacher might
  // have to crop it again.
  const prepare = vi.fn(async (path: string) => path)
  const list = createPictureList({ prepare, store })
  void list.add([await photo('1.jpg')])
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  calls[0].refuse()
  await vi.waitFor(() => expect(list.pictures[0].status).toBe('failed'))

  void list.retry(list.pictures[0].id)
  await vi.waitFor(() => expect(calls).toHaveLength(2))
  calls[1].refuse()
  await vi.waitFor(() => expect(list.pictures[0].status).toBe('failed'))

  window.dispatchEvent(new Event('online'))
  await vi.waitFor(() => expect(calls).toHaveLength(3))
  // Back online once more, before the try that was under way has failed.
  window.dispatchEvent(new Event('online'))
  // The connection came back during this try, so its failure leads to a fourth one without a
  // further event.
  calls[2].refuse()
  await vi.waitFor(() => expect(calls).toHaveLength(4))
  // That reconnection is used up now: this failure stays until something new happens, here the
  // return from another app.
  calls[3].refuse()
  await vi.waitFor(() => expect(list.pictures[0].status).toBe('failed'))

  await simulateOtherApp(async () => {})
  await vi.waitFor(() => expect(calls).toHaveLength(5))
  calls[4].accept('stored')
  await vi.waitFor(() => expect(names(list.pictures)).toEqual(['stored']))
  expect(prepare).toHaveBeenCalledTimes(1)
})

test("a failed picture has the service's reason until it is tried again", async () => {
  const refusal = { code: 400, msg: '不支持该文件格式' }
  const store = vi.fn(async () => 'stored')
  // Refused with a message, then failed without one, then stored: the three outcomes that are
  // checked in turn.
  store.mockRejectedValueOnce(refusal).mockRejectedValueOnce(new Error('timeout'))
  const list = createPictureList({ store })
  await list.add([await photo('1.heic')])
  expect(list.pictures[0].failure).toBe(refusal.msg)
  await list.retryAll()
  // Tried again and failed without a reason from the service: the old message must not stay. After
  // success the property is gone altogether.
  expect(list.pictures[0].failure).toBe('')
  await list.retryAll()
  expect(list.pictures[0]).not.toHaveProperty('failure')
})

test('a cancelled crop removes only its own picture', async () => {
  // Returning undefined stands for a cancelled crop.
  const prepare = async (path: string) => (path.endsWith('1.jpg') ? undefined : path)
  const list = createPictureList({ prepare, store: async (path) => path.split('/').pop()! })
  await list.add([await photo('1.jpg'), await photo('2.jpg')])
  expect(names(list.pictures)).toEqual(['2.jpg'])
})

test('photos survive a closed app, in order, until they are uploaded', async () => {
  const { calls, store } = stubUploads()
  const list = createPictureList({ draftId: 'work', store })
  list.addUploaded(['old'])
  void list.add([await photo('1.jpg'), await photo('2.jpg')])
  // The order becomes 2.jpg, 1.jpg, old; what is stored must follow it.
  list.reorder([...list.pictures].reverse().map(({ id }) => id))
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  // Drafts are copied in the background, and what is stored is complete only when each picture has
  // a URL or a draft.
  await vi.waitFor(() => expect(list.pictures.every(({ url, draft }) => url || draft)).toBe(true))

  // A restart: memory is lost, storage and files remain.
  const kept = storedValues.get('unsentPictures_work')
  discardPictures(['work'])
  // Under another id there is no list in memory, so `picturesOf` has to read what was stored. The
  // uploaded picture has no draft, hence its empty path.
  storedValues.set('unsentPictures_morning', kept)
  const bytes = picturesOf('morning').map(({ path }) => path)
  expect(bytes.map((path) => path.split('/').pop())).toEqual(['2.jpg', '1.jpg', ''])
})

test('restored photos are uploaded automatically', async () => {
  const draft = await writeFile('drafts', 'a.jpg', new Blob(['photo']))
  // The temporary path leads nowhere after a restart. Picture 1 is read from its draft instead;
  // picture 2 has none and is dropped.
  const base = { status: 'uploading', path: 'tmp/gone/a.jpg', url: '', name: '' }
  storedValues.set('unsentPictures_work', [
    { ...base, id: '1', draft },
    { ...base, id: '2' },
  ])
  // The URL is the content of the file, so 'photo' proves that the draft was uploaded.
  const store = vi.fn(async (path: string) => (await readFile(path)).text())
  const list = createPictureList({ draftId: 'work', store })

  await vi.waitFor(() => expect(names(list.pictures)).toEqual(['photo']))
  // Once all is uploaded, neither the stored entry nor the draft file may remain.
  await vi.waitFor(() => expect(storedValues.names()).toEqual([]))
  await expect(readFile(draft)).rejects.toThrow('missing')
})

test('uploaded pictures survive a closed app when their view saves them nowhere else', async () => {
  for (const keepsUploaded of [false, true]) {
    const list = createPictureList({ draftId: 'work', store: async () => 'stored', keepsUploaded })
    await list.add([await photo('1.jpg')])
    // Without the option nothing is stored any more once the only picture is uploaded; with it the
    // entry stays, as the URL would otherwise be lost.
    expect(!!storedValues.get('unsentPictures_work')).toBe(keepsUploaded)
  }
})

test('a view that closes leaves its uploads running and finds them again', async () => {
  const { calls, store } = stubUploads()
  const open = () => createPictureList({ draftId: 'work', store })
  const list = open()
  void list.add([await photo('1.jpg'), await photo('2.jpg'), await photo('3.jpg')])
  list.close()
  // Two uploads are accepted while no view is open; that the third call comes shows that the queue
  // goes on by itself.
  for (const count of [1, 2]) {
    await vi.waitFor(() => expect(calls).toHaveLength(count))
    calls[count - 1].accept(String(count))
  }
  await vi.waitFor(() => expect(calls).toHaveLength(3))
  // While an upload is pending, opening the work again gives the same list, not a second one that
  // would send the photos twice.
  expect(open()).toBe(list)
  list.close()
  calls[2].accept('3')
  await vi.waitFor(() => expect(names(picturesOf('work'))).toEqual(['1', '2', '3']))
  expect(names(open().pictures)).toEqual(['1', '2', '3'])
})

test('a photo that leaves the camera after its view has closed is kept for its work', async () => {
  const open = () => createPictureList({ draftId: 'work', store: async () => 'stored' })
  const late = open()
  late.close()
  // The closed list still accepts the photo and files it under its work.
  await late.add([await photo('1.jpg')])
  expect(names(picturesOf('work'))).toEqual(['stored'])

  const successor = open()
  // The work has been opened again meanwhile, so a photo added through the old list must appear in
  // the new one.
  await late.add([await photo('2.jpg')])
  expect(names(successor.pictures)).toEqual(['stored', 'stored'])

  discardPictures(['work'])
  successor.close()
  // After discarding, a late photo must not bring the work back.
  await successor.add([await photo('3.jpg')])
  expect(picturesOf('work')).toEqual([])
})

test('photos of a teacher who signs out are neither sent nor left on the phone', async () => {
  const { calls, store } = stubUploads()
  void createPictureList({ draftId: 'work', store }).add([
    await photo('1.jpg'),
    await photo('2.jpg'),
  ])
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  // One upload is under way and one is waiting. The reply to the first must not start the second,
  // which would be sent after signing out.
  discardAllPictures()
  calls[0].accept('1')
  await vi.waitFor(async () => expect(await listFiles('drafts')).toEqual([]))
  expect(calls).toHaveLength(1)
})

test('a photo that the full disk cannot keep is uploaded, and the teacher is told', async () => {
  // Copying to the drafts fails, but the upload needs only the temporary file and goes on.
  vi.spyOn(files, 'copyFile').mockRejectedValue(new FileError('full'))
  const warn = vi.spyOn(drafts, 'warnOfLostDrafts').mockReturnValue()
  const list = createPictureList({ draftId: 'work', store: async () => 'stored' })
  await list.add([await photo('1.jpg')])
  expect(names(list.pictures)).toEqual(['stored'])
  expect(warn).toHaveBeenCalledOnce()
})

test('a view that closes after the next one has opened leaves it working', async () => {
  const { calls, store } = stubUploads()
  const open = () => createPictureList({ draftId: 'work', store })
  const before = open()
  const list = open()
  // Both views hold the same work, and the earlier one closes last. Its closing must count for
  // itself alone: the list still takes a photo, reports the failure and retries.
  before.close()
  void list.add([await photo('1.jpg')])
  await vi.waitFor(() => expect(calls).toHaveLength(1))
  calls[0].refuse()
  await vi.waitFor(() => expect(list.pictures[0].status).toBe('failed'))
  void list.retry(list.pictures[0].id)
  await vi.waitFor(() => expect(calls).toHaveLength(2))
})
