/*
 * Follows one pupil's pictures through refused and lost replies, leaving and coming back.
 * `openUpload` stores a photo and mounts the page, and tests add more by emitting `stored` from
 * `PageSources`, as if they had been picked. What happens next depends on whether the pictures
 * differ from those found on opening, and whether `doubtfulWorks` holds exactly this content.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import type { AnswerImage } from '@/api/essays/essays'
import { LostReply } from '@/api/failure'
import { dialogs } from '@/platform/dialogs'
import { hasLayer } from '@/platform/pages/backButton'
import { useUserStore } from '@/stores/modules/user'
import { openTestPage, shownToast, storedValues, stubService } from '@/testSupport'
import { discardAllPictures } from '@/utils/pictures/pictureList'
import PageSources from '@/components/upload/PageSources/PageSources.vue'
import PupilUpload from './PupilUpload.vue'

beforeEach(async () => {
  discardAllPictures()
  await openTestPage('/pages/index/index')
})

/** A page with one photo, as an earlier run of the app has left it. */
function openUpload(
  submit: (pictures: AnswerImage[]) => Promise<unknown>,
  waitingPupils?: () => Promise<Array<{ id: string }>>,
) {
  useUserStore().setLoginInfo({
    token: 't',
    expireTime: Date.now() + 60_000,
    userInfo: { id: '1' },
  })
  stubService(() => ({ code: 200 }))
  const photo = { id: '1', status: 'success', path: '', url: 'https://cdn/1.jpg', name: '' }
  // Has to be stored before mounting: `usePupilWork` compares with what it finds when it is set
  // up. This photo alone is therefore no change, and leaving does not drop it. The key holds the
  // homework id and the pupil id given below.
  storedValues.set('unsentPictures_pupil_h_7', [photo])
  const reloadOpener = vi.fn()
  const page = mount(PupilUpload, {
    props: {
      title: '请上传学生作文',
      homeworkId: 'h',
      missing: '请上传作文图片',
      submitText: '提交作文',
      pupilId: '7',
      waitingPupils,
      submit,
      reloadOpener,
      documentTexts: { converting: '', failed: '', tooLong: '最多只能上传6张图片' },
    },
  })
  onTestFinished(() => page.unmount())
  const tapSubmit = async () => {
    const button = page.findAll('button').find((item) => item.text() === '提交作文')!
    await button.trigger('click')
    await flushPromises()
  }
  return { page, tapSubmit, reloadOpener }
}

// A lost reply makes the work doubtful, so it is kept and nothing holds the teacher back. After a
// refusal the work is dropped on leaving if it has changed since opening, as with the added
// picture, and kept if it has not.
it.each([
  // She has to leave the page to see whether the work has arrived.
  { what: 'may have been sent', error: new LostReply(), adds: ['2.jpg'], isKept: true },
  { what: 'are refused, and new', error: { code: 500 }, adds: ['2.jpg'], isKept: false },
  { what: 'are refused, and were kept before', error: { code: 500 }, adds: [], isKept: true },
])('leaving keeps pictures that $what: $isKept', async ({ error, adds, isKept }) => {
  const { page, tapSubmit } = openUpload(() => Promise.reject(error))
  page.getComponent(PageSources).vm.$emit('stored', adds)
  await flushPromises()
  await tapSubmit()
  // A layer means that the back button has something to deal with before the page is left, which
  // is wanted just where pictures would be lost.
  expect(hasLayer()).toBe(!isKept)
  page.unmount()
  expect(!!storedValues.get('unsentPictures_pupil_h_7')).toBe(isKept)
})

it('keeps as many pages of a long document as there is room for, and says so', async () => {
  const submit = vi.fn<(pictures: AnswerImage[]) => Promise<void>>(async () => {})
  const { page, tapSubmit } = openUpload(submit)
  const pages = (count: number) => Array.from({ length: count }, (_, index) => `${index}.jpg`)
  // With the stored photo these five make 6, which still fits. The next one would be the seventh
  // and brings the message.
  page.getComponent(PageSources).vm.$emit('stored', pages(5))
  expect(shownToast()).toBeUndefined()
  page.getComponent(PageSources).vm.$emit('stored', pages(1))
  expect(shownToast()).toBe('最多只能上传6张图片')
  await flushPromises()
  await tapSubmit()
  expect(submit.mock.lastCall![0]).toHaveLength(6)
})

it('sends nothing twice when only the reply got lost', async () => {
  let waiting = [{ id: '7' }]
  const submit = vi.fn(async () => {
    // The service has taken the work, so the pupil is no longer waiting, although the page sees a
    // failure.
    waiting = []
    throw new LostReply()
  })
  const loadWaiting = vi.fn(async () => waiting)
  const first = openUpload(submit, loadWaiting)
  await first.tapSubmit()
  // She has gone back to look.
  first.page.unmount()
  // The same photo is stored again, so the content matches the entry in `doubtfulWorks`, which
  // outlives the first page. That is why the list of waiting pupils is asked for before anything
  // is sent.
  const { tapSubmit } = openUpload(submit, loadWaiting)
  // While the list can't be loaded, nobody knows whether the work has arrived: the first tap must
  // neither send nor report success. The second finds the pupil gone from the list and finishes
  // without calling `submit` again.
  loadWaiting.mockRejectedValueOnce(new Error('no network'))
  await tapSubmit()
  expect(dialogs.modals.pop()?.content).toContain('请先查看该学生的作业')
  await tapSubmit()
  expect([shownToast(), submit.mock.calls.length]).toEqual(['提交成功', 1])
})

it('sends a photo that was added after a lost reply', async () => {
  const submit = vi.fn<(pictures: AnswerImage[]) => Promise<void>>(async () => {})
  submit.mockRejectedValueOnce(new LostReply())
  const { page, tapSubmit } = openUpload(submit, async () => [])
  await tapSubmit()
  // The new picture changes the content, so the work is no longer the doubtful one and is sent
  // without a look at the list. The empty list would otherwise count as arrived, and this picture
  // would never be sent.
  page.getComponent(PageSources).vm.$emit('stored', ['2.jpg'])
  await flushPromises()
  await tapSubmit()
  expect(submit.mock.lastCall![0]).toHaveLength(2)
})
