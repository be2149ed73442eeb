/*
 * Mounts the publishing page on a stubbed service and taps its buttons by their text. The service
 * is one object, `stored`, which both sides change: what the page writes is merged into it, and a
 * test edits it directly to play a colleague. Replies are copies, so the page learns of such an
 * edit only through a later request. `openPublication` has to finish first, as it signs in, opens
 * the address and waits for the page to settle.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { ParentPublishState } from '@/api/answerCards/examPublication'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { useUserStore } from '@/stores/modules/user'
import { openTestPage, shownToast, stubService } from '@/testSupport'
import PublishPage from './publish.vue'

/** `stored` is what the service has. */
async function openPublication(stored: ParentPublishState, { losesReplies = false } = {}) {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const session = { token: 'a', expireTime: Date.now() + 60_000, userInfo: { id: 1 } }
  useUserStore().setLoginInfo(session)
  stubService(({ method, path, body }) => {
    if (path.endsWith('/jwt/token')) return { code: 200, data: 'card' }
    // The write is stored before the reply can get lost, so the service has published although the
    // page sees an error.
    if (method !== 'GET') Object.assign(stored, body, { published: true })
    if (method !== 'GET' && losesReplies) throw new Error('no reply')
    return { data: structuredClone(stored) }
  })
  await openTestPage('/pages/agent/answer-sheet-exam/publish?examConfigId=1&classId=2')
  const page = mount(PublishPage, { global: { provide: { [pageKey as symbol]: topPage() } } })
  await flushPromises()
  const tap = async (name: string) => {
    // The text has to match exactly; without such a button the tap throws, and the test fails
    // there.
    await page
      .findAll('button')
      .find((button) => button.text() === name)!
      .trigger('click')
    await flushPromises()
  }
  return { page, tap }
}

it('shows that parents see the results, although the reply got lost', async () => {
  const { page, tap } = await openPublication({ published: false }, { losesReplies: true })
  await tap('发布给家长')
  await vi.waitFor(() => expect(page.text()).toContain('撤回发布'))
})

it('shows parents nothing again that a colleague has hidden', async () => {
  const everything = {
    totalScore: true,
    questionScores: true,
    annotatedImages: true,
    comments: true,
    classAverage: true,
  }
  const stored: ParentPublishState = { published: true, visibleConfig: everything }
  const { page, tap } = await openPublication(stored)
  // The index follows the order of the switches on the page: 0 is the total score, 3 the comments.
  const hide = (index: number) => page.findAll('[role=switch]')[index].trigger('click')

  // This comes after the page has loaded, so the page still takes the class average for visible.
  // Saving must send only the switch that was touched here.
  stored.visibleConfig = { ...everything, classAverage: false }
  await hide(0)
  await tap('更新设置')
  const hidden = { ...everything, totalScore: false, classAverage: false }
  expect(stored.visibleConfig).toEqual(hidden)
  dialogs.modals = []

  // What was saved here is no change of hers any more.
  stored.visibleConfig = { ...hidden, totalScore: true }
  await hide(3)
  await tap('更新设置')
  expect(stored.visibleConfig).toEqual({ ...hidden, totalScore: true, comments: false })
  dialogs.modals = []

  // Updating the settings of results that were withdrawn meanwhile must not publish them again.
  stored.published = false
  await tap('更新设置')
  expect([stored.published, shownToast()]).toEqual([false, '成绩已撤回，请确认后重新发布'])
  expect(page.text()).toContain('发布给家长')
})

it('sends nothing before the teacher has seen that a pupil has two cards', async () => {
  const stored: ParentPublishState = { published: false, submissions: [] }
  const { page, tap } = await openPublication(stored)
  // They were scanned after the page was opened.
  stored.submissions = ['1', '2'].map((submissionId) => ({
    submissionId,
    studentName: '李明',
    studentNo: '01',
    state: 'ready',
  }))
  await tap('发布给家长')
  expect(dialogs.modals[0].content).toContain('李明的家长会收到多份成绩')
  // Confirming means going back to look: nothing is published, and both cards are marked. The
  // other answer, further down, is the one that publishes all the same.
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  expect([stored.published, page.text().match(/多份答卷/g)?.length]).toEqual([false, 2])
  await tap('发布给家长')
  dialogs.modals[0].answer('refused')
  await vi.waitFor(() => expect(stored.published).toBe(true))
})
