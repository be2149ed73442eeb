/*
 * Tests `useStack` through mounted pages: which stack a new page takes up, what it asks first, and
 * what stays in storage afterwards. A test puts stacks under names that begin with `imgList`, or
 * has a page store its own, then opens pages and answers their questions. Pages stay mounted until
 * the test ends unless it closes them, so several compete for the stored stacks. The marks `sent`
 * and `isFormSent` tell whether works or homework may already have arrived, and so which question
 * comes.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { ref } from 'vue'
import { dialogs, type ModalAnswer } from '@/platform/dialogs'
import { failureMessage } from '@/api/failure'
import * as pages from '@/platform/pages'
import { clearUserStorage } from '@/platform/storage'
import { useUserStore } from '@/stores/modules/user'
import { shownToast, storedValues, stubUploads } from '@/testSupport'
import { createPictureList, discardAllPictures } from '@/utils/pictures/pictureList'
import { stackKey, stackNameFrom, type CardWork, type Stack } from './stacks'
import { useStack } from './useStack'
import { useWorkList } from './useWorkList'

// Pictures and the toast are shared by all tests, so what one leaves would reach the next.
beforeEach(() => {
  discardAllPictures()
  dialogs.toast = undefined
  const expireTime = Date.now() + 3_600_000
  useUserStore().setLoginInfo({ token: 'token', expireTime, userInfo: { id: '1' } })
})

/**
 * The picture list has an id of its own, such as `list_a` for work `a`; uploads belong to that
 * one.
 */
const work = (_id: string, ...pages: string[]): CardWork => ({
  _id,
  listId: `list_${_id}`,
  name: '',
  userImgAnswerList: pages.map((imgUrl) => ({ imgUrl })),
})
const stack = (kind: string, form: string, ...works: CardWork[]): Stack<string> => ({
  kind,
  form,
  works,
})
const stored = (name = 'imgList') => storedValues.get<Stack<string>>(name)

/** Opens an upload page whose own works are graded by `form`. */
async function openPage(kind = 'essay', form = 'own', images: string[] = [], options = {}) {
  const list = useWorkList({ noun: '作文', maxPictures: 6 })
  const page = { form: ref(form), works: list.works }
  let own!: ReturnType<typeof useStack>
  const setup = () => {
    own = useStack(list, { kind, form: page.form, ...options })
    return () => null
  }
  const view = mount({ setup })
  onTestFinished(() => view.unmount())
  // Not awaited here, since it may wait for an answer; inside the returned object, the promise is
  // not awaited either.
  const opened = own.open(images.map((imgUrl) => ({ imgUrl })))
  await flushPromises()
  const ids = () => page.works.value.map(({ _id }) => _id)
  return { ...page, ...own, opened, ids, close: () => view.unmount() }
}

async function answer(choice: ModalAnswer) {
  await vi.waitFor(() => dialogs.modals[0].answer(choice))
  await flushPromises()
}

it('offers one stack, alone, with what it is graded by', async () => {
  storedValues.set('imgList', stack('essay', 'spring', work('a', '1'), work('b', '2')))
  storedValues.set('imgList_o2', stack('essay', 'autumn', work('c', '3')))
  const page = await openPage()
  await answer('confirmed')
  expect(dialogs.modals).toEqual([])
  // Either stack may come first; what matters is that works and form are from the same one.
  const isFirst = page.form.value === 'spring'
  expect([page.form.value, ...page.ids()]).toEqual(isFirst ? ['spring', 'a', 'b'] : ['autumn', 'c'])

  // A second page gets the other one, and a third has nothing left to offer.
  const second = await openPage()
  await answer('confirmed')
  expect(second.form.value).toBe(isFirst ? 'autumn' : 'spring')
  expect(await (await openPage()).opened).toBe(false)
})

it('offers the next stack after one that is to wait, and keeps both', async () => {
  const stacks = { imgList: 'spring', imgList_o2: 'autumn' }
  for (const [name, form] of Object.entries(stacks)) {
    storedValues.set(name, stack('essay', form, work(form, '1')))
  }
  const page = await openPage()
  // For unsent works, `refused` means later: the next stack is offered, and this one stays for
  // another page. Deleting is a separate answer.
  await answer('refused')
  await answer('confirmed')
  const isSecond = page.form.value === 'autumn'
  expect(page.ids()).toEqual([isSecond ? 'autumn' : 'spring'])
  const next = await openPage()
  await answer('confirmed')
  expect(next.form.value).toBe(isSecond ? 'spring' : 'autumn')
})

it.each([
  { what: 'a page of another kind', kind: 'Dictation', choice: undefined },
  { what: 'a question that is dismissed', kind: 'essay', choice: 'dismissed' },
] as const)('$what changes nothing', async ({ kind, choice }) => {
  const left = stack('essay', 'spring', work('a', '1'))
  storedValues.set('imgList', left)
  const page = await openPage(kind, 'own')
  if (choice) await answer(choice)
  expect(await page.opened).toBe(false)
  page.works.value[0].name = '周可'
  await flushPromises()
  // The stack that was not taken keeps its place, and the page stores its own works under another
  // name.
  expect(stored()).toEqual(left)
  expect(stored(page.name.value)).toMatchObject({ kind, form: 'own', works: [{ name: '周可' }] })
})

it('asks nothing any more once the page has closed: the session may have ended', async () => {
  const left = stack('essay', 'spring', work('a', '1'))
  storedValues.set('imgList', left)
  const page = await openPage()
  expect(dialogs.modals).toHaveLength(1)
  page.close()
  // Closing withdraws the question and settles `opened`, so its caller does not wait forever; the
  // stack stays as it was.
  expect(await page.opened).toBe(false)
  expect([dialogs.modals, stored()]).toEqual([[], left])
})

it('keeps no cards in which there is nothing', async () => {
  const page = await openPage()
  page.works.value = [work('a'), work('b')]
  await flushPromises()
  expect(stored()).toBeUndefined()
})

it('deletes what is refused, and keeps nothing for the next teacher', async () => {
  const before = storedValues.names()
  storedValues.set('imgList', stack('essay', 'spring', work('a', '1')))
  const page = await openPage()
  await answer('deleted')
  expect(storedValues.names()).toEqual(before)

  page.works.value[0].name = '周可'
  await flushPromises()
  // The page is still open when its user signs out; a later change must not write the works back
  // into the cleared storage.
  useUserStore().userInfo = null
  clearUserStorage()
  page.works.value[0].name = '周可可'
  await flushPromises()
  expect(storedValues.names()).toEqual([])
})

/**
 * The replies a submission can get. After `refused` the works have not arrived; after `lost`, an
 * error without a code, nobody can tell.
 */
const refused = { code: 400, msg: '请选择年级' }
const repeated = { code: 2027 }
const lost = new Error('no reply')
/**
 * Stands for a request that is still running when the page closes; below it becomes a promise that
 * does not settle.
 */
const never = 'closed'
const offersUnsent = '温馨提示'
const asksToLook = '上次的作文可能已经提交'

// A lost or missing reply leaves a doubt that a later `refused` or `repeated` does not remove: the
// first attempt may have arrived. Without such a doubt the works are offered as unsent.
// `undefined` is a success, after which nothing is left to ask about.
it.each([
  { replies: [refused], question: offersUnsent },
  { replies: [never], question: asksToLook },
  { replies: [lost], question: asksToLook },
  { replies: [lost, refused], question: asksToLook },
  { replies: [repeated], question: offersUnsent },
  { replies: [lost, repeated], question: asksToLook },
  { replies: [refused, undefined], question: undefined },
])('after the replies $replies, the next page asks: $question', async ({ replies, question }) => {
  const page = await openPage()
  page.works.value = [work('a', '1')]
  await flushPromises()
  for (const reply of replies) {
    const submit = () => (reply === never ? new Promise(() => {}) : Promise.reject(reply))
    void page.send(reply ? submit : async () => {}).catch(() => {})
    await flushPromises()
    // She has looked, and not found them.
    if (dialogs.modals.length) await answer('refused')
  }
  // The page may still change before it is closed.
  page.works.value[0].name = '周可'
  await flushPromises()
  page.close()

  const next = await openPage()
  expect(dialogs.modals.map(({ title }) => title)).toEqual(question ? [question] : [])
  if (!question) return
  // Opposite answers, same result: "not found" to the one and "take them" to the other both bring
  // `a` back, without the mark `sent`.
  await answer(question === asksToLook ? 'refused' : 'confirmed')
  expect([next.ids(), stored()?.sent]).toEqual([['a'], undefined])
})

it('asks before works are sent again, and sends them with those added since', async () => {
  const open = vi.spyOn(pages, 'relaunch').mockResolvedValue(undefined)
  const page = await openPage()
  page.works.value = [work('a', '1')]
  await flushPromises()
  const submit = vi.fn().mockRejectedValueOnce(lost)
  await page.send(submit).catch(() => {})
  page.works.value.push(work('b', '2'))
  const sending = page.send(submit).catch((error) => error)
  await answer('confirmed')
  // `confirmed` means that she goes to look: the home page opens, `submit` is not called a second
  // time, and the rejection has no message to show.
  expect(failureMessage(await sending, '系统错误')).toBe('')
  expect([submit.mock.calls.length, open.mock.calls]).toEqual([1, [['/pages/index/index']]])
  const again = page.send(submit)
  await answer('refused')
  await again
  // `refused` means not found, so both works go out, also `b`, which was added after the first
  // attempt.
  expect(submit.mock.lastCall?.[0]).toMatchObject([{ _id: 'a' }, { _id: 'b' }])
  expect(stored()).toBeUndefined()
})

it('offers photos as unsent ones, although their homework may have reached the classes', async () => {
  // Only the form was sent, so the works themselves are in no doubt; the mark stays with them for
  // the homework.
  const left = { ...stack('essay', 'spring', work('a', '1')), isFormSent: true }
  storedValues.set('imgList', left)
  const page = await openPage()
  expect(dialogs.modals.map(({ title }) => title)).toEqual([offersUnsent])
  await answer('confirmed')
  expect([page.ids(), stored()?.isFormSent]).toEqual([['a'], true])
})

it('does not ask again about works that she has not found, although she has changed them since', async () => {
  storedValues.set('imgList', { ...stack('essay', 'spring', work('a', '1')), sent: true })
  const page = await openPage()
  await answer('refused')
  page.works.value = [work('a', '1', '2')]
  // She has answered that they are not there. A refusal adds no new doubt, so both attempts go out
  // unasked; the second one is lost, and from then on the question comes again.
  const submit = vi.fn().mockRejectedValueOnce(refused).mockRejectedValueOnce(lost)
  await page.send(submit).catch(() => {})
  await page.send(submit).catch(() => {})
  expect([submit.mock.calls.length, dialogs.modals]).toEqual([2, []])
  // This time she has not looked.
  page.works.value = [work('a', '1')]
  void page.send(submit).catch(() => {})
  await vi.waitFor(() => expect(dialogs.modals).toHaveLength(1))
})

it.each([
  { choice: 'confirmed', what: 'goes to look for them', left: true },
  { choice: 'deleted', what: 'has found them', left: false },
] as const)('works that may have been sent stay while the teacher $what: $left', async (given) => {
  const open = vi.spyOn(pages, 'relaunch').mockResolvedValue(undefined)
  storedValues.set('imgList', { ...stack('essay', 'spring', work('a', '1')), sent: true })
  await openPage()
  await answer(given.choice)
  const opened = given.left ? [['/pages/index/index']] : []
  expect([!!stored(), open.mock.calls]).toEqual([given.left, opened])
})

it("takes the camera's works, also from one that was closed by the phone", async () => {
  // The camera's list replaces the page's, so `a` has two pictures, and the stored stack no longer
  // has a `camera`.
  const camera = [work('a', '1', '2'), work('new', '3')]
  storedValues.set('imgList', { ...stack('essay', 'spring', work('a', '1')), camera })
  const page = await openPage()
  await answer('confirmed')
  expect(page.works.value).toEqual(camera)
  expect(stored()).toEqual(stack('essay', 'spring', ...camera))
})

it('asks nothing when the camera opens its upload page again, after another sign-in', async () => {
  const camera = [work('a', '1', '2')]
  // Two other stacks are waiting, but the one that is handed over is taken first and without a
  // question.
  const others = ['imgList', 'imgList_o3']
  for (const name of others) storedValues.set(name, stack('essay', 'autumn', work('old', '3')))
  const handedOver = { ...stack('essay', 'spring'), camera, isHandedOver: true }
  storedValues.set('imgList_o2', handedOver)
  const page = await openPage()
  expect([dialogs.modals, page.works.value]).toEqual([[], camera])
  expect(stored('imgList_o2')).toEqual(stack('essay', 'spring', ...camera))
})

it('asks before homework is given to classes again, though its form is as it was proposed', async () => {
  const page = await openPage()
  const publish = vi.fn().mockRejectedValue(lost)
  await page.sendForm(publish).catch(() => {})
  void page.sendForm(publish).catch(() => {})
  await vi.waitFor(() => expect(dialogs.modals).toHaveLength(1))
  expect(publish).toHaveBeenCalledTimes(1)
})

it('asks nothing about works when only homework by the same form may have arrived', async () => {
  const page = await openPage()
  page.works.value = [work('a', '1')]
  await flushPromises()
  const publish = vi.fn().mockRejectedValueOnce(lost)
  await page.sendForm(publish).catch(() => {})
  // The lost reply raises the question. `refused` lets the homework go out, and its success ends
  // the doubt, so the next `sendForm` asks nothing.
  const again = page.sendForm(publish)
  await answer('refused')
  await again
  // Another class is given the same, and then the works are sent.
  await page.sendForm(publish)
  publish.mockRejectedValueOnce(lost)
  await page.sendForm(publish).catch(() => {})
  // The last `sendForm` was lost, but that concerns the form alone: the works go out unasked, and
  // the stack is deleted.
  await page.send(async () => {})
  expect([dialogs.modals, stored()]).toEqual([[], undefined])
})

it('does not send again unasked what the camera hands over after a lost reply', async () => {
  const camera = [work('a', '1'), work('b', '2')]
  // `isHandedOver` spares the question on opening, while `sent` still brings it before the next
  // submission.
  const left = { ...stack('essay', 'spring'), camera, isHandedOver: true, sent: true }
  storedValues.set('imgList', left)
  const page = await openPage()
  const submit = vi.fn()
  void page.send(submit).catch(() => {})
  await vi.waitFor(() => expect(dialogs.modals).toHaveLength(1))
  expect(submit).not.toHaveBeenCalled()
})

it('has a stack for the camera whose address has lost its name, or has a wrong one', () => {
  // A name is accepted when it begins with one of the known places; an empty one and `userInfo` do
  // not, and get the first place.
  const names = ['imgList_o2', '', 'userInfo'].map(stackNameFrom)
  expect(names).toEqual(['imgList_o2', 'imgList', 'imgList'])
})

it('hands works to the camera and back, although the storage is full', () => {
  // Fails one write, as a full storage does.
  vi.spyOn(JSON, 'stringify').mockImplementationOnce(() => {
    throw new Error('full')
  })
  const key = stackKey('imgList')
  const taken = { ...stack('essay', 'spring'), camera: [work('a', '1')] }
  expect(key.set(taken)).toBe(false)
  // A new key object finds the stack, because what the storage refuses is held in memory by name
  // for the whole module.
  expect(stackKey('imgList').get()).toEqual(taken)
  key.remove()
  expect(key.get()).toBeUndefined()
  // It has said that nothing more can be kept.
  dialogs.modals[0].answer('confirmed')
})

it('finds a work that is graded again after a reload, and asks nothing', async () => {
  storedValues.set('imgList', stack('essay', 'spring', work('other', '9')))
  const page = await openPage('essay', 'own', ['1', '2'])
  page.works.value[0].name = '周可'
  await flushPromises()
  page.close()
  // The same pictures lead back to the page's own stack, with the name typed before. The stack
  // under `imgList` has other pictures and is not touched.
  const reloaded = await openPage('essay', 'own', ['1', '2'])
  expect(reloaded.works.value).toEqual(page.works.value)
  expect(stored()?.works).toEqual([work('other', '9')])
})

it('sends nothing before every picture is uploaded', async () => {
  const list = useWorkList({ noun: '作文', maxPictures: 6 })
  expect(list.areReady()).toBe(false)
  await answer('confirmed')

  const store = vi.fn(stubUploads().store)
  store.mockRejectedValueOnce(new Error('no network'))
  const pictures = createPictureList({ draftId: list.works.value[0].listId, store })
  list.works.value[0].userImgAnswerList = [{ imgUrl: 'stored' }]
  await pictures.add([{ path: 'tmp/1/a.jpg' }])
  expect(list.areReady()).toBe(false)
  expect(dialogs.toast?.text).toBe('第1篇有图片上传失败，正在重新上传')
  expect(list.areReady()).toBe(false)
  expect(dialogs.toast?.text).toBe('请等待所有图片上传完成')

  pictures.setUploaded(['stored'])
  expect(list.areReady()).toBe(true)
  list.works.value = []
  expect(list.areReady()).toBe(false)
})

it('has the camera wait for running uploads, and refuses only for a picture that fails', async () => {
  const list = useWorkList({ noun: '作文', maxPictures: 6 })
  const uploads = stubUploads()
  const pictures = createPictureList({ draftId: list.works.value[0].listId, store: uploads.store })
  void pictures.add([{ path: 'tmp/1/a.jpg' }])
  await vi.waitFor(() => expect(uploads.calls).toHaveLength(1))
  const isUploaded = list.isUploadedSoon()
  expect(dialogs.loading).toBe('正在上传照片...')
  // The check is still pending here and shows the loading text; accepting the upload settles it to
  // true without a toast.
  uploads.calls[0].accept('stored')
  expect([await isUploaded, shownToast()]).toEqual([true, undefined])

  // Marked as failed by hand, the picture is uploaded again by the check itself, which refuses
  // only after that attempt fails too.
  pictures.pictures[0].status = 'failed'
  const isRetried = list.isUploadedSoon()
  await vi.waitFor(() => expect(uploads.calls).toHaveLength(2))
  uploads.calls[1].refuse()
  expect([await isRetried, shownToast()]).toEqual([false, '第1篇有图片上传失败，正在重新上传'])
})
