/*
 * Tests the upload page with its two ways, works sent for grading directly and homework given to
 * classes, and above all its draft. Most tests put a draft into storage or let the page write one,
 * mount the page, answer the dialog about it and compare what is stored afterwards. The stub looks
 * its replies up at each call, so a test can let a request fail first and succeed later.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest'
import { dialogs, type ModalAnswer } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { topPage } from '@/platform/pages/stack'
import { useIdentityStore } from '@/stores/modules/identity'
import { useUserStore } from '@/stores/modules/user'
import { normalizeAnswerConfig, type AnswerConfig } from '@/components/smartGrading/answerConfig'
import { newSettings } from '@/components/smartGrading/publishing/smartHomeworkForm'
import { titleDate } from '@/components/homework/defaultTitle'
import { openTestPage, storedValues, stubService } from '@/testSupport'
import type { Stack } from '@/utils/uploadWorks/stacks'
import { defaultScoreSetting } from '@/pages/homework/smart/components/scoreSettings'
import FastUpload from './index.vue'
import type { FreeUploadForm } from './useFreeUploadForm'

/**
 * The storage key under which the page keeps unsent work.
 */
const draftName = 'smartHomeworkFastUploadDraft'
/**
 * Without pages this is a work that has a name but nothing to send.
 */
const work = (_id: string, ...pages: string[]) => ({
  _id,
  listId: `list_${_id}`,
  name: `${_id}的作业`,
  userImgAnswerList: pages.map((imgUrl) => ({ imgUrl })),
})
/**
 * With this the form has its reference answer, so works can be submitted.
 */
const questionVO = { id: '7', name: '口算答案', subject: '数学' }
/** What a closed page has left, with a reference answer. */
const left = (form: Partial<FreeUploadForm> = {}): Stack<FreeUploadForm> => ({
  kind: 'homework',
  works: [work('a', '1')],
  form: {
    currentTag: 'sample',
    classIds: [],
    scoreSetting: defaultScoreSetting,
    uploadAnswerConfig: normalizeAnswerConfig({ questionVO } as Partial<AnswerConfig>),
    currentSubject: '数学',
    taskTitle: '秋天的口算',
    taskRequirement: '写清步骤',
    attachFiles: [],
    settings: newSettings(),
    ...form,
  },
})
/**
 * Undefined when the draft has been removed, which many tests check.
 */
const stored = () => storedValues.get<Stack<FreeUploadForm>>(draftName)

beforeEach(() => {
  // An hour ahead, so the login is valid throughout a test.
  const expireTime = Date.now() + 3_600_000
  useUserStore().setLoginInfo({ token: 'token', expireTime, userInfo: { id: '1' } })
})

async function openPage(replies: Record<string, unknown> = {}) {
  await openTestPage('/pages/homework/smart/fastUpload/index')
  // Looks up the whole path; calls without a reply of their own get an empty list of records.
  const calls = stubService(({ path }) => replies[path] ?? { code: 200, data: { records: [] } })
  const page = mount(FastUpload, { global: { provide: { [pageKey as symbol]: topPage()! } } })
  // Unmounted after each test, so that no page goes on saving into the next test's storage.
  onTestFinished(() => page.unmount())
  await flushPromises()
  // Matches the full text, so a button whose label merely contains the name isn't taken.
  const find = (name: string) => page.findAll('button').find((button) => button.text() === name)!
  return {
    page,
    calls,
    async tap(name: string) {
      await find(name).trigger('click')
      await flushPromises()
    },
    async remark(text: string) {
      // Found by the start of its placeholder, as the rest may vary.
      await page.get('[placeholder^=备注]').setValue(text)
      await flushPromises()
    },
  }
}

async function answer(choice: ModalAnswer) {
  // Tries again until a dialog is there, because reading the first of none throws.
  await vi.waitFor(() => dialogs.modals[0].answer(choice))
  await flushPromises()
}

const ownClass = { '/user/class/manage/list': { code: 200, data: [{ id: '3', name: '火箭班' }] } }
it('restores works and the form as they were left, with times that have passed', async () => {
  // Both times lie in the past, and restoring must neither drop nor move them.
  const times = { publishTime: '2025-03-03 18:00:00', deadlineTime: '2025-03-04 22:00:00' }
  const settings = { ...newSettings(), ...times, checkMode: true }
  const chosen = { scoreSetting: 'NO_SCORE' as const, classIds: ['3'], settings }
  // The title has the date of its day, which mustn't be replaced by today's.
  const { form } = left({ ...chosen, taskTitle: '03月03日(星期一)口算' })
  storedValues.set(draftName, { ...left(), form })
  const { page, remark } = await openPage(ownClass)
  await answer('confirmed')
  expect(page.text()).toContain('口算答案')
  // A change makes the page save again. The comparison below therefore shows that the form came
  // through restoring and saving unaltered, and that only the name differs.
  await remark('李想')
  expect(stored()).toMatchObject({ works: [{ ...work('a', '1'), name: '李想' }], form })
})

it('keeps what was written for classes until they have it', async () => {
  const path = '/user/smartGrading/homework/create/smart'
  const replies: Record<string, unknown> = {
    [path]: new Response('', { status: 502 }),
    ...ownClass,
  }
  const { page, tap } = await openPage(replies)
  await tap('班级上传')
  await page.get('[placeholder=请写任务要求]').setValue('写清步骤')
  await page.get('[role=checkbox]').trigger('click')
  await tap('创建作业')
  // Emptied here, so that the next page's question is the first dialog again.
  expect(dialogs.modals.splice(0)[0].content).toMatch('可能已经发布成功')
  // She leaves to look for it, and comes back.
  page.unmount()
  const next = await openPage(replies)
  expect(dialogs.modals[0].title).toBe('上次的作业可能已经提交')
  // Refusing keeps the draft, with the requirement and the class still in it.
  await answer('refused')
  expect(stored()).toMatchObject({ form: { taskRequirement: '写清步骤', classIds: ['3'] } })

  // The open page uses the same object of replies, so its next attempt succeeds.
  replies[path] = { code: 200, data: { homeworkId: '9' } }
  await next.tap('创建作业')
  // The draft goes only after the service has confirmed the homework.
  expect(stored()).toBeUndefined()
})

it('keeps an answer for unsent works, but not for homework that classes are given', async () => {
  // The default title and no requirement: nothing that the teacher has written.
  const nothing = { taskTitle: titleDate(Date.now(), '星期'), taskRequirement: '' }
  storedValues.set(draftName, { ...left(nothing), works: [work('a')] })
  const { tap } = await openPage()
  await answer('confirmed')
  // For works that are sent directly, the chosen answer alone is worth keeping, even without a
  // picture.
  expect(stored()?.form?.uploadAnswerConfig.questionVO).toEqual(questionVO)
  await tap('班级上传')
  // Once the page is set to homework for classes, the answer no longer counts and the draft is
  // removed.
  expect(stored()).toBeUndefined()
})

it('still lacks the answer that was to be chosen', async () => {
  const uploadAnswerConfig = normalizeAnswerConfig()
  // The tab for a reference answer is chosen, but no answer was picked before the page closed.
  storedValues.set(draftName, left({ currentTag: 'sample', uploadAnswerConfig }))
  const { page, tap } = await openPage()
  await answer('confirmed')
  // The tab is restored as it was, so submitting asks for the answer instead of going on without
  // one.
  expect(page.get('[aria-pressed=true]').text()).toBe('参考答案')
  await tap('提交作业')
  expect(dialogs.toast?.text).toBe('请选择参考答案')
})

it('keeps no remark without pictures', async () => {
  storedValues.set(draftName, left())
  const { remark } = await openPage()
  // The old draft is thrown away, so whatever is stored afterwards comes from the remark.
  await answer('deleted')
  await remark('只有备注')
  expect(stored()).toBeUndefined()
})

it('sends the pages with the reference answer, and keeps everything when that fails', async () => {
  const path = '/user/smartGrading/submit/batch'
  // Refused with a message of the service, which the page has to show as it is.
  const replies: Record<string, unknown> = { [path]: { code: 2027, msg: '服务繁忙' } }
  storedValues.set(draftName, left())
  const { calls, tap, remark } = await openPage(replies)
  await answer('confirmed')
  await tap('提交作业')
  expect(dialogs.toast?.text).toBe('服务繁忙')
  // After the failure the works are still there for another attempt.
  expect(stored()?.works).toEqual([work('a', '1')])

  replies[path] = { code: 200 }
  await tap('提交作业')
  expect(dialogs.modals[0].title).toBe('作业提交成功')
  // Saving must have stopped by now, or this change would bring back a draft of works that were
  // already sent.
  await remark('a late change')
  expect(stored()).toBeUndefined()
  // The draft knows just the address of a page, and the remaining fields are filled in for
  // sending.
  const image = { imgUrl: '1', imgH: 0, imgW: 0, direction: 0, canvasH: 0, canvasW: 1300 }
  const empty = { invalidImgUrl: '', imgRotateUrl: '', resizeUrl: '' }
  // The last request is the successful one. The ids that works have within the page aren't sent.
  expect(calls.findLast((call) => call.path === path)?.body).toEqual({
    list: [{ name: 'a的作业', userImgAnswerList: [{ ...image, ...empty }] }],
    scoreSetting: 'REFERENCE_SCORE',
    questionId: '7',
  })
  // Answers the last dialog, so that none is left open.
  await answer('confirmed')
})

it('names the homework after the subject, unless its title was typed before that has loaded', async () => {
  useIdentityStore().setIdentity({ stage: 'PRIMARY', subject: 'Math', role: 'TEACHER' })
  const path = '/user/auth/identify/subjects/PRIMARY'
  // Holds the names of the subjects back until the title has been typed.
  let load!: (reply: unknown) => void
  const { page, tap } = await openPage({ [path]: new Promise((done) => (load = done)) })
  await tap('班级上传')
  const title = page.get<HTMLTextAreaElement>('[placeholder=请输入作业标题]')
  // As long as those names are missing, the title falls back on 语文.
  expect(title.element.value).toMatch(/\(星期.\)语文任务$/)
  await title.setValue('口算')
  load({ code: 200, data: [{ value: 'Math', label: '数学' }] })
  await flushPromises()
  // The late names must not overwrite what was typed.
  expect(title.element.value).toBe('口算')

  // This page gets no subjects from its own stub, so 数学 comes from what was loaded before.
  const next = await openPage()
  const named = next.page.get<HTMLTextAreaElement>('[placeholder=请输入作业标题]')
  expect(named.element.value).toMatch(/数学任务$/)
})

// Walks through the checks one after another: pictures first, then the reference answer once that
// tab is chosen, then a class for homework.
it('says what is missing before anything is sent', async () => {
  const { calls, tap } = await openPage()
  await tap('提交作业')
  expect(dialogs.toast?.text).toBe('请上传第1份作业图片')
  await tap('参考答案')
  await tap('提交作业')
  expect(dialogs.toast?.text).toBe('请选择参考答案')
  await tap('班级上传')
  await tap('创建作业')
  expect(dialogs.toast?.text).toBe('请选择布置班级')
  // Neither of the two paths for sending was called, so the checks come before the requests.
  expect(calls.filter(({ path }) => /submit\/batch|create/.test(path))).toEqual([])
})
