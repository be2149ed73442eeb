/*
 * Mounts the class page of a homework on a stubbed service and works it by the names of its
 * buttons and pupils. `openHomework` returns helpers for tapping, selecting and reading the bodies
 * that were sent to a path. Tests override single replies, some with functions whose result
 * changes between calls, to imitate grading that goes on meanwhile.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { dialogs } from '@/platform/dialogs'
import { layers } from '@/platform/layers'
import { pageKey } from '@/platform/pages/hooks'
import { stack } from '@/platform/pages/stack'
import { openTestPage, storedValues, stubService, type ServiceCall } from '@/testSupport'
import HomeworkPage from './index.vue'

const path = '/pages/homework/smart/detail/index'

/**
 * One each that is graded, reviewed, failed without an answer id, and not submitted.
 */
const pupils = [
  { studentId: '1', studentName: '王一', answerId: 1, status: 'Corrected' },
  { studentId: '2', studentName: '李二', answerId: 2, status: 'Checked' },
  { studentId: '3', studentName: '张三', answerId: null, status: 'CorrectFailed' },
  { studentId: '4', studentName: '赵四', status: 'UnSubmit' },
]

/** Opens the page; `replies` has the data of calls by the ends of their paths. */
async function openHomework(replies: Record<string, unknown> = {}, query = 'homeworkId=7') {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  await openTestPage(`${path}?${query}`)
  const homework = { id: '7', classId: '5', name: '练习', settings: { checkMode: true } }
  const calls = stubService(({ path: called }) => {
    // The given replies are spread last, so they replace the defaults of the same key.
    const known: Record<string, unknown> = {
      'detail/7': homework,
      'submitInfo/7': { submittedList: pupils, submittedCount: 3, notSubmittedCount: 1 },
      'today/submit': { remainNum: 9 },
      ...replies,
    }
    // Takes the first key that the path ends with; a call without one gets a success with no data.
    const name = Object.keys(known).find((end) => called.endsWith(end))
    const reply = name && known[name]
    // A function is called anew for each request and returns the whole reply, with its code.
    return typeof reply === 'function' ? reply() : { code: 200, data: reply }
  })
  const page = mount(HomeworkPage, {
    global: { provide: { [pageKey as symbol]: stack[0] }, stubs: { teleport: true } },
  })
  await flushPromises()
  const tap = async (name: string) => {
    // A sheet may have a button of the same name as the page, so the last one is taken.
    const button = page.findAll('button').filter((other) => other.text().trim() === name)
    await button.at(-1)!.trigger('click')
    // What a tap opens may be imported on demand, and has to be there before the next step.
    await vi.dynamicImportSettled()
    await flushPromises()
  }
  // Matches part of the text, so 全选 works like a pupil's name.
  const select = async (name: string) => {
    const cells = page.findAll('[role=checkbox]').filter((cell) => cell.text().includes(name))
    await cells[0].trigger('click')
  }
  const sent = (end: string) =>
    calls.filter((call: ServiceCall) => call.path.endsWith(end)).map(({ body }) => body)
  return { page, calls, tap, select, sent }
}

it('follows the analysis of the reference answer, then lists the works that waited for it', async () => {
  vi.useFakeTimers()
  // Consumed one by one: the first poll finds the analysis running, the second finds it failed.
  const states = ['Analysis', 'Fail']
  const { page, sent } = await openHomework({
    'detail/7': { id: '7', questionId: '6', analysisStatus: 'Analysis' },
    'analysisStatus/6': () => ({ code: 200, data: states.shift() }),
  })
  expect(page.text()).not.toContain('范本解析失败')
  await vi.advanceTimersByTimeAsync(10_000)
  // Two polls fit into the ten seconds. The pupils were requested on opening and once more when
  // the analysis had ended.
  expect([sent('analysisStatus/6').length, sent('submitInfo/7').length]).toEqual([2, 2])
  expect(page.text()).toContain('范本解析失败')
})

it('lists the scores of works that are graded meanwhile', async () => {
  vi.useFakeTimers()
  let status = 'Uploaded'
  // The list's copy keeps 'Uploaded', while the status call reads the variable when it is made.
  const { page, tap } = await openHomework({
    'submitInfo/7': { submittedList: [pupils[0], { ...pupils[1], status }] },
    'statusAndScore/2': () => ({ code: 200, data: { status, userScore: 88 } }),
  })
  await tap('显示成绩')
  const cells = () => page.findAll('.pupil-cell')
  // Only 王一 counts as graded so far, so the tab with scores has a single cell.
  expect(cells()).toHaveLength(1)
  status = 'Corrected'
  await vi.advanceTimersByTimeAsync(10_000)
  // The polled status brings 李二 into the tab, along with the score.
  expect(cells()[1].html()).toMatch(/88/)
})

it('reviews what is graded, and takes back only what is reviewed', async () => {
  const { tap, select, sent } = await openHomework()
  await tap('标记审核')
  // Selects everyone on offer, yet the request below has answer 1 alone, because 李二 is already
  // reviewed and 张三 has no work id.
  await select('全选')
  await tap('确定审核')
  await tap('标记审核')
  // The stub's list hasn't changed, so 王一 still counts as not reviewed and there is nothing to
  // take back.
  await select('王一')
  await tap('取消审核')
  expect(dialogs.toast?.text).toBe('请选择已审核的学生')
  await select('李二')
  // Now both are selected, and only answer 2 is sent.
  await tap('取消审核')
  expect([sent('batchCheck'), sent('batchCancelCheck')]).toEqual([
    [{ answerIds: [1] }],
    [{ answerIds: [2] }],
  ])
})

it('enlarges the page that was tapped, of the two on a cover', async () => {
  const pages = ['a', 'b', 'c'].map((name) => `https://files/${name}.jpg`)
  const work = { ...pupils[0], correctResult: { userImgAnswerList: pages } }
  const { page, tap } = await openHomework({ 'submitInfo/7': { submittedList: [work] } })
  await tap('批量优秀')
  await page.get('.cover img').trigger('click')
  // The first image in the cover's markup is page b, so the viewer starts at index 1 of all three
  // pages, not of the two on the cover.
  expect(layers.map(({ props }) => props)).toEqual([{ pictures: pages, current: 1 }])
  // The layers outlive the page, so this one is closed for the tests that follow.
  layers[0].close()
})

// With one regrading left and two works chosen, the dialog names both numbers and nothing is sent,
// even when it is confirmed. With two left, the ordinary question appears and both ids go out. 张三
// has no answer id, so a message takes the place of the dialog.
it.each([
  { chosen: ['王一', '李二'], remainNum: 1, asks: '今日还能再批1次，本次需要2次' },
  { chosen: ['王一', '李二'], remainNum: 2, asks: '提示', answerIds: ['1', '2'] },
  { chosen: ['张三'], remainNum: 2, says: '暂无可重批的作业' },
])('regrades a selection: %o', async ({ chosen, remainNum, asks, says, answerIds }) => {
  const { tap, select, sent } = await openHomework({ 'today/submit': { remainNum } })
  await tap('一键重批')
  for (const name of chosen) await select(name)
  await tap('确认重批')
  // In the last case both sides are undefined, which proves that no dialog was opened.
  expect(dialogs.modals[0]?.title).toBe(asks)
  if (says) expect(dialogs.toast?.text).toBe(says)
  dialogs.modals[0]?.answer('confirmed')
  await flushPromises()
  expect(sent('reCorrectAll')).toEqual(answerIds ? [{ answerIds }] : [])
})

it('a preview requests nothing, refuses what would change something, and leaves nothing behind', async () => {
  const preview = { title: '古诗默写', requirement: '', className: '', uploadAnswerConfig: {} }
  storedValues.set('smartHomeworkTeacherPreviewData', preview)
  const { page, calls, tap } = await openHomework({}, 'previewMode=teacher')
  expect(page.text()).toContain('古诗默写')
  for (const name of ['添加学生', '一键提醒', '去修改', '已上传', '学情分析报告']) {
    // Cleared so that each button has to show the message itself.
    dialogs.toast = undefined
    await tap(name)
    // The name is compared along with the message so that a failure tells which button it was.
    expect([name, dialogs.toast]).toEqual([name, { text: '预览模式下不可操作' }])
  }
  expect(calls).toEqual([])
  page.unmount()
  // Leaving the page removes the stored preview.
  expect(storedValues.get('smartHomeworkTeacherPreviewData')).toBeUndefined()
})
