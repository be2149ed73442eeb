import { onScopeDispose, reactive, ref, type Ref } from 'vue'
import { failureCode, isReplyLost } from '@/api/failure'
import {
  generateAnswer,
  getChatRecord,
  MessageRole,
  refreshAnswer,
  type ChatRecord,
  type GenerateRequest,
} from '@/api/agents/messages'
import { trackLatest } from '@/utils/page/trackLatest'
import { createAnswerSocket } from './answerSocket'
import { applyPiece, isUnanswered, messagesOf, type ShownMessage } from './chatMessages'

export const tooFrequent = 1003

interface Options {
  isReason: boolean
  /** The teacher's next message: it stays in its field until the service has taken it. */
  typed: Ref<string>
  onFailure: (error?: unknown) => void
}

/** A conversation with an AI tool, one answer at a time. */
export function useChat(chatId: string, { isReason, typed, onFailure }: Options) {
  const messages = ref<ShownMessage[]>([])
  /** An answer is being written, or asked for. */
  const busy = ref(false)
  /** The service may have more than is shown. */
  const isOutdated = ref(false)
  const request: GenerateRequest = { userContent: '', isReason, isFirst: false }
  /** Receives the pieces. One whose beginning was missed only shows once it is complete. */
  let answer: ShownMessage | undefined

  const socket = createAnswerSocket(chatId, {
    onMessage(piece) {
      if (!busy.value) addAnswer(messages.value)
      if (answer) applyPiece(answer, piece)
    },
    onEnd(hasGaps) {
      if (hasGaps || !answer?.id) return void reload()
      Object.assign(answer, { loading: false, isThinking: false, isOperate: true })
      busy.value = false
    },
    onReopen: () => reload(true),
    onSilence: () => busy.value && reload(Boolean(answer)),
  })
  onScopeDispose(socket.close)

  /** Shows the record, and asks for the first answer, or waits for one that may be on its way. */
  function open(record: ChatRecord) {
    show(record)
    if (record.isFirstMsg) return begin()
    if (isUnanswered(record)) return socket.init().then(() => reload(true), console.warn)
  }

  /** How many of the messages the service is known to have. */
  let known = 0

  function show(record: ChatRecord) {
    const shown = messagesOf(record)
    const added = shown.slice(known)
    const question = added.findLast(({ role }) => role === MessageRole.teacher)
    if (question?.content === typed.value) typed.value = ''
    messages.value = shown
    known = shown.length
    answer = undefined
    busy.value = isOutdated.value = false
  }

  const newRequest = trackLatest()
  /** Shows all that the service has; with `waits`, only once it has the answer. */
  async function reload(waits = false) {
    const isLatest = newRequest()
    const record = await getChatRecord(chatId).catch(() => null)
    if (!isLatest() || (waits && record && isUnanswered(record))) return
    if (record) return show(record)
    messages.value = messages.value.filter(({ loading }) => !loading)
    answer = undefined
    busy.value = false
    isOutdated.value = true
  }

  function addAnswer(before: ShownMessage[], old?: ShownMessage): ShownMessage {
    const { id, isReason, reasonDuration } = old ?? {}
    const added = reactive({ role: MessageRole.tool, id, isReason, reasonDuration, loading: true })
    messages.value = [...before, added]
    busy.value = true
    return added
  }

  /** Asks for an answer, which is shown after the messages `before` while it is written. */
  async function ask(before: ShownMessage[], post: () => Promise<string>, old?: ShownMessage) {
    const shown = messages.value
    const asked = addAnswer(before, old)
    newRequest()
    let isConnected = false
    try {
      await socket.init()
      isConnected = true
      answer = asked
      asked.id = await post()
    } catch (error) {
      messages.value = shown
      if (isConnected && isReplyLost(error)) await reload()
      else {
        socket.close()
        busy.value = false
      }
      // Otherwise the service has taken it all the same.
      if (messages.value.length <= shown.length) onFailure(error)
    }
  }

  /** Asks for the answer to the tool's form. */
  function begin() {
    request.isFirst = true
    return ask(messages.value, () =>
      generateAnswer(chatId, request).catch((error) => {
        if (failureCode(error) !== tooFrequent) throw error
        // It may be on its way since the page was open before: its beginning was missed.
        answer = undefined
        addAnswer(messages.value.slice(0, -1))
        return ''
      }),
    )
  }

  async function send() {
    if (isOutdated.value) {
      busy.value = true
      await reload()
      if (isOutdated.value) return onFailure()
    }
    const content = typed.value
    if (!content || busy.value) return
    Object.assign(request, { userContent: content, isFirst: false })
    await ask([...messages.value, { role: MessageRole.teacher, content }], async () => {
      const id = await generateAnswer(chatId, request)
      known = messages.value.length
      if (typed.value === content) typed.value = ''
      return id
    })
  }

  /** Has the last answer written anew. */
  async function regenerate() {
    const old = messages.value.at(-1)!
    const id = old.id!
    const post = () => refreshAnswer(chatId, id, request).then(() => id)
    await ask(messages.value.slice(0, -1), post, old)
  }

  return { messages, busy, isOutdated, open, send, regenerate }
}
