/*
 * Mounts the upload page against a stubbed service and plays through handing in the pages of a
 * recognition run, and through starting the next run. openRun keeps one mutable run, from which
 * the stub answers each reading and into which it writes the pages recorded for a pupil. Tests act
 * through buttons, events of the two sheets and answers to modals. Choosing pages and a pupil only
 * leads to a modal; the work goes out once that is confirmed.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import type { PupilPages } from '@/api/homework/homework'
import { RunType, type GridBatchResult, type PageAssignment } from '@/api/homework/recognition'
import { hasUnsavedWork } from '@/platform/unfinishedWork'
import { dialogs } from '@/platform/dialogs'
import { openTestPage, shownToast, storedValues, stubService } from '@/testSupport'
import FailedPagesSheet from './FailedPagesSheet.vue'
import type { PendingPupil } from './pageResults'
import PupilSheet from './PupilSheet.vue'
import RecognitionUpload from './RecognitionUpload.vue'

const updatePath = '/user/homework/grid/updateResult/1'
/**
 * Pages a, b and c have no pupil, while m1 and m2 belong to pupil 8. They are interleaved so that
 * a test can tell the order of the run from the order of marking. Each call builds new page
 * objects, because the stub changes them.
 */
const run = (type: RunType): GridBatchResult => ({
  type,
  status: 'Detected',
  successNum: 1,
  failNum: 3,
  imgResultJson: [
    { status: 0, imgUrl: 'a' },
    { status: 1, imgUrl: 'm1', studentId: '8', name: '王一诺' },
    { status: 0, imgUrl: 'b' },
    { status: 0, imgUrl: 'c' },
    { status: 1, imgUrl: 'm2', studentId: '8', name: '王一诺' },
  ],
})

/**
 * Has no code, unlike a refusal by the service, so it leaves open whether the request took effect.
 */
const lost = new Error('No reply')
const going = { status: 'Uploaded', imgResultJson: null } as const

beforeEach(() => openTestPage('/pages/index/index'))

interface Options {
  /** Another one where a run is going on in the end, because that is followed on. */
  homeworkId?: string
  type?: RunType
  split?: (page: string) => unknown
  submit?: () => Promise<unknown>
  mayReceive?: () => Promise<boolean>
  /** The reading of the run waits for it. */
  until?: Promise<unknown>
  /** The run is going on. */
  isRunning?: boolean
  /** What the service makes of new pages, and of the run that it has. */
  start?: (latest: GridBatchResult) => unknown
}

/**
 * Mounts the page with pupils 7 and 8 and lets the first reading finish, unless until holds it
 * back. The returned run, pupils and mocks can be changed afterwards to decide what the next
 * request finds.
 */
async function openRun({
  type = RunType.essay,
  split,
  until,
  isRunning,
  start,
  homeworkId = '1',
  ...options
}: Options = {}) {
  // Tests assign to this object to let the run begin or end between two readings.
  const latest: GridBatchResult = { ...run(type), ...(isRunning && going) }
  const calls = stubService(async ({ path, body }) => {
    if (path.includes('grid/detail')) {
      await until
      // Only the top level is copied, so a later change of the status doesn't reach into a reading
      // already given out.
      return { code: 200, data: { ...latest } }
    }
    // The handler is async, so an error thrown by start reaches the page as a rejected request.
    if (path.includes('submit/batch')) return start!(latest)
    if (path === updatePath) {
      const { imgUrlList, studentId } = body as PageAssignment
      // Recorded pages get their pupil here, so the next reading no longer has them among the
      // failed ones.
      for (const page of latest.imgResultJson!) {
        if (imgUrlList.includes(page.imgUrl)) Object.assign(page, { status: 1, studentId })
      }
      return { code: 200 }
    }
    if (path.includes('splitByUrl')) return split!((body as { imgUrl: string }).imgUrl)
    return { code: 200 }
  })
  const submit = vi.fn<(work: PupilPages) => Promise<unknown>>(options.submit ?? (async () => {}))
  const tellOpener = vi.fn()
  const pupils: PendingPupil[] = [
    { id: '7', name: '李梓涵' },
    { id: '8', name: '王一诺' },
  ]
  // Gives out a copy, so a change to pupils shows only when the page loads the list again.
  const loadPupils = vi.fn(async () => [...pupils])
  const page = mount(RecognitionUpload, {
    props: {
      homeworkId,
      runType: type,
      noun: '作文',
      loadPupils,
      submit,
      tellOpener,
      mayReceive: options.mayReceive,
    },
    slots: { default: () => '说明', crop: () => '裁剪' },
  })
  await flushPromises()
  const tap = async (text: string) => {
    // Takes the first button that contains the text: 确定提交 also finds 确定提交（1张图）, and of several
    // cards with the same button the first one is tapped.
    const button = page.findAll('button').find((item) => item.text().includes(text))!
    await button.trigger('click')
    await flushPromises()
  }

  return {
    page,
    latest,
    pupils,
    loadPupils,
    submit,
    tellOpener,
    recorded: () => calls.filter(({ path }) => path === updatePath).map(({ body }) => body),
    reads: () => calls.filter(({ path }) => path.includes('grid/detail')).length,
    tap,
    /** Marks these pages in this order, and gives them to the pupil. */
    async assign(pages: string[], pupilId: string) {
      const sheet = page.getComponent(FailedPagesSheet)
      // After a work is handed in the sheet may be open already, and then needs no tap.
      if (!sheet.props('show')) await tap('手动归类识别失败图片')
      sheet.vm.$emit('update:modelValue', pages)
      sheet.vm.$emit('confirm')
      // Emits what the sheet would emit for a choice. The helper ends before the modal is
      // answered, so the test decides whether the work goes out.
      page.getComponent(PupilSheet).vm.$emit('update:modelValue', pupilId)
      page.getComponent(PupilSheet).vm.$emit('confirm')
      await flushPromises()
    },
    /** The texts on the cards of the first pages. */
    labels: () => page.findAll('.page-result .label').map((label) => label.text()),
    sheetPupils: () =>
      page
        .getComponent(PupilSheet)
        .props('pupils')
        .map(({ id }) => id),
    answer: async (reply: 'confirmed' | 'refused') => {
      // Answers the modal at the front of the list, so one has to be open.
      dialogs.modals[0].answer(reply)
      await flushPromises()
    },
  }
}

const pictures = (...addresses: string[]) => addresses.map((imgUrl) => ({ imgUrl }))

it('hands in the marked pages in their order, and starts anew for the next pupil', async () => {
  const { page, assign, answer, submit, tellOpener, recorded, reads } = await openRun()
  await assign(['c', 'a'], '7')
  expect(submit).not.toHaveBeenCalled()
  await answer('confirmed')

  // The order is that of marking, c before a, although the run has a first.
  const work = { homeworkId: '1', studentId: '7', userImgAnswerList: pictures('c', 'a') }
  expect(submit).toHaveBeenCalledExactlyOnceWith(work)
  expect(recorded()).toEqual([{ studentId: '7', imgUrlList: ['c', 'a'], splitImgUrlList: [] }])
  expect(tellOpener).toHaveBeenCalledOnce()
  // One reading on opening, and one after the work was recorded.
  expect(reads()).toBe(2)
  const sheet = page.getComponent(FailedPagesSheet)
  // The sheet is open again with only b left, and neither marks nor a pupil carried over.
  expect(sheet.props()).toMatchObject({ show: true, modelValue: [], pages: ['b'] })
  expect(page.getComponent(PupilSheet).props()).toMatchObject({ show: false, modelValue: '' })
})

it('offers no page again that it has handed in, though the run still has it without a pupil', async () => {
  const { page, assign, answer, labels } = await openRun()
  await assign(['a'], '7')
  // From here on no request gets a reply, so neither the record nor a new reading can take page a
  // away. The page has to remember by itself what it handed in.
  stubService(() => new Promise(() => {}))
  await answer('confirmed')
  expect(page.getComponent(FailedPagesSheet).props()).toMatchObject({
    show: true,
    pages: ['b', 'c'],
  })
  expect(labels()[0]).toBe('上传成功')
})

it('hands in the columns of every page', async () => {
  // Page b has no columns and goes along whole, so c, b, a becomes c1, c2, b, a1, a2.
  const split = (page: string) => ({
    code: 200,
    data: page === 'b' ? [] : [`${page}1`, `${page}2`],
  })
  const { assign, answer, submit, recorded } = await openRun({ type: RunType.essayColumns, split })
  await assign(['c', 'b', 'a'], '7')
  await answer('confirmed')
  const columns = ['c1', 'c2', 'b', 'a1', 'a2']
  expect(submit.mock.calls).toEqual([
    [{ homeworkId: '1', studentId: '7', userImgAnswerList: pictures(...columns) }],
  ])
  // The record names the whole pages and, apart from them, the pictures that were sent. For a run
  // without columns the second list is empty.
  expect(recorded()).toEqual([
    { studentId: '7', imgUrlList: ['c', 'b', 'a'], splitImgUrlList: columns },
  ])
})

// All three cases stop before the modal. Where told is left out, the page itself must show no
// toast.
it.each([
  {
    name: 'a page cannot be split',
    options: { type: RunType.essayColumns, split: () => ({ code: 500 }) },
    told: '图片处理失败，请稍后重试',
  },
  { name: 'the pupil may not receive pages', options: { mayReceive: async () => false } },
  { name: 'the chosen pupil is no longer in the list', pupilId: '9', told: '请选择学生' },
])('hands in nothing when $name, and keeps the marks', async ({ options, pupilId, told }) => {
  const { page, assign, submit } = await openRun(options)
  await assign(['b'], pupilId ?? '7')
  expect(dialogs.modals).toEqual([])
  expect(dialogs.toast?.text).toBe(told)
  expect(submit).not.toHaveBeenCalled()
  expect(page.getComponent(FailedPagesSheet).props('modelValue')).toEqual(['b'])
  // They are no work to ask about before leaving.
  expect(hasUnsavedWork()).toBe(false)
})

it('keeps the choices when the service refuses, and says why', async () => {
  // A refusal with a code is a definite answer: the work wasn't taken, so nothing is recorded and
  // the same choice can be confirmed again.
  const submit = () => Promise.reject({ code: 1001, msg: '今日批改次数不足' })
  const { page, assign, answer, recorded, tellOpener } = await openRun({ submit })
  await assign(['b'], '7')
  await answer('confirmed')
  expect(dialogs.toast?.text).toBe('今日批改次数不足')
  expect(page.getComponent(FailedPagesSheet).props('modelValue')).toEqual(['b'])
  expect(page.getComponent(PupilSheet).props()).toMatchObject({ show: true, modelValue: '7' })
  expect(recorded()).toEqual([])
  expect(tellOpener).not.toHaveBeenCalled()
})

it('hands in all pages of a recognised pupil, and only once for two taps', async () => {
  const { page, tap, answer, submit } = await openRun()
  await tap('手动归类识别失败图片')
  // With the sheet closed beforehand, the check at the end shows that handing in from a card
  // doesn't open it.
  page.getComponent(FailedPagesSheet).vm.$emit('update:show', false)
  await tap('提交该学生作业')
  await tap('提交该学生作业')
  // The second tap comes while the first modal still waits, and must not add another.
  expect(dialogs.modals).toHaveLength(1)
  await answer('confirmed')
  expect(submit).toHaveBeenCalledExactlyOnceWith({
    homeworkId: '1',
    studentId: '8',
    userImgAnswerList: pictures('m1', 'm2'),
  })
  expect(page.getComponent(FailedPagesSheet).props('show')).toBe(false)
})

it("sends a pupil's recognised pages along, each where it is in the run", async () => {
  const { assign, answer, submit, recorded, labels } = await openRun()
  await assign(['c', 'b'], '8')
  await answer('confirmed')
  // The run has a, m1, b, c, m2. The marked pages fill the places of b and c in the order of
  // marking, which gives m1, c, b, m2.
  const pages = ['m1', 'c', 'b', 'm2']
  expect(submit.mock.calls).toEqual([
    [{ homeworkId: '1', studentId: '8', userImgAnswerList: pictures(...pages) }],
  ])
  expect(recorded()).toEqual([{ studentId: '8', imgUrlList: pages, splitImgUrlList: [] }])
  // The cards are those of a, m1, b and c; only a is still without a pupil.
  expect(labels()).toEqual(['上传失败', '上传成功', '上传成功', '上传成功'])
})

it('after a lost reply, looks before it sends a work again', async () => {
  const { page, assign, answer, tap, submit, loadPupils, pupils, recorded } = await openRun()
  // Every sending from here on loses its reply, so only the list of pupils can show whether a work
  // arrived.
  submit.mockRejectedValue(lost)
  await assign(['b'], '7')
  await answer('confirmed')
  await tap('确认上传')
  // The list of pupils can't tell.
  loadPupils.mockRejectedValueOnce(lost)
  await answer('confirmed')
  // The list failed to load, so whether the first work arrived stays unknown, and it isn't sent a
  // second time.
  expect([shownToast(), submit.mock.calls.length]).toEqual(['提交失败，请稍后重试', 1])
  await tap('确认上传')
  await answer('confirmed')
  // Now the list loads and still has pupil 7, which means that the work didn't arrive. It is sent
  // again, and that reply is lost too.
  expect([submit.mock.calls.length, recorded()]).toEqual([2, []])

  // Pupil 7 leaves the list, as happens once a work has arrived.
  pupils.shift()
  await tap('手动归类识别失败图片')
  // Another page is not that work.
  await assign(['a'], '7')
  await answer('confirmed')
  expect(submit.mock.lastCall![0].userImgAnswerList).toEqual(pictures('a'))
  await assign(['b'], '7')
  await answer('confirmed')
  // The third call was the one with page a. Page b for pupil 7 counts as arrived, so it is
  // reported as handed in without a fourth call.
  expect([shownToast(), submit.mock.calls.length]).toEqual(['提交成功', 3])
  expect(page.getComponent(FailedPagesSheet).props('pages')).toEqual(['a', 'c'])
})

it('gives a pupil further pages, without those handed in before', async () => {
  const { assign, answer, submit, pupils, sheetPupils } = await openRun()
  // Handing in takes pupil 8 off the list, as the service would; the sheet must offer the pupil
  // all the same.
  submit.mockImplementation(async () => void pupils.splice(1))
  await assign(['a'], '8')
  await answer('confirmed')
  expect(sheetPupils()).toEqual(['7', '8'])
  await assign(['b'], '8')
  await answer('confirmed')
  const sent = submit.mock.calls.map(([work]) => work.userImgAnswerList)
  // The first work takes m1 and m2 along because they were waiting. The second has b alone, since
  // the others went out before.
  expect(sent).toEqual([pictures('a', 'm1', 'm2'), pictures('b')])
})

it('also after the app was closed, gives further pages to a pupil whom the run knows', async () => {
  const { assign, answer, submit, pupils, sheetPupils, loadPupils, tap } = await openRun()
  // Changed after the first loading, so the list that the sheet loads lacks pupil 8. The run still
  // names that pupil on m1 and m2.
  pupils.splice(1)
  await tap('手动归类识别失败图片')
  expect(loadPupils).toHaveBeenCalledTimes(2)
  expect(sheetPupils()).toEqual(['7', '8'])
  await assign(['b'], '8')
  await answer('confirmed')
  // A pupil who is no longer pending has no waiting pages, so m1 and m2 stay out.
  expect(submit.mock.lastCall![0].userImgAnswerList).toEqual(pictures('b'))
})

it("keeps a card's own page and pupil apart from the marked ones", async () => {
  const { page, tap, answer, submit } = await openRun()
  // The first such button is on the card of page a. Its sheet is closed without confirming, so
  // neither that page nor pupil 7 may turn up among the marked ones.
  await tap('选择学生上传')
  page.getComponent(PupilSheet).vm.$emit('update:modelValue', '7')
  page.getComponent(PupilSheet).vm.$emit('update:show', false)
  await tap('手动归类识别失败图片')
  expect(page.getComponent(FailedPagesSheet).props('modelValue')).toEqual([])
  expect(page.getComponent(PupilSheet).props('modelValue')).toBe('')
  page.getComponent(FailedPagesSheet).vm.$emit('update:modelValue', ['c', 'b'])
  page.getComponent(FailedPagesSheet).vm.$emit('update:show', false)

  await tap('选择学生上传')
  page.getComponent(PupilSheet).vm.$emit('update:modelValue', '7')
  page.getComponent(PupilSheet).vm.$emit('confirm')
  await flushPromises()
  await answer('confirmed')
  // Confirming from the card sends its own page only, and the marks c and b outlast it.
  expect(submit.mock.lastCall![0].userImgAnswerList).toEqual(pictures('a'))
  expect(page.getComponent(FailedPagesSheet).props('modelValue')).toEqual(['c', 'b'])
})

it('keeps the form of a teacher who is adding pages when an earlier run arrives late', async () => {
  // The promise runs its callback at once, so arrive is set before openRun uses the promise.
  let arrive!: () => void
  const until = new Promise<void>((resolve) => (arrive = resolve))
  const { page, tap } = await openRun({ until })
  await tap('添加图片')
  arrive()
  await flushPromises()
  // The form with no pictures is still there, although the reading has brought a run with results.
  expect(page.text()).toContain('确定提交（0张图）')
})

it.each([
  { isRunning: false, shown: '确定提交（1张图）' },
  { isRunning: true, shown: '自动识别中' },
])('shows photos that a closed app has left: $shown', async ({ isRunning, shown }) => {
  const photo = { id: 'o1', status: 'success', path: '', url: 'new', name: '' }
  // Stored before mounting, under a key that ends in the homework's id, where the page looks for
  // photos not yet sent.
  storedValues.set('unsentPictures_class_1', [photo])
  const { page } = await openRun({ isRunning })
  expect(page.text()).toContain(shown)
})

it('offers no pupil again when the run has ended and the list of pupils fails to load', async () => {
  // Has to come before mounting, so that the timer for following the run is a fake one too.
  vi.useFakeTimers()
  const { latest, loadPupils, labels, page } = await openRun({ isRunning: true })
  // Set after the first loading, so it is the next one, at the end of the run, that fails.
  loadPupils.mockRejectedValueOnce(lost)
  Object.assign(latest, { ...run(RunType.essay), status: 'Corrected' })
  await vi.advanceTimersByTimeAsync(3000)
  vi.useRealTimers()
  // Without a list of pupils the card of m1 has no label, which leaves those of a, b and c.
  expect(labels()).toEqual(['上传失败', '上传失败', '上传失败'])
  expect(page.text()).not.toContain('提交该学生作业')
})

it('asks before the next run takes away the pages without a pupil', async () => {
  const photo = { id: 'o1', status: 'success', path: '', url: 'new', name: '' }
  storedValues.set('unsentPictures_class_1', [photo])
  const start = vi.fn(() => ({ code: 200 }))
  const { page, tap, answer } = await openRun({ start })
  await tap('确定提交')
  // The three pictures are a, b and c, which the next run would replace.
  expect(dialogs.modals[0].content).toBe('还有3张图片没有归类，再次提交后将无法归类')
  await answer('refused')
  // Refusing leads back to the results, where the pages can still be given to pupils. The photo is
  // kept for the later attempt.
  expect(page.text()).toContain('手动归类识别失败图片')
  await tap('再次批量上传')
  await tap('确定提交（1张图）')
  expect(start).not.toHaveBeenCalled()
  await answer('confirmed')
  expect(start).toHaveBeenCalledOnce()
})

it('asks before a class’s photos are lost, but not once a failed start has told her to try later', async () => {
  const photo = { id: 'o1', status: 'success', path: '', url: 'new', name: '' }
  storedValues.set('unsentPictures_class_1', [photo])
  const start = () => ({ code: 500 })
  const { page, tap, answer } = await openRun({ start })
  // Photos left from an earlier visit count as unsaved work as soon as the page opens.
  expect(hasUnsavedWork()).toBe(true)
  await tap('确定提交')
  await answer('confirmed')
  expect([shownToast(), hasUnsavedWork()]).toEqual(['提交失败，请稍后重试', false])
  page.unmount()
  // Leaving without a question must not cost the photos: they stay stored for the next visit.
  expect(storedValues.get('unsentPictures_class_1')).toHaveLength(1)
  // The paper that goes with the photos stays, too.
  expect(page.emitted('dropped')).toBeUndefined()
})

it('keeps photos without a question while a run is going on, which may have them', async () => {
  const photo = { id: 'o1', status: 'success', path: '', url: 'new', name: '' }
  storedValues.set('unsentPictures_class_2', [photo])
  const { page } = await openRun({ isRunning: true, homeworkId: '2' })
  expect(hasUnsavedWork()).toBe(false)
  page.unmount()
  expect(storedValues.get('unsentPictures_class_2')).toHaveLength(1)
})

it.each([
  { name: 'is going on', now: going, shown: '自动识别中', starts: 1 },
  { name: 'has not begun', now: {}, shown: '确定提交', starts: 2 },
])('after a lost reply, a run that $name', async ({ name, now, shown, starts }) => {
  const photo = { id: 'o1', status: 'success', path: '', url: 'new', name: '' }
  // The name serves as the homework's id as well, so the two cases share no stored photos.
  const key = `unsentPictures_class_${name}`
  storedValues.set(key, [photo])
  const start = vi.fn((latest: GridBatchResult) => {
    // Changes the run before the reply is lost: in one case the service has begun, in the other
    // nothing happened.
    Object.assign(latest, now)
    throw lost
  })
  const { page, tap, answer, tellOpener } = await openRun({ start, homeworkId: name })
  const submit = async () => {
    await tap('确定提交')
    await answer('confirmed')
  }
  await submit()
  expect(page.text()).toContain(shown)
  const isShown = starts === 1
  expect(tellOpener).toHaveBeenCalledTimes(isShown ? 1 : 0)
  // A run found going on has taken the photos, so they are dropped from storage. Otherwise they
  // stay, and a second submission calls start again.
  expect(!!storedValues.get(key)).toBe(!isShown)
  if (!isShown) await submit()
  expect(start).toHaveBeenCalledTimes(starts)
})
