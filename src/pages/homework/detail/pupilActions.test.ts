/*
 * Checks what a teacher can do with the essays of a homework: open or regrade one, regrade or
 * review several, and see a score that was changed elsewhere. The actions are taken from a bare
 * component, while the two sheets are mounted by themselves and pressed through `confirmIn`. The
 * lists are plain objects with a spy for `load`, except in the last test, which uses the real one.
 * The tests answer the menus and questions themselves through `dialogs`, and flush promises before
 * they look at the next step.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { saveScore } from '@/api/essays/essayEdits'
import type { OverviewPupil, PupilList } from '@/components/classOverview/usePupilList'
import { dialogs } from '@/platform/dialogs'
import { pageKey } from '@/platform/pages/hooks'
import { stack } from '@/platform/pages/stack'
import { openTestPage, stubService, type ServiceCall } from '@/testSupport'
import RegradeSheet from './components/RegradeSheet.vue'
import ReviewSheet from './components/ReviewSheet.vue'
import { useEssayHomework } from './useEssayHomework'
import { usePupilActions } from './usePupilActions'

const detailPage = '/pages/homework/detail/index?homeworkId=7'
// With the detail page opened anew, the top of `stack` tells whether a tap has led anywhere.
beforeEach(() => openTestPage(detailPage))

/**
 * The number gives both ids, so pupil 2 is `p2` with the essay `a2`. Without an essay, `answerId`
 * is null.
 */
const pupil = (id: number, status: OverviewPupil['status']) => ({
  id: `p${id}`,
  name: '王一',
  answerId: status === 'UnSubmit' ? null : `a${id}`,
  status,
  isSelected: true,
})

/**
 * `selected` holds the same pupils as `pupils`, so everyone listed is ticked.
 */
const listOf = (...pupils: Array<ReturnType<typeof pupil>>) =>
  ({
    homeworkId: '7',
    pupils,
    selected: pupils,
    load: vi.fn(),
  }) as unknown as PupilList

/**
 * The composable has to be called within a `setup`. That runs during `mount`, so `actions` is
 * filled by the time it is returned.
 */
function actionsOf(list: PupilList, isSecond = false) {
  let actions!: ReturnType<typeof usePupilActions>
  mount({
    setup() {
      actions = usePupilActions({ list, isSecondDraft: ref(isSecond), language: () => 'Chinese' })
      return () => null
    },
  })
  return actions
}

const result = '/pages/zw/index?id=a1&homeworkId=7'
const upload =
  '/pages/homework/upload/index?homeworkId=7&studentId=p1&studentName=%E7%8E%8B%E4%B8%80&zwType=Chinese'

it.each([
  { status: 'UnSubmit', opens: upload },
  { status: 'Uploaded', says: '正在批改中' },
  { status: 'Corrected', opens: result },
  { status: 'Checked', opens: result },
  { status: 'CorrectFailed', says: '批改失败，长按可重批' },
  { status: 'UnSubmit', isSecond: true, hasFirst: true, opens: upload },
  { status: 'UnSubmit', isSecond: true, hasFirst: false, says: '请先提交原稿' },
] as const)('a tap on %o', async ({ status, ...expected }) => {
  // The cases name only what matters to them; the rest gets its defaults here.
  const { opens, says, isSecond, hasFirst } = { isSecond: false, hasFirst: false, ...expected } as {
    opens?: string
    says?: string
    isSecond: boolean
    hasFirst: boolean
  }
  // `data` is the answer to whether the pupil has a first draft.
  const calls = stubService(() => ({ code: 200, data: hasFirst }))
  await actionsOf(listOf(), isSecond).openPupil(pupil(1, status))
  expect([stack.at(-1)!.address, dialogs.toast?.text]).toEqual([opens ?? detailPage, says])
  // A plain homework is opened without asking the service; a second draft costs one request, for
  // the first draft.
  expect(calls).toHaveLength(isSecond ? 1 : 0)
})

it.each([
  { remainNum: 0, title: '今日还能再批0次，无法继续添加', sent: false },
  { remainNum: 1, title: '提示', sent: true, code: 200, says: '已重新批改' },
  { remainNum: 1, title: '提示', sent: true, code: 2002, says: '协同教师无法删除' },
])('regrades a single essay: %o', async ({ remainNum, title, sent, code, says }) => {
  const isRegrade = ({ path }: ServiceCall) => path === '/user/zw/info/reCorrectZw/a1'
  const calls = stubService((call) =>
    isRegrade(call) ? { code, msg: '协同教师无法进行此操作' } : { code: 200, data: { remainNum } },
  )
  const list = listOf()
  // Not awaited, because the menu it opens is answered on the next line.
  void actionsOf(list).pressPupil(pupil(1, 'CorrectFailed'))
  // The first entry of the menu is 重批.
  dialogs.actions!.answer(0)
  await flushPromises()
  expect(dialogs.modals[0].title).toBe(title)
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  // With no regrades left, even confirming the notice sends nothing.
  expect([calls.some(isRegrade), dialogs.toast?.text]).toEqual([sent, says])
  expect(list.load).toHaveBeenCalledTimes(code === 200 ? 1 : 0)
})

/**
 * Three of the four can be regraded; `a3` is still being graded.
 */
const selection = [
  pupil(1, 'Corrected'),
  pupil(2, 'Checked'),
  pupil(3, 'Uploaded'),
  pupil(4, 'CorrectFailed'),
]

it.each([
  { remainNum: 3, answerIds: undefined },
  { remainNum: 4, answerIds: ['a1', 'a2', 'a4'] },
])('regrades what was ticked at the tap, if $remainNum are enough for all', async (expected) => {
  const calls = stubService(() => ({ code: 200, data: { remainNum: expected.remainNum } }))
  // Copied, because a status is changed below and `selection` is shared with other tests.
  const list = listOf(...selection.map((one) => ({ ...one })))
  const sheet = mount(RegradeSheet, { props: { show: true, list, showsScores: false } })
  await confirmIn(sheet)
  // While the question is open, `a3` becomes graded. It must stay out of the request, as the
  // teacher agreed to three essays.
  list.pupils[2].status = 'Corrected'
  if (expected.answerIds) {
    expect(dialogs.modals[0].content).toMatch('选中的3篇作文？重批后批改结果将会被覆盖')
  }
  dialogs.modals[0].answer('confirmed')
  await flushPromises()
  // The first call asks for the quota, the second regrades. Without a second call both sides are
  // undefined.
  expect(calls[1]?.body).toEqual(expected.answerIds && { answerIds: expected.answerIds })
})

it.each([
  ['begins', { code: 200 }, true],
  ['is refused', { code: 500, msg: '批改次数不足' }, false],
])(
  'when regrading %s, the class shows it, or else the selection stays',
  async (_, reply, shows) => {
    // The quota is answered the same way in both cases, so only the regrading itself can fail.
    stubService(({ path }) =>
      path.endsWith('reCorrectZwAll') ? reply : { code: 200, data: { remainNum: 4 } },
    )
    const list = listOf(...selection)
    const sheet = mount(RegradeSheet, { props: { show: true, list, showsScores: false } })
    await confirmIn(sheet)
    dialogs.modals[0].answer('confirmed')
    await flushPromises()
    expect(list.load).toHaveBeenCalledTimes(Number(shows))
    // The sheet closes by emitting false; when refused it emits nothing and stays open.
    expect(sheet.emitted('update:show')).toEqual(shows ? [[false]] : undefined)
  },
)

it('regrades nobody when nobody is ticked', async () => {
  const calls = stubService(() => ({ code: 200, data: { remainNum: 9 } }))
  const props = { show: true, list: listOf(pupil(3, 'Uploaded')), showsScores: false }
  await confirmIn(mount(RegradeSheet, { props }))
  // Not even the quota is asked for.
  expect([calls, dialogs.toast?.text]).toEqual([[], '暂无可重批的作业'])
})

it('reviews only what is graded and not reviewed yet, even if that is nothing', async () => {
  const calls = stubService(() => ({ code: 200 }))
  await confirmIn(mount(ReviewSheet, { props: { show: true, list: listOf(...selection) } }))
  await confirmIn(mount(ReviewSheet, { props: { show: true, list: listOf(selection[1]) } }))
  // `a2` is already reviewed, so the first sheet sends `a1` alone, and the second still sends its
  // request, with an empty list.
  expect(calls.map(({ body }) => body)).toEqual([{ answerIds: ['a1'] }, { answerIds: [] }])
})

it('shows a score that was changed on any page above', async () => {
  // The id is a number here and a string in `saveScore`, so the two must be matched across types.
  const students = [{ ...pupil(1, 'Corrected'), answerId: 1, userScore: 26 }]
  stubService(({ path }) => ({
    code: 200,
    data: path.includes('submitInfoV2') ? { students } : path.includes('saveScore') ? null : {},
  }))
  let list!: PupilList
  const page = {
    setup() {
      list = useEssayHomework(async () => {}).list
      return () => null
    },
  }
  mount(page, { global: { provide: { [pageKey as symbol]: stack[0] } } })
  await flushPromises()
  expect(list.pupils[0].userScore).toBe(26)
  await saveScore('1', '28.5')
  // Loading again would bring back 26 from the stub, so 28.5 has to come from the saving itself.
  expect(list.pupils[0].userScore).toBe(28.5)
})

/**
 * Waits before the press for what the sheet does on opening, and after it for what the press sets
 * off.
 */
async function confirmIn(sheet: ReturnType<typeof mount>) {
  await flushPromises()
  await sheet.getComponent({ name: 'van-button' }).trigger('click')
  await flushPromises()
}
