/*
 * Runs `useChat` against a fake socket and a stubbed service, to see what the teacher is shown
 * when pieces, replies and records arrive late, out of order or not at all. A test changes
 * `stored`, which is the service's record, or an entry of `answers`, then pushes socket events by
 * hand and moves the fake clock. `shown` condenses the messages and the field into one list for
 * comparison. The order of events matters: `stored` has to change before the event that makes the
 * chat load the record.
 */
import { beforeEach, afterEach, expect, it, vi } from 'vitest'
import { effectScope, ref, type EffectScope } from 'vue'
import type { ChatMessage } from '@/api/agents/messages'
import { stubService, type ServiceCall } from '@/testSupport'
import { useChat } from './useChat'

/**
 * Stands in for the browser's WebSocket. Only the newest instance is kept in `last`, so after a
 * reconnection the helpers below speak through the new line.
 */
class FakeSocket {
  static OPEN = 1
  static last?: FakeSocket
  static refuses = false
  readyState = 0
  onopen?: () => void
  onclose?: () => void
  onmessage?: (event: { data: string }) => void
  constructor() {
    FakeSocket.last = this
    // Waits for a microtask, so that the code which constructs the socket can set its handlers
    // before one of them is called.
    void Promise.resolve().then(() => {
      if (FakeSocket.refuses) return this.onclose?.()
      this.readyState = 1
      this.onopen?.()
    })
  }
  send() {}
  close() {}
}

const type = (text: string) =>
  FakeSocket.last!.onmessage!({ data: JSON.stringify({ botType: 'Bot', result: text }) })
const end = () => FakeSocket.last!.onmessage!({ data: '{"type":"END"}' })
const loseLine = () => FakeSocket.last!.onclose!()

const old: ChatMessage = { id: 'old', role: 1, content: '旧回答' }
const question: ChatMessage = { id: 'q', role: 0, content: '问' }
const whole: ChatMessage = { id: 'new', role: 1, content: '全文' }
const lost = () => Promise.reject(new Error('lost'))
let stored: ChatMessage[]
let answers: Record<string, (call: ServiceCall) => unknown>
let calls: ServiceCall[]
let scope: EffectScope
const typed = ref('')
const onFailure = vi.fn()

beforeEach(() => {
  // With fake timers, the waits of 2 to 60 seconds below take no real time.
  vi.useFakeTimers()
  vi.stubGlobal('WebSocket', FakeSocket)
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  FakeSocket.refuses = false
  onFailure.mockClear()
  stored = [old]
  answers = {
    generate: () => ({ code: 200, data: 'new' }),
    refresh: () => ({ code: 200 }),
    // `stored` is read at the time of the call, so a test can replace the array and the next load
    // sees it.
    chatMsgList: () => ({ code: 200, data: { chatMsgList: stored } }),
  }
  // The fifth piece of the path, split at its slashes, selects the entry of `answers`.
  calls = stubService((call) => answers[call.path.split('/')[4]](call))
  // `useChat` closes its socket when its scope is disposed. Outside a component this scope takes
  // that part, and `afterEach` stops it.
  scope = effectScope()
})
afterEach(() => {
  scope.stop()
  vi.unstubAllGlobals()
})

/** Lets replies arrive. */
const settle = (time = 20) => vi.advanceTimersByTimeAsync(time)

async function open(text = '', isFirstMsg = false) {
  typed.value = text
  const chat = scope.run(() => useChat('7', { isReason: false, typed, onFailure }))!
  // Not awaited: with `isFirstMsg` the promise settles only after the service has replied, and
  // some tests hold that reply back or look at what is shown before it.
  void chat.open({ isFirstMsg, chatMsgList: stored })
  await settle()
  return chat
}
async function ask() {
  const chat = await open('问')
  void chat.send()
  await settle()
  return chat
}

/** The messages after the introduction (`…` is being written, `✓` complete), and the field. */
const shown = ({ messages, busy }: ReturnType<typeof useChat>) => [
  ...messages.value
    .slice(1)
    .map(
      (message) => (message.content ?? '') + (message.loading ? '…' : message.isOperate ? '✓' : ''),
    ),
  busy.value ? 'locked' : typed.value,
]

it('begins by itself, and answers what the teacher asks', async () => {
  stored = []
  const chat = await open('', true)
  expect(calls[0].body).toEqual({ userContent: '', isReason: false, isFirst: true })
  type('观')
  type('潮')
  expect(shown(chat)).toEqual(['观潮…', 'locked'])
  end()
  typed.value = ' '
  void chat.send()
  // The first call sets `busy` before it waits for anything, so this second one returns at once
  // and only one request is sent. The field keeps its space until the service has taken the
  // message.
  void chat.send()
  expect([shown(chat), typed.value]).toEqual([['观潮✓', ' ', '…', 'locked'], ' '])
  await settle()
  expect(typed.value).toBe('')
  // No record was loaded in between: an answer with an id and no gaps is completed from its pieces
  // alone.
  expect(calls.slice(1).map(({ body }) => body)).toEqual([
    { userContent: ' ', isReason: false, isFirst: false },
  ])
})

it('shows the whole answer after the line was lost', async () => {
  const chat = await ask()
  type('开头')
  loseLine()
  // The record has the question but no answer yet, so the reload after the reconnection changes
  // nothing and the half answer stays. Only the end of the answer, on a line that has had a gap,
  // loads the record without waiting for more.
  stored = [old, question]
  await settle(2000)
  expect(shown(chat)).toEqual(['旧回答✓', '问', '开头…', 'locked'])
  stored = [old, question, whole]
  end()
  await settle()
  expect(shown(chat)).toEqual(['旧回答✓', '问', '全文✓', ''])
})

// Without an end, two other events load the record: the reconnection, here within 2 seconds, and a
// silence of 30 seconds. Both accept it because its last message is an answer.
it.each([
  { what: 'the end got lost with the line', wait: 2000, lose: loseLine },
  { what: 'the end got lost', wait: 30_000, lose: () => {} },
])('shows the whole answer when $what', async ({ wait, lose }) => {
  const chat = await ask()
  type('开头')
  lose()
  stored = [old, question, whole]
  await settle(wait)
  expect(shown(chat)).toEqual(['旧回答✓', '问', '全文✓', ''])
})

it('keeps no half answer, and loads the record before the next message', async () => {
  const chat = await ask()
  type('开头')
  answers.chatMsgList = lost
  loseLine()
  await settle(2000)
  // When the record cannot be loaded, the half answer is removed and the chat is marked as
  // outdated, because the service may have more than is shown.
  expect([shown(chat), chat.isOutdated.value]).toEqual([['旧回答✓', '问', ''], true])

  typed.value = '再问'
  // An outdated chat loads the record before it sends. That fails again here, so the message stays
  // in the field and one failure is reported.
  await chat.send()
  expect([typed.value, onFailure.mock.calls.length]).toEqual(['再问', 1])
  stored = [old, question, whole]
  answers.chatMsgList = () => ({ code: 200, data: { chatMsgList: stored } })
  void chat.send()
  await settle()
  expect(shown(chat)).toEqual(['旧回答✓', '问', '全文✓', '再问', '…', 'locked'])
})

// After a lost reply the record decides. With the question in it, three messages follow where two
// were shown, so the field is emptied and nothing is reported. Without it the count stays at two:
// the text is kept and the failure reported.
it.each([
  { what: 'has it', record: [old, question], left: '', failures: 0 },
  { what: 'lacks it', record: [old], left: '问', failures: 1 },
])('a message without a reply, when the record $what', async ({ record, left, failures }) => {
  stored = [old]
  answers.generate = () => {
    stored = record
    return lost()
  }
  const chat = await ask()
  expect([typed.value, chat.busy.value, onFailure.mock.calls.length]).toEqual([
    left,
    false,
    failures,
  ])
  // The answer may come all the same.
  type('结尾')
  // The chat was no longer waiting, so this piece opens an empty answer. Its text is left out
  // because the beginning was missed, and the end then loads the whole.
  expect(shown(chat).slice(-2)).toEqual(['…', 'locked'])
  stored = [old, question, whole]
  end()
  await settle()
  expect(shown(chat)).toEqual(['旧回答✓', '问', '全文✓', ''])
})

it('empties the field once, although the reply comes after the answer', async () => {
  let reply!: (value: object) => void
  answers.generate = () => new Promise((done) => (reply = done))
  const chat = await ask()
  type('全文')
  stored = [old, question, whole]
  end()
  // The answer has no id yet, since the reply that brings it is still open. The end therefore
  // loads the record, and finding the question there empties the field.
  await settle()
  expect(shown(chat)).toEqual(['旧回答✓', '问', '全文✓', ''])
  typed.value = '再问'
  reply({ code: 200, data: 'new' })
  await settle()
  // The late reply empties the field only if it still holds the text that was sent, so the next
  // message survives.
  expect(typed.value).toBe('再问')
})

it('keeps what was refused or could not be sent in the field, and an old answer in its place', async () => {
  answers.generate = answers.refresh = () => ({ code: 1003 })
  const chat = await ask()
  expect(shown(chat)).toEqual(['旧回答✓', '问'])
  void chat.regenerate()
  expect(shown(chat)).toEqual(['…', 'locked'])
  await settle()
  expect(shown(chat)).toEqual(['旧回答✓', '问'])
  FakeSocket.refuses = true
  void chat.send()
  await settle(15_000)
  // The three failures are the refused question, the refused rewriting and the line that could not
  // be opened. After each, the messages from before the attempt are put back.
  expect([shown(chat), onFailure.mock.calls.length]).toEqual([['旧回答✓', '问'], 3])
})

it.each([
  { what: 'first', before: [], isFirst: true },
  { what: 'next', before: [old, question], isFirst: false },
])('shows the $what answer that was being written when she came back', async (given) => {
  answers.generate = () => {
    // This piece reaches the answer before the refusal does. The code 1003 then replaces that
    // answer with an empty one, as its beginning was missed.
    type('中间')
    return { code: 1003 }
  }
  stored = given.before
  const chat = await open('问', given.isFirst)
  expect(chat.busy.value).toBe(given.isFirst)
  type('结尾')
  expect(shown(chat).slice(-2)).toEqual(['…', 'locked'])
  stored = [...given.before, whole]
  end()
  await settle()
  expect(shown(chat).at(-2)).toBe('全文✓')
  // In the first case the record holds no question, so the typed text stays. In the second the
  // field was emptied on opening, because the record already had the same question.
  expect([typed.value, onFailure.mock.calls.length]).toEqual([given.isFirst ? '问' : '', 0])
})

it('waits no longer than 30 seconds for a first answer that may have been refused', async () => {
  answers.generate = () => ({ code: 1003 })
  stored = []
  const chat = await open('', true)
  await settle(29_000)
  expect(shown(chat)).toEqual(['…', 'locked'])
  // After the refusal no answer is receiving pieces, so the silence loads the record without
  // insisting on an answer. The empty record unlocks the field.
  await settle(1000)
  expect(shown(chat)).toEqual([''])
})

it('waits for a tool that thinks for long', async () => {
  const chat = await ask()
  stored = [old, question]
  // Here an answer is receiving pieces, so a silence reloads only if the record has an answer. It
  // ends with the question, and the chat goes on waiting.
  await settle(60_000)
  type('全文')
  expect(shown(chat)).toEqual(['旧回答✓', '问', '全文…', 'locked'])
})
