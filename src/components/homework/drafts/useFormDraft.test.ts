/*
 * Tests what becomes of a form's draft when the form is closed, sent or opened again. `openForm`
 * stands for one page: it runs `useFormDraft` in an effect scope of its own, answers the questions
 * expected on opening, and its `close` stops the scope. Pages opened one after another share the
 * value stored under `key`, so a test tells its story with a first, second and third page. A
 * request that never settles stands for an app that closes before the reply.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { pictureDraftId } from '@/components/attachments/drafts'
import { dialogs } from '@/platform/dialogs'
import { closeTopLayer, hasLayer } from '@/platform/pages/backButton'
import { hasUnsavedWork } from '@/platform/unfinishedWork'
import { openTestPage, storedValues } from '@/testSupport'
import { createPictureList } from '@/utils/pictures/pictureList'
import { useFormDraft } from './useFormDraft'

const key = 'trip_draft'

/** Answers the questions that come up; one that does not is a failure. */
async function openForm(answers: Record<string, 'confirmed' | 'refused' | 'deleted'> = {}) {
  // There is no component to own the composable's effects, so this scope does. Stopping it when
  // the test ends also closes pages that the test has left open.
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  const page = scope.run(() =>
    useFormDraft<{ text: string; day: string; attachmentsId: string }>({
      name: 'trip',
      id: '',
      key,
      offer: '',
    }),
  )!
  const opening = page.begin({ text: '', day: '周一', attachmentsId: '' })
  // `opening` is awaited only after this loop, because the form it gives depends on the answers.
  // The questions must come in the order given.
  for (const [title, answer] of Object.entries(answers)) {
    await vi.waitUntil(() => dialogs.modals[0]?.title === title)
    dialogs.modals[0].answer(answer)
  }
  page.form.value = await opening
  await nextTick()
  const type = async (text: string) => {
    page.form.value!.text = text
    await nextTick()
  }
  return { ...page, type, close: () => scope.stop() }
}

it('offers the saved draft, and brings back what was changed in it', async () => {
  const first = await openForm()
  await first.type('动物园')
  first.saveDraft()
  first.close()
  const second = await openForm({ 发现草稿: 'confirmed' })
  expect(second.form.value!.text).toBe('动物园')
  expect(hasUnsavedWork()).toBe(false)
  await second.type('植物园')
  expect(hasUnsavedWork()).toBe(true)
  second.close()
  // No answers are given, so unsaved changes must come back without a question, unlike the draft
  // that she saved herself.
  const third = await openForm()
  expect(third.form.value!.text).toBe('植物园')
  await third.sendForm(async () => {})
  expect(storedValues.get(key)).toBeUndefined()
})

it('lets a saved draft go with the form that was sent from it', async () => {
  const first = await openForm()
  await first.type('动物园')
  first.saveDraft()
  // The request stays without a reply, so the next opening asks whether the form was submitted.
  // Deleting it there must remove the saved draft too.
  void first.sendForm(() => new Promise(() => {}))
  await flushPromises()
  first.close()
  const second = await openForm({ 请先确认是否已提交: 'deleted' })
  expect(second.form.value!.text).toBe('')
  expect(storedValues.get(key)).toBeUndefined()
})

type Form = Awaited<ReturnType<typeof openForm>>
/**
 * Two orders that lead to the same doubt: the draft is saved and then sent, or sent in vain and
 * then saved. In both, the draft must remember that it may be published.
 */
const publishing = {
  'saved before the app closed': async (form: Form) => {
    form.saveDraft()
    void form.sendForm(() => new Promise(() => {}))
  },
  'saved after the reply got lost': async (form: Form) => {
    // An error without a code doesn't tell whether the service has taken the form.
    await form.sendForm(() => Promise.reject(new Error())).catch(() => {})
    form.saveDraft()
  },
}
it.each(Object.entries(publishing))(
  'a draft %s says the next day that it may be published',
  async (_, saveDraftAnd) => {
    // Only the date is faked, so `waitUntil` still runs on real timers while the clock jumps a day
    // ahead.
    vi.useFakeTimers({ toFake: ['Date'] })
    const first = await openForm()
    await first.type('动物园')
    await saveDraftAnd(first)
    first.close()

    vi.setSystemTime(Date.now() + 24 * 3_600_000)
    const opening = openForm()
    await vi.waitUntil(() => dialogs.modals[0])
    expect(dialogs.modals[0].content).toMatch(/可能已经(发布|提交)/)
    dialogs.modals[0].answer('refused')
    const second = await opening
    expect(second.form.value!.text).toBe('动物园')
    // A failure with a code is an answer from the service, so the draft no longer counts as sent.
    await second.sendForm(() => Promise.reject({ code: 1001 })).catch(() => {})
    expect(storedValues.get(key)).toMatchObject({ isSent: false })
  },
)

it('asks before it is published again, also when the draft was saved since the reply got lost', async () => {
  const page = await openForm()
  await page.type('动物园')
  await publishing['saved after the reply got lost'](page)
  const publish = vi.fn()
  const again = page.sendForm(publish).catch(() => {})
  await flushPromises()
  expect(dialogs.modals[0]?.title).toBe('可能已经提交')
  // Dismissing the question counts as a no.
  dialogs.modals[0].answer('dismissed')
  await again
  expect(publish).not.toHaveBeenCalled()
})

// The first has another version, the second has no `data`.
it.each([
  { version: 2, savedAt: 0, data: { text: '动物园' } },
  { version: 1, savedAt: 0 },
])('removes %j without a word: it is no draft', async (stored) => {
  storedValues.set(key, stored)
  expect((await openForm()).form.value!.text).toBe('')
  expect([dialogs.toast, storedValues.get(key)]).toEqual([undefined, undefined])
})

it('offers the saved draft to no second page while the first may still publish it', async () => {
  const first = await openForm()
  await first.type('动物园')
  first.saveDraft()
  // The first page is still open and could send the draft, so this one starts empty and asks
  // nothing. Once both are closed, the draft is on offer again.
  const second = await openForm()
  expect([second.form.value!.text, dialogs.modals]).toEqual(['', []])
  first.close()
  second.close()
  expect((await openForm({ 发现草稿: 'confirmed' })).form.value!.text).toBe('动物园')
})

/** It stays on its way. */
function addPhoto(attachmentsId: string) {
  const photos = createPictureList({
    draftId: pictureDraftId(attachmentsId),
    store: () => new Promise(() => {}),
  })
  onTestFinished(() => photos.close())
  void photos.add([{ path: 'tmp/1.jpg', name: '1.jpg' }])
}

it('finds a photo that was on its way when the app closed, after a draft was refused', async () => {
  const first = await openForm()
  await first.type('动物园')
  first.saveDraft()
  first.close()
  const second = await openForm({ 发现草稿: 'refused' })
  const { attachmentsId } = second.form.value!
  addPhoto(attachmentsId)
  // Typing and clearing leaves the text as empty as it was, so only the photo is left to keep.
  // With another `attachmentsId`, the third page wouldn't find it.
  await second.type('植物园')
  await second.type('')
  second.close()
  const third = await openForm({ 发现草稿: 'refused' })
  expect(third.form.value!.attachmentsId).toBe(attachmentsId)
})

it('asks before a photo on its way is lost, unless the saved draft has it', async () => {
  await openTestPage('/pages/homework/common/index')
  const form = await openForm()
  const { attachmentsId } = form.form.value!
  // The back button has a layer to close only once there is something to lose: none for the empty
  // form, one after the photo is added.
  expect(hasLayer()).toBe(false)
  addPhoto(attachmentsId)
  await nextTick()
  expect(hasLayer()).toBe(true)
  // Goes back once and counts the questions that come up. Refusing keeps the form open, and
  // `splice` empties the list, so the next call counts from zero.
  const asks = async () => {
    closeTopLayer()
    await flushPromises()
    return dialogs.modals.splice(0).map(({ answer }) => answer('refused')).length
  }
  expect(await asks()).toBe(1)
  form.saveDraft()
  expect(await asks()).toBe(0)
})

it('keeps a draft that she doesn’t use now, and asks before another takes its place', async () => {
  const first = await openForm()
  await first.type('动物园')
  await first.saveDraft()
  first.close()
  const second = await openForm({ 发现草稿: 'refused' })
  await second.type('植物园')
  const save = async (answer: 'refused' | 'confirmed') => {
    const saving = second.saveDraft()
    // This is read without waiting, so `saveDraft` must raise the question before it first awaits
    // anything.
    expect(dialogs.modals[0].content).toContain('会覆盖上次的草稿')
    dialogs.modals[0].answer(answer)
    await saving
    return (storedValues.get(key) as { data: { text: string } }).data.text
  }
  // The calls run in this order: the refusal leaves the old draft in place, and only the
  // confirmation replaces it.
  expect([await save('refused'), await save('confirmed')]).toEqual(['动物园', '植物园'])
  // The stored draft is now this form's own, so saving over it needs no question.
  await second.saveDraft()
  expect(dialogs.modals).toEqual([])
})
