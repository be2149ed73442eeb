/*
 * Tests the drafts of an upload page with storage that the tests fill by name: `imgList` for the
 * page's works, `imgListCamera` for its camera's and `questionZw` for the standard. Opening a page
 * moves what is left there to `unsent`, `offerUnsent` asks whether to bring it back, and
 * `clearDraft` deletes what was submitted. `openPage` never stops its scope, so an earlier page in
 * a test stays open beside the next.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import type { UploadWorkItem } from '@/api/essays/essays'
import type { GradingStandard } from '@/api/questions/questions'
import { dialogs } from '@/platform/dialogs'
import { clearUserStorage } from '@/platform/storage'
import { storedValues, stubUploads } from '@/testSupport'
import { createPictureList } from '@/utils/pictures/pictureList'
import { keepStandard } from './storageKeys'
import { useUploadWorks } from './useUploadWorks'
import { mergeWorks } from './useWorkList'

const work = (_id: string, ...pages: string[]): UploadWorkItem => ({
  _id,
  name: `${_id}的作文`,
  userImgAnswerList: pages.map((imgUrl) => ({ imgUrl })),
})
const ids = (works: UploadWorkItem[]) => works.map(({ _id }) => _id)
/** Opens an upload page whose standard is the question `id`. */
async function openPage(id = 'other') {
  const standard = ref({ id } as GradingStandard)
  const page = effectScope().run(() =>
    useUploadWorks({ noun: '作文', maxPictures: 6, standard: () => standard.value }),
  )!
  await flushPromises()
  return page
}
/**
 * `modals[0]` is undefined until the question opens, so the call throws and `waitFor` tries again.
 */
const answer = (choice: 'confirmed' | 'refused' | 'dismissed') =>
  vi.waitFor(() => dialogs.modals[0].answer(choice))

test("unsent works are offered with their standard, up to today's quota", async () => {
  storedValues.set('imgList', [work('a', '1'), work('b', '2'), work('c', '3')])
  storedValues.set('questionZw', { id: 'spring' })
  const page = await openPage('autumn')
  // The page stores its own standard before the question is answered.
  page.works.value[0].name = '新的作文'
  await flushPromises()
  // The page has overwritten the key, so `spring` can only come from the pair in `unsent`.
  expect(storedValues.get('questionZw')).toEqual({ id: 'autumn' })

  // A quota of 2 takes `a` and `b` out of three. `c` stays in `unsent` with the same standard, for
  // the next day's page.
  const offered = page.offerUnsent(2)
  await answer('confirmed')
  expect(await offered).toEqual({ id: 'spring' })
  expect(ids(page.works.value).slice(0, -1)).toEqual(['a', 'b'])

  await page.clearDraft(page.toSubmit())
  const nextDay = await openPage()
  const rest = nextDay.offerUnsent(60)
  await answer('confirmed')
  expect(await rest).toEqual({ id: 'spring' })
  expect(ids(nextDay.works.value)).toEqual(['c'])
})

test.each([
  ['refused', 0],
  ['dismissed', 1],
] as const)('a question that is %s leaves %i works to be offered again', async (choice, left) => {
  storedValues.set('imgList', [work('a', '1')])
  const page = await openPage()
  const offered = page.offerUnsent(60)
  await answer(choice)
  await offered
  expect(ids(page.works.value)).not.toContain('a')

  // Not awaited, because it stays pending while a question is open; the number of modals shows
  // whether anything was left.
  void (await openPage()).offerUnsent(60)
  await flushPromises()
  expect(dialogs.modals).toHaveLength(left)
  if (left) await answer('refused')
})

test.each(['imgList', 'imgListCamera'])('nobody else is offered what %s held', async (key) => {
  storedValues.set(key, [work('a', '1')])
  await openPage()
  // By now the works have moved from `key` to `unsent`, which has to be cleared with the user's
  // data too.
  clearUserStorage()
  void (await openPage()).offerUnsent(60)
  await flushPromises()
  expect(dialogs.modals).toHaveLength(0)
})

test("after a crash, the camera's works are restored together with the page's", async () => {
  storedValues.set('imgList', [work('a', '1'), { ...work('b'), typedText: '我的妈妈' }])
  storedValues.set('imgListCamera', [work('b', '2'), work('new', '3')])
  const page = await openPage()
  const offered = page.offerUnsent(60)
  await answer('confirmed')
  await offered
  // The camera's works come first, then the page's. `b` is in both: its picture is the camera's,
  // and the text, which that copy lacks, is added from the page's.
  expect(ids(page.works.value)).toEqual(['b', 'new', 'a'])
  expect(page.works.value[0]).toEqual({ ...work('b', '2'), typedText: '我的妈妈' })
})

test.each(['imgList', 'imgListCamera'])("a homework's standard spares that of %s", (key) => {
  keepStandard({ id: 'spring' } as GradingStandard)
  // With works in either place, the second call stores nothing and `spring` stays.
  storedValues.set(key, [work('a', '1')])
  keepStandard({ id: 'autumn' } as GradingStandard)
  expect(storedValues.get('questionZw')).toEqual({ id: 'spring' })
})

test('a submission deletes only the works that it sent', async () => {
  const page = await openPage()
  page.works.value = [work('sent', '1')]
  const sent = page.toSubmit()
  // Added after `toSubmit` was called, so it is not among `sent` and must stay stored.
  page.works.value = [work('restored', '2'), ...page.works.value]
  await page.clearDraft(sent)
  // The sent card is still on the page; a change to it must not store it again.
  page.works.value[1].name = 'a late change'
  await flushPromises()
  expect(storedValues.get('imgList')).toEqual([work('restored', '2')])
})

test('a page that starts with pictures finds its work again after a reload', async () => {
  // Picture 1 is no longer in the stored work; sharing picture 2 is enough to find it.
  const images = [{ imgUrl: '1' }, { imgUrl: '2' }]
  storedValues.set('imgList', [work('a', '2'), work('other', '3')])
  storedValues.set('questionZw', { id: 'spring' })
  const page = await openPage()
  expect(await page.startWith(images)).toEqual({ id: 'spring' })
  expect(page.works.value).toEqual([work('a', '2')])
  expect(storedValues.get('unsent')).toEqual([[work('other', '3')], { id: 'spring' }])
})

test('typed text goes with its card, and is not submitted', async () => {
  const page = await openPage()
  const [card] = page.works.value
  card.typedText = '我的妈妈'
  await flushPromises()
  expect(storedValues.get('imgList')).toEqual([card])
  expect(page.toSubmit()).toEqual([{ _id: card._id, name: '', userImgAnswerList: [] }])

  page.add()
  void page.remove(card)
  await answer('confirmed')
  await flushPromises()
  // Searches the page's cards and the whole of `localStorage`, so a copy under any key would show.
  expect(JSON.stringify([page.works.value, localStorage])).not.toContain('我的妈妈')
})

test('an open page takes the works of a camera that lost its channel', async () => {
  const page = await openPage()
  page.works.value = [work('a', '1'), work('begun')]
  storedValues.set('imgListCamera', [work('a', '1', '2'), work('new', '3')])
  const photo = {
    id: '1',
    status: 'uploading',
    path: '',
    url: '',
    name: '',
    draft: 'drafts/1/a.jpg',
  }
  // One picture of `new` is still uploading, so `takeCameraWorks` returns no works at all, not
  // even the finished `a`.
  storedValues.set('unsentPictures_camera_new', [photo])
  page.takeFromCamera()
  expect(ids(page.works.value)).toEqual(['a', 'begun'])

  storedValues.remove('unsentPictures_camera_new')
  page.takeFromCamera()
  // `begun` is not in the camera's list and stays, behind the works that are.
  expect(ids(page.works.value)).toEqual(['a', 'new', 'begun'])
  expect(page.works.value[0].userImgAnswerList).toHaveLength(2)
})

test('nothing is submitted before every picture is uploaded', async () => {
  const page = await openPage()
  expect(page.areReady()).toBe(false)
  await answer('confirmed')

  const store = vi.fn(stubUploads().store)
  // The first upload fails; `areReady` starts it again, and its second call finds that one still
  // running.
  store.mockRejectedValueOnce(new Error('no network'))
  const list = createPictureList({ draftId: page.works.value[0]._id, store })
  page.works.value[0].userImgAnswerList = [{ imgUrl: 'stored' }]
  await list.add([{ path: 'tmp/1/a.jpg' }])
  expect(page.areReady()).toBe(false)
  expect(dialogs.toast?.text).toBe('第1篇有图片上传失败，正在重新上传')
  expect(page.areReady()).toBe(false)
  expect(dialogs.toast?.text).toBe('请等待所有图片上传完成')

  list.setUploaded(['stored'])
  expect(page.areReady()).toBe(true)
  page.works.value = []
  expect(page.areReady()).toBe(false)
})

test('the camera gives back the whole list', () => {
  const own = [work('a', '1'), work('deleted', '2'), work('c')]
  const back = [work('c', '3'), work('new', '4'), work('a', '1', '5')]
  // The page's order wins for `a` and `c`, `new` is appended, and `deleted`, which the camera no
  // longer has, is dropped.
  const merged = mergeWorks(own, back)
  expect(ids(merged)).toEqual(['a', 'c', 'new'])
  expect(merged[0].userImgAnswerList).toEqual([{ imgUrl: '1' }, { imgUrl: '5' }])
})

test('unsent essays may have more pictures than a sheet of words, and lose none', async () => {
  storedValues.set('imgList', [work('a', '1', '2', '3', '4', '5')])
  const page = effectScope().run(() => useUploadWorks({ noun: '作业', maxPictures: 4 }))!
  await flushPromises()
  const offered = page.offerUnsent(60)
  await answer('confirmed')
  await offered
  expect(page.areReady()).toBe(false)
  expect(dialogs.modals[0].content).toBe('第1篇最多只能有4张图片，请删除多余的图片')
  // Five pictures came back although four are allowed; removing one makes the page ready.
  page.works.value[0].userImgAnswerList.pop()
  expect(page.areReady()).toBe(true)
  expect(storedValues.get('questionZw')).toBeUndefined()
})
