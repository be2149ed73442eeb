import { beforeEach, afterEach, expect, it, vi } from 'vitest'
import { effectScope, type EffectScope } from 'vue'
import type { ChatMessage } from '@/api/agents/messages'
import { unsentMessageOf } from '@/pages/agent/components/unsentMessage'
import { dialogs } from '@/platform/dialogs'
import { stubService, type ServiceCall } from '@/testSupport'
import { useChat } from './useChat'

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
let stored: ChatMessage[]
let answers: Record<string, (call: ServiceCall) => unknown>
let calls: ServiceCall[]
let scope: EffectScope
const onTooFrequent = vi.fn()

beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('WebSocket', FakeSocket)
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  FakeSocket.refuses = false
  onTooFrequent.mockClear()
  dialogs.toast = undefined
  stored = [old]
  answers = {
    generate: () => ({ code: 200, data: 'new' }),
    refresh: () => ({ code: 200 }),
    chatMsgList: () => ({ code: 200, data: { chatMsgList: stored } }),
  }
  calls = stubService((call) => answers[call.path.split('/')[4]](call))
  scope = effectScope()
})
afterEach(() => {
  scope.stop()
  vi.unstubAllGlobals()
})

function openChat(isFirstMsg = false) {
  const chat = scope.run(() => useChat('7', false, onTooFrequent))!
  chat.show({ isFirstMsg, chatMsgList: isFirstMsg ? [] : [old] })
  return chat
}
/** Lets replies and frames arrive. */
const settle = () => vi.advanceTimersByTimeAsync(20)

/** The messages after the introduction: `…` is being written, `✓` complete, `!` not. */
const shown = ({ messages }: ReturnType<typeof useChat>) =>
  messages.value.slice(1).map((message) => {
    const { content, loading, isOperate, isBrokenOff, isUnsent, isUnanswered } = message
    return `${content ?? ''}${loading ? '…' : ''}${isOperate ? '✓' : ''}${isBrokenOff || isUnsent || isUnanswered ? '!' : ''}`
  })

it('begins by itself, and answers what the teacher asks', async () => {
  const chat = openChat(true)
  await settle()
  expect(calls[0].body).toEqual({ userContent: '', isReason: false, isFirst: true })
  type('观')
  type('潮')
  await settle()
  expect([shown(chat), chat.busy.value]).toEqual([['观潮…'], true])
  void chat.send('too early')
  end()
  await settle()
  void chat.send(' ')
  expect([shown(chat), chat.busy.value]).toEqual([['观潮✓', ' ', '…'], true])
  await settle()
  expect(calls[1].body).toEqual({ userContent: ' ', isReason: false, isFirst: false })
})

it.each([
  { what: 'the first answer', isFirstMsg: true, asked: ['generate'] },
  { what: 'a later answer', isFirstMsg: false, asked: ['chatMsgList'] },
])('receives $what that was being written when she came back', async ({ isFirstMsg, asked }) => {
  answers.generate = () => ({ code: 1003 })
  const before = isFirstMsg ? [] : [old, { id: 'q', role: 0, content: '问' }]
  const chat = scope.run(() => useChat('7', false, onTooFrequent))!
  chat.show({ isFirstMsg, chatMsgList: before })
  await settle()
  type('尾\n\n结')
  await settle()
  expect([chat.messages.value.at(-1)!.startsLate, chat.busy.value]).toEqual([true, true])
  stored = [...before, { id: 'new', role: 1, content: '头尾\n\n结' }]
  end()
  await settle()
  expect(shown(chat).at(-1)).toBe('头尾\n\n结✓')
  expect(chat.messages.value.at(-1)).toMatchObject({ id: 'new', startsLate: false })
  expect(onTooFrequent).not.toHaveBeenCalled()
  expect(calls.map(({ path }) => path.split('/')[4])).toEqual([...asked, 'chatMsgList'])
})

it('shows the stored answer when the line was lost meanwhile', async () => {
  const chat = openChat()
  void chat.send('问')
  await settle()
  type('开头')
  loseLine()
  await vi.advanceTimersByTimeAsync(2000)
  type('结尾')
  stored = [old, { id: 'new', role: 1, content: '开头、中间、结尾' }]
  end()
  await settle()
  expect(shown(chat)).toEqual(['旧回答✓', '问', '开头、中间、结尾✓'])
})

it('shows the whole answer at once when she is back from another app', async () => {
  const chat = openChat()
  void chat.send('问')
  await settle()
  type('开头')
  await settle()
  stored = [old, { id: 'new', role: 1, content: '开头、结尾' }]
  loseLine()
  await vi.advanceTimersByTimeAsync(2000)
  expect([shown(chat), chat.busy.value]).toEqual([['旧回答✓', '问', '开头、结尾✓'], false])
})

it('goes on with the new version of an answer when the page is opened again', async () => {
  const left = openChat()
  void left.regenerate(left.messages.value[1])
  await settle()
  scope.stop()

  scope = effectScope()
  const chat = openChat()
  expect([shown(chat), chat.busy.value]).toEqual([['…'], true])
  await settle()
  stored = [{ ...old, content: '新回答' }]
  end()
  await settle()
  expect([shown(chat), chat.busy.value]).toEqual([['新回答✓'], false])
  scope.stop()

  scope = effectScope()
  expect(shown(openChat())).toEqual(['旧回答✓'])
})

it.each([
  { what: 'whose end got lost', isLineLost: false, content: '全文', result: '全文✓' },
  { what: 'that is stored meanwhile', isLineLost: true, content: '全文', result: '全文✓' },
  { what: 'that is not stored', isLineLost: true, content: undefined, result: '开头✓!' },
])('ends an answer $what after 30 silent seconds', async ({ isLineLost, content, result }) => {
  const chat = openChat()
  void chat.send('问')
  await settle()
  type('开头')
  if (isLineLost) loseLine()
  await vi.advanceTimersByTimeAsync(10_000)
  if (content) stored = [old, { id: 'new', role: 1, content }]
  await vi.advanceTimersByTimeAsync(19_000)
  expect(chat.busy.value).toBe(true)
  await vi.advanceTimersByTimeAsync(13_000)
  expect([shown(chat).at(-1), chat.busy.value]).toEqual([result, false])
})

it('goes on waiting for a tool that thinks for long on an unbroken line', async () => {
  const chat = openChat()
  void chat.send('问')
  await vi.advanceTimersByTimeAsync(120_000)
  expect([shown(chat).at(-1), chat.busy.value]).toEqual(['…', true])
})

it('marks a message as unsent when there is no connection, and sends it once more', async () => {
  FakeSocket.refuses = true
  const chat = openChat()
  void chat.send('问')
  await vi.advanceTimersByTimeAsync(15_000)
  expect([shown(chat), chat.busy.value]).toEqual([['旧回答✓', '问!'], false])
  expect(calls).toEqual([])

  FakeSocket.refuses = false
  void chat.deliver(chat.messages.value.at(-1)!)
  await settle()
  type('答')
  end()
  expect(shown(chat)).toEqual(['旧回答✓', '问', '答✓'])
})

it.each([
  { code: 500, msg: '系统繁忙', told: '系统繁忙', leaves: 0 },
  { code: 1003, msg: '', told: undefined, leaves: 1 },
])('puts the old answer back when code $code refuses a new one', async (refusal) => {
  const { code, msg, told, leaves } = refusal
  answers.refresh = () => ({ code, msg })
  const chat = openChat()
  void chat.regenerate(chat.messages.value[1])
  expect(shown(chat)).toEqual(['…'])
  await settle()
  expect([shown(chat), chat.busy.value]).toEqual([['旧回答✓'], false])
  expect([dialogs.toast?.text, onTooFrequent.mock.calls.length]).toEqual([told, leaves])
})

it('keeps a message that was refused as too frequent', async () => {
  answers.generate = () => ({ code: 1003 })
  const chat = openChat()
  void chat.send('问')
  await settle()
  expect(shown(chat)).toEqual(['旧回答✓', '问!'])
  expect(onTooFrequent).toHaveBeenCalledExactlyOnceWith(true)
})

it('finds the id of an answer whose request got no reply', async () => {
  answers.generate = () => {
    throw new Error('lost')
  }
  const chat = openChat()
  void chat.send('问')
  await settle()
  type('答')
  stored = [old, { id: 'new', role: 1, content: '答' }]
  end()
  await settle()
  expect(shown(chat)).toEqual(['旧回答✓', '问', '答✓'])
  expect(chat.messages.value.at(-1)!.id).toBe('new')
})

const lost = () => Promise.reject(new Error('lost'))
const badGateway = () => new Response('<h1>502 Bad Gateway</h1>', { status: 502 })

it.each([lost, badGateway])('tells at once that nothing has come: %o', async (fail) => {
  answers.generate = fail
  const chat = openChat()
  void chat.send('问')
  await settle()
  expect([shown(chat), chat.busy.value]).toEqual([['旧回答✓', '问!'], false])

  // The service has written the answer all the same: it isn't asked again.
  stored = [old, { id: 'q', role: 0, content: '问' }, { id: 'new', role: 1, content: '答' }]
  await chat.deliver(chat.messages.value.at(-1)!)
  expect([shown(chat), chat.busy.value]).toEqual([['旧回答✓', '问', '答✓'], false])
  expect(calls.filter(({ path }) => path.includes('generate'))).toHaveLength(1)
})

it('waits for the answer that was on its way when the teacher left', async () => {
  const question = { id: 'q', role: 0, content: '问' }
  const chat = scope.run(() => useChat('7', false, onTooFrequent))!
  chat.show({ chatMsgList: [old, question] })
  stored = [old, question, { id: 'new', role: 1, content: '答' }]
  await vi.advanceTimersByTimeAsync(30_000)
  expect(shown(chat)).toEqual(['旧回答✓', '问', '答✓'])
})

it('offers to send an old question again that never got an answer', async () => {
  const question = { id: 'q', role: 0, content: '问' }
  stored = [old, question]
  const chat = scope.run(() => useChat('7', false, onTooFrequent))!
  chat.show({ chatMsgList: stored })
  expect([shown(chat), chat.busy.value]).toEqual([['旧回答✓', '问', '…'], true])
  await vi.advanceTimersByTimeAsync(30_000)
  expect([shown(chat), chat.busy.value]).toEqual([['旧回答✓', '问!'], false])

  void chat.deliver(chat.messages.value.at(-1)!)
  await settle()
  type('答')
  end()
  await settle()
  expect(shown(chat)).toEqual(['旧回答✓', '问', '答✓'])
})

it('puts the old answer back at once when nobody knows of the new one, which then comes', async () => {
  answers.refresh = lost
  const chat = openChat()
  void chat.regenerate(chat.messages.value[1])
  await settle()
  expect([shown(chat), chat.busy.value]).toEqual([['旧回答✓'], false])
  type('新')
  await settle()
  expect([shown(chat), chat.busy.value]).toEqual([['新…'], true])
})

it.each([
  { answer: () => ({ code: 200, data: 'new' }), told: undefined, kept: undefined },
  { answer: lost, told: '消息可能没有发出，请回到会话中查看', kept: '问' },
])('sends a message whose teacher leaves before the line is open: $told', async (reply) => {
  FakeSocket.refuses = true
  answers.generate = reply.answer
  const chat = openChat()
  // As the page does.
  unsentMessageOf('7').set('问')
  void chat.send('问')
  await settle()
  expect(calls).toEqual([])
  scope.stop()
  await settle()
  expect(calls.map(({ body }) => body)).toEqual([
    { userContent: '问', isReason: false, isFirst: false },
  ])
  expect([dialogs.toast?.text, unsentMessageOf('7').get()]).toEqual([reply.told, reply.kept])
})
