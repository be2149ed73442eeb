/*
 * Plays out what becomes of a teacher's unsaved text when a form is closed, sent, reopened or
 * left. A form runs in an effect scope of its own, so stopping the scope stands for closing its
 * page. Edits reach the stored copy through a watcher, and the next form opened under the same
 * name finds that copy and restores, merges, asks about or drops it. The stored values and the
 * dialogs link one form to the next within a test. The order of steps matters: an edit needs a
 * tick to be stored, and a form has to be closed before another can take over its copy.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { failureMessage } from '@/api/failure'
import { hasDrafts } from '@/platform/drafts'
import { dialogs, type ModalAnswer } from '@/platform/dialogs'
import { closeTopLayer, hasLayer } from '@/platform/pages/backButton'
import { stack } from '@/platform/pages/stack'
import { hasUnsavedWork } from '@/platform/unfinishedWork'
import { useUserStore } from '@/stores/modules/user'
import { openTestPage, storedValues } from '@/testSupport'
import { useEditDraft } from './useEditDraft'

const leave = vi.fn()
const discard = vi.fn()
// Resets the calls before each test, because the tests compare total counts and not differences.
beforeEach(() => {
  leave.mockReset()
  discard.mockReset()
})

const day = 24 * 3_600_000
const signIn = () =>
  useUserStore().setLoginInfo({ token: 'token', expireTime: Date.now() + day } as never)

interface Comment {
  comment: string
}

/** Opens the form of a saved comment. Without a session, closing it is like closing the app. */
async function openForm(comment: string, addedTo?: string, options: object = { leave }) {
  // Disposal handlers run when the scope stops: they settle `closed`, which releases the place of
  // the copy. Forms that a test leaves open are stopped at its end, and stopping one twice does no
  // harm.
  const scope = effectScope()
  onTestFinished(() => scope.stop())
  const draft = scope.run(() => useEditDraft<Comment>('essay_1', options))!
  const close = () => scope.stop()
  // `start` rejects when the question about an earlier sending ends without a decision. The scope
  // is stopped before the error goes on, so that the next form can take the same copy. As `form`
  // is still undefined then, neither the watcher nor the disposal touches what is stored.
  draft.form.value = await draft.start({ comment }, { addedTo }).catch((error) => {
    close()
    throw error
  })
  return { ...draft, close }
}

/**
 * The deep watcher that calls `keepCopy` runs with the next flush, not at the assignment. Without
 * the tick, a form closed right afterwards would leave no copy of this text.
 */
async function change({ form }: Awaited<ReturnType<typeof openForm>>, comment: string) {
  form.value!.comment = comment
  await nextTick()
}

/**
 * A dialog opens only after several awaits in `start` or `send`, so this polls until one is there.
 * It answers the first one, so an earlier dialog has to be answered before a later one.
 */
async function answer(value: ModalAnswer) {
  await vi.waitUntil(() => dialogs.modals.length)
  dialogs.modals[0].answer(value)
  await nextTick()
}

// Without a reader, the origin is the JSON of the record, and nothing can be merged. A copy begun
// from 好 therefore returns to 好 but not to 棒. Where the record already equals the copy, it is
// dropped without a toast.
it.each([
  ['the same record', '好', '很好', '已恢复上次没有保存的修改'],
  ['one that was changed elsewhere', '棒', '棒', '内容已有更新，上次的修改没有恢复，请核对'],
  ['one that has the changes', '很好', '很好', undefined],
])('after a closed app, %s shows %s as %s', async (_, record, shown, told) => {
  const first = await openForm('好')
  await change(first, '很好')
  first.close()
  expect((await openForm(record)).form.value).toEqual({ comment: shown })
  expect(dialogs.toast?.text).toBe(told)
})

/**
 * The ways a request can end. A refusal puts the `sent` mark back to what it was before the try,
 * while a lost reply keeps it. `closed` stays pending, so only what was stored before the request
 * counts.
 */
const sendings = {
  none: undefined,
  succeeded: async () => {},
  refused: () => Promise.reject({ code: 1001, msg: '班级已解散' }),
  lost: () => Promise.reject(new Error('no reply')),
  closed: () => new Promise(() => {}),
}

// With `addedTo`, the origin is empty, so any new form of this name matches the copy. Only one
// that may have been sent raises the question: `refused` restores the text and `deleted` drops it.
// Rows with `today` expect no dialog.
describe('a new form after a closed app', () => {
  const restored = '已恢复上次没有保存的修改'
  it.each([
    ['none', 'today', restored, '很好'],
    ['succeeded', 'today', undefined, ''],
    ['refused', 'today', restored, '很好'],
    ['closed', 'refused', restored, '很好'],
    ['lost', 'refused', restored, '很好'],
    ['lost', 'deleted', undefined, ''],
  ] as const)('with its sending %s, %s: %s', async (sending, when, told, shown) => {
    const first = await openForm('', '作业列表')
    await change(first, '很好')
    const request = sendings[sending]
    // Not awaited, because the `closed` request stays pending. The catch keeps the rejected ones
    // from surfacing as unhandled errors.
    void (request && first.send<unknown>(request).catch(() => {}))
    await flushPromises()
    first.close()

    // Awaiting here would block the test, since opening may wait for the answer given next.
    const second = openForm('', '作业列表')
    if (when === 'refused' || when === 'deleted') await answer(when)
    expect((await second).form.value).toEqual({ comment: shown })
    expect(dialogs.toast?.text).toBe(told)
  })
})

it('keeps what she changes after it was saved', async () => {
  const first = await openForm('好')
  await change(first, '很好')
  // A successful sending makes 很好 the saved record, so the next change is stored with that as its
  // origin and fits the form reopened with 很好.
  await first.send(sendings.succeeded)
  await change(first, '很好，继续')
  first.close()
  expect((await openForm('很好')).form.value).toEqual({ comment: '很好，继续' })
})

it('says that changes may have been saved when the app closed before the reply', async () => {
  const first = await openForm('好')
  await change(first, '很好')
  // The text is marked and stored before the request is called, so the copy says that it may have
  // been sent although no reply comes.
  void first.send(sendings.closed)
  await nextTick()
  first.close()
  // The service has trimmed or completed them.
  expect((await openForm('很好。')).form.value).toEqual({ comment: '很好。' })
  expect(dialogs.toast?.text).toBe('上次的修改可能已经保存，请核对')
})

it('keeps what may have been sent while the teacher looks, and until she decides', async () => {
  signIn()
  const first = await openForm('', '学生名单', { discard })
  // Opening without a copy has already called `discard` for the blank record. The last expectation
  // is only about what follows.
  discard.mockReset()
  await change(first, '很好')
  await first.send(sendings.lost).catch(() => {})
  // Such as a second hand-in of the same work.
  const second = first.send(sendings.refused).catch(() => {})
  // `refused` sends again here. When the service then refuses this second try, the mark of the
  // first one stays, so the text still counts as possibly sent.
  await answer('refused')
  await second
  first.close()

  // Both answers keep the form from opening and leave the copy in place for the next round. Only
  // `confirmed` calls `leave`, to go and look.
  for (const [later, hasClosed] of [
    ['dismissed', 0],
    ['confirmed', 1],
  ] as const) {
    const second = openForm('', '学生名单', { discard, leave })
    // The expectation is attached before the answer, so that the rejection is handled when it
    // comes.
    const notOpened = expect(second).rejects.toMatchObject({ msg: /请先到学生名单查看/ })
    await answer(later)
    await notOpened
    expect(leave).toHaveBeenCalledTimes(hasClosed)
  }
  const third = openForm('', '学生名单', { discard })
  await answer('refused')
  expect((await third).form.value).toEqual({ comment: '很好' })
  expect(discard).not.toHaveBeenCalled()
})

it('drops changes, and what belongs to them, when the teacher leaves the page', async () => {
  signIn()
  const first = await openForm('好', undefined, { discard })
  await change(first, '很好')
  expect(storedValues.names()).toContain('editDraft_essay_1')
  first.close()
  // Opening has called `discard` too, hence the check of the last call only. `false` tells that
  // the text was not saved.
  expect(discard).toHaveBeenLastCalledWith({ comment: '很好' }, false)
  expect(storedValues.names()).not.toContain('editDraft_essay_1')
})

/**
 * The tick lets the form put up its layer for the back button before that layer is closed.
 */
async function pressBack(value: ModalAnswer) {
  await nextTick()
  closeTopLayer()
  await answer(value)
}

it('asks before changes are dropped, and only then', async () => {
  const { form, goBack, close } = await openForm('好')
  await nextTick()
  expect(hasLayer()).toBe(false)
  await goBack()
  expect(leave).toHaveBeenCalledOnce()

  form.value!.comment = '很好'
  await pressBack('dismissed')
  expect([leave.mock.calls.length, hasDrafts()]).toEqual([1, true])
  await pressBack('confirmed')
  // Dropping clears the copy before it calls `leave`. Without a `discard` option, no place is kept
  // either, so the storage is empty.
  expect([leave.mock.calls.length, storedValues.names()]).toEqual([2, []])
  close()
  expect(hasLayer()).toBe(false)
})

it.each([
  [true, '第二步好'],
  [false, '第一步好'],
])(
  'asks only about her work, and returns the rest alone only where it is to: %s',
  async (returnsAlone, shown) => {
    // Strips the step, so 第一步好 and 第二步好 both count as 好 and moving between steps loses no work.
    // With `returnsAlone`, the step is stored nevertheless; without it, the copy is removed. 第二步很好
    // differs in the work itself and raises the layer.
    const workOf = ({ comment }: Comment) => comment.replace(/^第.步/, '')
    const first = await openForm('第一步好', '作业列表', { workOf, returnsAlone })
    await change(first, '第二步好')
    expect(hasLayer()).toBe(false)
    first.close()
    const second = await openForm('第一步好', '作业列表', { workOf })
    expect(second.form.value).toEqual({ comment: shown })
    await change(second, '第二步很好')
    expect(hasLayer()).toBe(true)
  },
)

it('stays while the changes are sent, and asks no more once they are saved', async () => {
  const { form, goBack, send, close } = await openForm('好')
  form.value!.comment = '很好'
  // The real function is assigned while `send` runs up to its request, which happens before `send`
  // returns its promise.
  let finish = () => {}
  const sending = send(() => new Promise<void>((resolve) => (finish = resolve)))
  // The text already equals what was sent, so nothing counts as unsaved. Only `isSending` holds
  // the page here.
  await goBack()
  expect([dialogs.modals.length, leave.mock.calls.length]).toEqual([0, 0])
  finish()
  await sending
  await goBack()
  expect([dialogs.modals.length, leave.mock.calls.length]).toEqual([0, 1])
  close()
})

it('leaves no draft when a change is undone', async () => {
  const draft = await openForm('好')
  await change(draft, '很好')
  await change(draft, '好')
  expect([hasLayer(), storedValues.names()]).toEqual([false, []])
  draft.close()
})

it('gives the same form on another page a copy of its own, and loses neither', async () => {
  const first = await openForm('好')
  await change(first, '很好')
  const second = await openForm('好')
  expect(second.form.value).toEqual({ comment: '好' })
  expect(second.draftId.value).not.toBe(first.draftId.value)
  await change(second, '真好')
  first.close()
  second.close()

  // The forms open one after another and stay open, so each takes a place that the ones before it
  // don't hold. The third finds no text left and shows the record.
  const reopened = [await openForm('好'), await openForm('好'), await openForm('好')]
  expect(reopened.map(({ form }) => form.value!.comment)).toEqual(['很好', '真好', '好'])
})

// The untouched form leaves an entry without `data`, and the outdated one has the origin 好. The
// search for a place passes over both and takes the one that holds 真棒.
it('finds the text of a closed app behind forms that were untouched or are outdated', async () => {
  const untouched = await openForm('棒', undefined, { discard })
  const outdated = await openForm('好')
  await change(outdated, '很好')
  const latest = await openForm('棒')
  await change(latest, '真棒')
  for (const { close } of [untouched, outdated, latest]) close()

  expect((await openForm('棒')).form.value).toEqual({ comment: '真棒' })
  expect(dialogs.toast?.text).toBe('已恢复上次没有保存的修改')
})

it('asks before it restores an older text of what was sent, when the phone was full', async () => {
  const first = await openForm('', '作业列表')
  await change(first, '很好')
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // Taken before the spy is set, so that the mock can still write without calling itself.
  const setItem = localStorage.setItem.bind(localStorage)
  // Lets an entry be replaced only by a text that is no longer. 很好，继续努力 doesn't fit, so 很好 stays.
  // Marking it as sent still works, because `true` is one letter shorter than `false`.
  const full = vi.spyOn(localStorage, 'setItem').mockImplementation((entry, text) => {
    if (text.length > (localStorage.getItem(entry)?.length ?? 0)) throw new Error('full')
    setItem(entry, text)
  })
  await change(first, '很好，继续努力')
  // The full storage brings up a dialog of its own, which has to go before the question about the
  // restored text.
  await answer('confirmed')
  void first.send(() => new Promise(() => {}))
  first.close()
  full.mockRestore()

  const opening = openForm('', '作业列表')
  await answer('deleted')
  expect((await opening).form.value).toEqual({ comment: '' })
})

it('asks nothing when its page was left while it loaded', async () => {
  const first = await openForm('', '作业列表')
  await change(first, '很好')
  void first.send(() => new Promise(() => {}))
  first.close()

  // `openForm` would wait without end, because `start` stays pending once its page is closed. It
  // must still release the copy, which the form opened afterwards finds.
  const scope = effectScope()
  const left = scope.run(() => useEditDraft<{ comment: string }>('essay_1'))!
  void left.start({ comment: '' }, { addedTo: '作业列表' })
  scope.stop()
  await flushPromises()
  expect(dialogs.modals).toEqual([])
  const opening = openForm('', '作业列表')
  await answer('refused')
  expect((await opening).form.value).toEqual({ comment: '很好' })
})

const page = 'pages/zc/chinese/dictation/showPage'
// Each row gives the place, the answer, how many requests were made in all, and the pages open at
// the end. `confirmed` goes to look and sends nothing more, `dismissed` stays, and `refused` sends
// again.
it.each([
  ['学生名单', 'confirmed', 1, 'left'],
  ['首页', 'confirmed', 1, ['pages/index/index']],
  ['作业列表', 'confirmed', 1, ['pages/homework/index']],
  ['题目列表', 'confirmed', 1, [page, 'pages/index/ZcQuestionPage/index']],
  ['作业列表', 'dismissed', 1, [page]],
  ['作业列表', 'refused', 2, [page]],
] as const)(
  'asks before it adds the same or a corrected text to %s again: %s',
  async (place, answered, sent, shown) => {
    await openTestPage(`/${page}`)
    const { form, send } = await openForm('', place)
    const request = vi.fn().mockRejectedValueOnce(new Error('no reply')).mockResolvedValue('added')
    form.value!.comment = '很好'
    await send(request).catch(() => {})
    form.value!.comment = '很好，继续'
    // Turns a rejection into a value, so that it is handled while the dialog is open and can be
    // checked below. An empty failure message means that stopping here is not reported as an
    // error.
    const again = send(request).catch((error) => error)
    await answer(answered)
    if (sent === 2) expect(await again).toBe('added')
    else expect(failureMessage(await again, '发布失败')).toBe('')
    const open = leave.mock.calls.length ? 'left' : stack.map(({ route }) => route.path)
    expect([request.mock.calls.length, open]).toEqual([sent, shown])
    expect(form.value).toEqual({ comment: '很好，继续' })
  },
)

it.each([undefined, '作业列表'])(
  'what she writes after a lost reply is unsaved, and returns (added to %s)',
  async (addedTo) => {
    const first = await openForm('', addedTo)
    await change(first, '很好')
    await first.send(sendings.lost).catch(() => {})
    // The form equals what was sent, so leaving loses nothing. The longer text differs from it and
    // brings the layer back.
    expect(hasLayer()).toBe(false)
    await change(first, '很好，继续')
    await pressBack('dismissed')
    expect(leave).not.toHaveBeenCalled()
    first.close()

    // Without `addedTo`, the record now has the sent 很好, and the copy merges in what was written
    // since. With it, the origins match and the teacher is asked first.
    const opening = openForm(addedTo ? '' : '很好', addedTo)
    if (addedTo) await answer('refused')
    expect((await opening).form.value).toEqual({ comment: '很好，继续' })
  },
)

it('asks before a photo on its way is lost, which was added after a lost reply', async () => {
  const isPending = ref(false)
  const { send } = await openForm('', '作业列表', { leave, isPending: () => isPending.value })
  await send(sendings.lost).catch(() => {})
  // The text is the same as sent, so a comparison of texts would let her leave. A pending upload
  // counts by itself.
  isPending.value = true
  await pressBack('dismissed')
  expect(leave).not.toHaveBeenCalled()
})

describe('a form with a reader', () => {
  const saved = { title: '秋游', place: '公园', times: 1 }
  const discardPictures = vi.fn()

  /** `service` is the record that a colleague changes, and that the form saves. */
  async function openTrip(service: { trip: typeof saved }) {
    const scope = effectScope()
    onTestFinished(() => scope.stop())
    const draft = scope.run(() =>
      useEditDraft<{ title: string; place: string }, typeof saved>('trip', {
        discard: discardPictures,
      }),
    )!
    // Returns a fresh object for each read, as a service would, and can be made to fail once.
    const read = vi.fn(async () => ({ ...service.trip }))
    const formOf = ({ title, place }: typeof saved) => ({ title, place })
    draft.form.value = await draft.start(formOf(service.trip), { read, formOf })
    // Puts the form over the record just read, so `times`, which the form doesn't know, keeps the
    // colleague's value.
    const save = () =>
      draft.send(async (trip, stored) => void (service.trip = { ...stored, ...trip }))
    return { ...draft, read, save, close: () => scope.stop() }
  }

  it('changes only what she has changed, also at the second save', async () => {
    const service = { trip: saved }
    const { form, save } = await openTrip(service)
    // Only the place changes here, and only the title in the form. Merged against the opened 秋游
    // and 公园, the save writes 春游, 动物园 and 2.
    service.trip = { title: '秋游', place: '动物园', times: 2 }
    form.value!.title = '春游'
    await save()
    expect(service.trip).toEqual({ title: '春游', place: '动物园', times: 2 })
    expect(form.value).toEqual({ title: '春游', place: '动物园' })
    expect(hasUnsavedWork()).toBe(false)

    // The first save has moved the base to 春游 and 动物园. So 动物园 in the form is not taken for her
    // edit, and 植物园 gets through.
    service.trip = { title: '春游', place: '植物园', times: 3 }
    form.value!.title = '野餐'
    await save()
    expect(service.trip).toEqual({ title: '野餐', place: '植物园', times: 3 })
  })

  it('sends nothing, and marks nothing as sent, when the record can’t be read', async () => {
    const service = { trip: saved }
    const { form, read, send, isSent } = await openTrip(service)
    form.value!.title = '春游'
    // The read comes before the mark and the request, so its failure leaves the form as it was and
    // not sent.
    read.mockRejectedValueOnce(new Error('offline'))
    const request = vi.fn()
    await expect(send(request)).rejects.toMatchObject({ mayHaveWorked: false })
    expect([request.mock.calls.length, isSent.value, form.value!.title]).toEqual([0, false, '春游'])
  })

  // A change to another field merges whatever became of the sending. Where both changed the title,
  // hers returns after a refusal, with a request to check. After a lost reply the record wins,
  // because hers may have been saved and then changed.
  it.each([
    ['refused', { ...saved, place: '动物园' }, '春游', '动物园', /修改$/],
    ['refused', { ...saved, title: '春游二' }, '春游', '公园', /修改，内容已有更新，请核对$/],
    ['lost', { ...saved, place: '动物园' }, '春游', '动物园', /修改$/],
    // It was saved, and the colleague has changed it since.
    ['lost', { ...saved, title: '春游二' }, '春游二', '公园', /可能已经保存/],
  ] as const)(
    'after a closed app, %s, returns to %j',
    async (sending, trip, title, place, told) => {
      const service: { trip: typeof saved } = { trip: saved }
      const first = await openTrip(service)
      first.form.value!.title = '春游'
      await first.send<unknown>(sendings[sending]).catch(() => {})
      first.close()
      // Changed only after the form was closed, so the first sending still read the old record.
      service.trip = trip
      expect((await openTrip(service)).form.value).toEqual({ title, place })
      expect(dialogs.toast?.text).toMatch(told)
    },
  )
})
