/*
 * Puts recognised cards through filing, conflicts and corrections, with a stubbed service that
 * gives its replies in turn. Each test starts with startScan, hands in cards with take, and
 * compares the list on the page with what was sent and spoken. Since every try uses up a reply,
 * the replies given must match the number and order of the requests. Questions to the teacher go
 * through the shared dialogs, which the tests answer themselves.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, onTestFinished, vi } from 'vitest'
import { effectScope, ref, shallowRef } from 'vue'
import type { Answers, SaveResultRequest, StoredScan } from '@/api/answerCards/answerSheets'
import { dialogs } from '@/platform/dialogs'
import { useUserStore } from '@/stores/modules/user'
import { stubService } from '@/testSupport'
import { rosterOf } from './roster'
import { sheetExamOf } from './sheetExam'
import { useScanResults } from './useScanResults'

/**
 * Number 3 exists in both classes, which makes its owner ambiguous; 1 and 2 each have one owner.
 */
const roster = [
  ...rosterOf('1', [
    { id: '10', studentNo: '1', name: '王一' },
    { id: '20', studentNo: '2', name: '李二' },
    { id: '30', studentNo: '3', name: '张三' },
  ]),
  ...rosterOf('2', [{ id: '40', studentNo: '3', name: '赵四' }]),
]
/**
 * Throwing stands for a request without an answer. A code of 500 is an answer, and the two are
 * treated differently once the tries are used up.
 */
const offline = () => {
  throw new Error('offline')
}
/**
 * The default equals the recognised score. Tests that pass another number show that the service's
 * score replaces it.
 */
const filed = (score = 80) => ({ code: 200, data: { id: '7', score } })
const conflict = {
  code: 409,
  data: {
    existing: { studentNo: '1', studentName: '王一', score: 60, scanTime: '2026-03-05 08:07:00' },
    incomingScore: 80,
    diffCount: 3,
  },
}

/** The answers to each save and correction, in turn; the last one goes on. */
function startScan(...answers: Array<() => unknown>) {
  useUserStore().setLoginInfo({
    token: 'session',
    expireTime: Date.now() + 60_000,
    userInfo: { id: 1 },
  })
  const sent: SaveResultRequest[] = []
  stubService(({ path, body }) => {
    // The token request is answered apart, so that it neither uses up a reply nor counts in sent.
    if (path.endsWith('/jwt/token')) return { code: 200, data: 'card' }
    sent.push(body as SaveResultRequest)
    return (answers.length > 1 ? answers.shift()! : answers[0])()
  })
  const spoken: Array<number | string> = []
  const history = shallowRef<StoredScan[]>([])
  const scope = effectScope()
  // Stopping the scope ends any tries still going on, and open questions must not reach the next
  // test, as the dialogs are shared.
  onTestFinished(() => {
    scope.stop()
    dialogs.modals = []
  })
  const exam = ref(sheetExamOf({ id: '1', class_ids: ['1', '2'] }))
  const scan = scope.run(() =>
    useScanResults(exam, ref(roster), history, {
      announceScore: (score) => spoken.push(score),
      announceFailure: () => spoken.push('failure'),
    }),
  )!
  // The promise settles when the card is filed, refused or in conflict, not when the teacher has
  // answered.
  const take = (studentNo: string, answered: Answers = {}, source: 'manual' | 'auto' = 'manual') =>
    scan.handleRecognizeResult(
      { code: 200, data: { studentNo, score: 80, answers: answered } },
      source,
    )
  const list = () => scan.scannedList.value.map(({ name, score }) => `${name} ${score}`)
  return { ...scan, sent, spoken, history, take, list, leave: () => scope.stop() }
}

const question = () => vi.waitFor(() => expect(dialogs.modals).toHaveLength(1))
const answer = (choice: 'confirmed' | 'refused' | 'dismissed') => dialogs.modals[0].answer(choice)

it('lists a card at once, and brings back the filed one when it is refused', async () => {
  const refused = () => ({ code: 500 })
  const { take, list, history, sent, notice, spoken } = startScan(refused)
  history.value = [
    { id: '6', studentNo: '2', studentId: '20', name: '李二', score: 50 },
    { id: '7', studentNo: '1', studentId: '10', name: '王一', score: 60 },
  ]
  // The history reaches the cards through a watcher, which does not run at once.
  await vi.waitFor(() => expect(list()).toHaveLength(2))
  // Neither call is awaited, so both cards are listed before any reply. Each is tried three times,
  // and the second starts only when the first has used up its tries.
  const saves = [take('1', { '1': 'A' }), take('1', { '1': 'B' })]
  expect(list()).toEqual(['王一 80', '李二 50'])
  await saves[0]
  // The first card is gone, but the second still covers the filed result.
  expect(list()).toEqual(['王一 80', '李二 50'])
  await saves[1]
  // With both cards refused, the 60 from the history shows again, in its old place behind the
  // other pupil.
  expect(list()).toEqual(['李二 50', '王一 60'])
  // The second card waits for the first one.
  expect(sent.map(({ answers }) => answers['1']).join('')).toBe('AAABBB')
  expect([notice.value?.failure, spoken]).toEqual(['王一 入库失败，请重拍', ['failure', 'failure']])
})

it('files a card once the network is back, and asks for no other photo', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  let isOnline = false
  const { take, list, saving, spoken } = startScan(() => (isOnline ? filed(81) : offline()))
  void take('1')
  // A minute of failed tries neither drops the card nor announces a failure; it counts as saving
  // throughout.
  await vi.advanceTimersByTimeAsync(60_000)
  expect([list(), saving.value, spoken]).toEqual([['王一 80'], 1, []])
  isOnline = true
  // Long enough for the pause before the next try to end.
  await vi.advanceTimersByTimeAsync(10_000)
  expect([list(), saving.value, spoken]).toEqual([['王一 81'], 0, [81]])
})

it('replaces the only card of a pupil whose first one was refused', async () => {
  const refused = () => ({ code: 500 })
  // Three refusals use up the tries of the first card, the fourth reply files the second, and the
  // fifth files the card taken afterwards.
  const { take, list, sent } = startScan(
    refused,
    refused,
    refused,
    () => filed(81),
    () => filed(82),
  )
  await Promise.all([take('1'), take('1')])
  expect(list()).toEqual(['王一 81'])
  await take('1')
  expect([list(), sent.length]).toEqual([['王一 82'], 5])
})

it('says nothing about a card that the automatic scan takes again', async () => {
  const { take, spoken } = startScan(() => filed())
  await take('1', {}, 'auto')
  await take('1', {}, 'auto')
  await take('1')
  await take('2', {}, 'auto')
  // Of four cards only the second is silent: it is both automatic and a repeat. The third repeats
  // too but was taken by hand, and the fourth is another pupil's.
  expect(spoken).toEqual([80, 80, 80])
})

it('asks which of two results stays, and not again about the same answers', async () => {
  const { take, list, sent, conflicts } = startScan(() => conflict)
  await take('1', { '1': 'A' })
  await question()
  expect(dialogs.modals[0].title).toBe('考号 1 已有成绩')
  expect(dialogs.modals[0].content).toContain(
    '原记录：王一 60分（3/5 08:07）\n本次识别：80分，3 题',
  )
  // A card in conflict is not listed, and asking about it sends nothing.
  expect([list(), sent.length]).toEqual([[], 1])
  answer('refused')
  await vi.waitFor(() => expect(conflicts.value).toEqual([]))
  // Upper and lower case count as the same answer, so this matches the result just refused and is
  // dropped without a question. The B below differs and is asked about.
  await take('1', { '1': 'a' })
  expect(dialogs.modals).toEqual([])
  await take('1', { '1': 'B' })
  await question()
})

it('refuses a card whose number pupils of two classes have', async () => {
  const { take, list, sent, notice, spoken } = startScan(() => filed())
  await take('3')
  expect(notice.value?.failure).toBe('考号 3 对应多个班级学生，无法自动确认班级，请按班级分别处理')
  // The owner is looked up before anything is listed or sent, so an ambiguous number never reaches
  // the service.
  expect([list(), sent, spoken]).toEqual([[], [], ['failure']])
})

it('overwrites a result once the service can be reached; a dismissed question waits', async () => {
  // The first reply raises the conflict, the three lost ones use up the first attempt to
  // overwrite, and the last one serves the second attempt.
  const scan = startScan(
    () => conflict,
    offline,
    offline,
    offline,
    () => filed(79),
  )
  await scan.take('1')
  await question()
  answer('dismissed')
  await flushPromises()
  // Dismissing closes the question but decides nothing, so the card stays in conflict until
  // showNextConflict is called.
  expect([dialogs.modals, scan.conflicts.value.length]).toEqual([[], 1])

  void scan.showNextConflict()
  answer('confirmed')
  await vi.waitFor(() => expect(dialogs.toast?.text).toBe('覆盖失败，请检查网络后重试'))
  // A failed overwrite leaves the card in conflict, and the loop asks about it again by itself.
  await question()
  answer('confirmed')
  await vi.waitFor(() => expect(scan.list()).toEqual(['王一 79']))
  expect(scan.sent.map(({ conflictCheck }) => conflictCheck)).toEqual([
    true,
    ...Array(4).fill(false),
  ])
  expect([scan.conflicts.value, scan.notice.value?.card?.score]).toEqual([[], 79])
})

it('corrects the card that the service has, also after a lost reply, and no later one', async () => {
  const corrected = () => ({ code: 200, data: { score: 90 } })
  // In turn: the first card, two tries of the correction, the card that follows, and the
  // correction that is refused.
  const { take, correct, scannedList, list, sent } = startScan(
    () => filed(80),
    offline,
    corrected,
    () => filed(70),
    () => ({ code: 500, message: '考试已结束' }),
  )
  await take('1')
  const [first] = scannedList.value
  // A new card arrives before the reply.
  const correction = correct(first, { '1': 'C' })
  // It is queued behind the correction, because both concern the same pupil.
  const next = take('1', { '1': 'D' })
  await correction
  // This is the second try of the correction; its id 7 came with the reply to the first save.
  expect(sent[2]).toEqual({ id: '7', examId: '1', answers: { '1': 'C' } })
  expect([first.score, first.answers]).toEqual([90, { '1': 'C' }])
  await next
  expect([list(), scannedList.value[0].answers]).toEqual([['王一 70'], { '1': 'D' }])

  // The first card holds C while the current one holds D, so it is rejected before anything is
  // sent and the count stays at 4.
  await expect(correct(first, {})).rejects.toHaveProperty('msg')
  expect(sent).toHaveLength(4)
  await expect(correct(scannedList.value[0], {})).rejects.toEqual({ msg: '考试已结束' })
  // A refused correction leaves the answers as they were.
  expect(scannedList.value[0].answers).toEqual({ '1': 'D' })
})

it('corrects a card that has come before the camera again, and asks not to undo that', async () => {
  const { take, correct, scannedList } = startScan(
    () => filed(),
    () => filed(),
    () => ({ code: 200, data: { score: 90 } }),
    () => conflict,
  )
  await take('1', { 1: 'A' })
  const [first] = scannedList.value
  await take('1', { 1: 'A' }, 'auto')
  // The card in hand is the older one, but its answers equal those of the current card, so the
  // correction is accepted and applied there.
  await correct(first, { 1: 'C' })
  // The service reports a conflict, but A is remembered as the misreading that was corrected to C,
  // so the card is dropped quietly.
  await take('1', { 1: 'A' }, 'auto')
  expect(scannedList.value).toMatchObject([{ score: 90, answers: { 1: 'C' } }])
  expect(dialogs.modals).toEqual([])
  await take('1', { 1: 'B' }, 'auto')
  await question()
})

it('refuses to correct a card whose successor was being filed when the teacher tapped', async () => {
  const { take, correct, scannedList, sent } = startScan(() => filed())
  await take('1', { '1': 'A' })
  const [first] = scannedList.value
  const next = take('1', { '1': 'B' })
  // The new card was queued first. When the correction's turn comes, the current answers are B
  // instead of A, and only the two saves were sent.
  await expect(correct(first, { '1': 'C' })).rejects.toHaveProperty('msg')
  await next
  expect([sent.length, scannedList.value[0].answers]).toEqual([2, { '1': 'B' }])
})
