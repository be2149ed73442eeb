/*
 * Checks what happens when calls overlap or their replies get lost, through real API functions
 * over a stubbed service. Lost replies must reload the lists and either raise a question or reject
 * with a message. Equal calls under way share one request, except for changes and photos. Modals
 * and the toast are shared state that the tests reset or drain themselves.
 */
import { expect, it, onTestFinished, test, vi } from 'vitest'
import { appEvents } from '@/platform/appEvents'
import { dialogs, toast } from '@/platform/dialogs'
import { useUserStore } from '@/stores/modules/user'
import { shownToast, stubService } from '@/testSupport'
import { submitCard } from './answerCards/examCards'
import { checkInFor } from './checkin/checkinRecords'
import { updatePupil } from './classes/pupils'
import { joinClass } from './classes/teachers'
import { adoptPolishRecord } from './essays/customPolish'
import { failureMessage, isReplyLost } from './failure'
import { regradeHomeworkEssay } from './homework/essayReview'

/**
 * Resolves to undefined on success, otherwise to whether the reply was lost. It passes every error
 * to toast, as a page would, yet the rows with a lost reply expect none to show.
 */
const regrade = (id = '1') =>
  regradeHomeworkEssay(id).then(
    () => undefined,
    (error) => {
      toast(failureMessage(error, '重批失败'))
      return isReplyLost(error)
    },
  )

const lost = () => {
  throw new Error('the line is cut')
}
/**
 * An HTML body is no envelope of the service, so it can't tell whether the call was carried out.
 */
const proxy = () => new Response('<h1>502 Bad Gateway</h1>', { status: 502 })
// After the label come: online, the answer, the result of regrade, the toast, and how often the
// lists reload and a modal asks. `lost` appears twice: offline the call can't have left, so it is
// a plain failure; online it may have worked.
it.each([
  ['was done', true, () => ({ code: 200 }), undefined, undefined, 0],
  ['is refused', true, () => ({ code: 500, msg: '次数不足' }), false, '次数不足', 0],
  ['was never sent', false, lost, false, '重批失败', 0],
  ['got no reply', true, lost, true, undefined, 1],
  ["got a proxy's reply", true, proxy, true, undefined, 1],
  ['got an empty reply', true, () => undefined, true, undefined, 1],
])('a call that spends something and %s', async (_, online, answer, isLost, told, asked) => {
  // Clears the toast of the previous row, which shownToast would otherwise still report.
  dialogs.toast = undefined
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(online)
  stubService(answer)
  const reload = vi.fn()
  onTestFinished(appEvents.on('listsOutdated', reload))

  expect(await regrade()).toBe(isLost)
  expect(shownToast()).toBe(told)
  expect(reload).toHaveBeenCalledTimes(asked)
  expect(dialogs.modals.map(({ content }) => content)).toEqual(
    Array(asked).fill('可能已经提交批改，请先查看批改状态，以免重复占用今日批改次数'),
  )
  // Rows that ask nothing have no modal to answer.
  dialogs.modals.at(0)?.answer('confirmed')
})

// These calls raise no modal; the message in the rejection tells the teacher instead, and the
// lists reload once.
test.each([
  ['joining a class', () => joinClass('1234', '语文')],
  ['adopting a version', () => adoptPolishRecord('1')],
  ['checking a pupil in', () => checkInFor('1', ['2'])],
])('%s may have worked when no reply comes: a repetition would be refused', async (_, send) => {
  stubService(lost)
  const reload = vi.fn()
  onTestFinished(appEvents.on('listsOutdated', reload))
  const told = await send().catch((error) => failureMessage(error, '失败'))
  expect([told, reload.mock.calls.length]).toEqual(['没有收到回复，可能已成功', 1])
})

test('an equal call that is still on its way is joined, whichever page sends it', async () => {
  // The promise's executor replaces this at once. No reply ends before cut() runs, so all three
  // calls are under way together.
  let cut = () => {}
  const isCut = new Promise<void>((resolve) => (cut = resolve))
  const calls = stubService(() => isCut.then(lost))
  const first = [regrade(), regrade(), regrade('2')]
  cut()
  expect(await Promise.all(first)).toEqual([true, true, true])
  // Three calls make two requests: the second regrade of '1' joins the first, and all three
  // callers still learn of the loss.
  expect(calls.map(({ path }) => path.at(-1))).toEqual(['1', '2'])
  // One question for each call.
  expect(dialogs.modals.splice(0)).toHaveLength(2)
  // A settled call no longer counts as under way, so the same one goes out again as the third
  // request.
  await regrade()
  expect(calls).toHaveLength(3)
})

// A Blob turns into {} in JSON, which would give both cards the same key and drop the second.
// Numbering each photo keeps the keys apart.
test('two photographed cards are never taken for the same', async () => {
  const expireTime = Date.now() + 60_000
  useUserStore().setLoginInfo({ token: 'session', expireTime, userInfo: { id: 1 } })
  const calls = stubService(({ path }) => ({ code: 200, data: path.includes('jwt') ? 'card' : {} }))
  const [front, back] = ['front', 'back'].map((side) => new Blob([side], { type: 'image/jpeg' }))
  const cardOf = (photo: Blob) => ({ examConfigId: '1', imageUrls: [photo], pageNos: [1] })
  await Promise.all([submitCard(cardOf(front)), submitCard(cardOf(back))])
  expect(calls.filter(({ path }) => path.endsWith('submissions'))).toHaveLength(2)
})

// If the third update joined the first, '张山' would be the last name the service received, and the
// teacher's final choice would be lost.
test('an earlier change is sent again after another one, however late the replies', async () => {
  const names: string[] = []
  const calls = stubService(({ body }) => {
    names.push((body as { name: string }).name)
    return { code: 200 }
  })
  const pupil = { id: '7', studentNo: '1201' }
  await Promise.all(['张三', '张山', '张三'].map((name) => updatePupil({ ...pupil, name })))
  expect([calls.length, names]).toEqual([3, ['张三', '张山', '张三']])
})
