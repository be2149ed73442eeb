import { onScopeDispose, reactive, ref } from 'vue'
import { failureCode, failureMessage, isReplyLost } from '@/api/failure'
import {
  generateAnswer,
  getChatRecord,
  MessageRole,
  refreshAnswer,
  type ChatRecord,
  type GenerateRequest,
} from '@/api/agents/messages'
import { unsentMessageOf } from '@/pages/agent/components/unsentMessage'
import { toast } from '@/platform/dialogs'
import { createAnswerSocket, type ChatChunk } from './answerSocket'
import {
  applyPiece,
  findStored,
  isUnanswered,
  messagesOf,
  newAnswer,
  toShown,
  type ShownMessage,
} from './chatMessages'

const tooFrequent = 1003

/** An answer that has been asked for and isn't complete. */
interface Turn {
  answer: ShownMessage
  /** The teacher's message. Without one, it is the answer to the tool's form, or a new version. */
  question?: ShownMessage
  /** What a new version of an answer replaces. */
  old?: ShownMessage
  /** The service may be writing it for an earlier request. */
  isRepeated?: boolean
  /** The service may have taken the request or not. */
  isReplyLost?: boolean
  pieces: number
}

/** The old texts of answers that are being written anew, by their chats: the page may be left and opened again. */
const replacedTexts = new Map<string, string>()

/** A conversation with an AI tool, one answer at a time. */
export function useChat(
  chatId: string,
  isReason: boolean,
  /** Learns whether a message of the teacher's could not be sent. */
  onTooFrequent: (hasUnsent: boolean) => void,
) {
  const messages = ref<ShownMessage[]>([])
  /** An answer is being written, or asked for. */
  const busy = ref(false)
  /** The first answer, which the page asks for by itself, has not begun. */
  const isFirstMissing = ref(false)
  const request: GenerateRequest = { userContent: '', isReason, isFirst: false }
  /** Its answer is loading, or else `doubt` has told the teacher that nothing has come. */
  let turn: Turn | undefined

  const socket = createAnswerSocket(chatId, {
    onMessage,
    onEnd,
    onReopen: () => turn && hasEnded(turn),
    onSilence,
  })
  let hasLeft = false
  const left = new Promise<void>((resolve) =>
    onScopeDispose(() => {
      hasLeft = true
      turn = undefined
      socket.close()
      resolve()
    }),
  )

  function show(record: ChatRecord) {
    messages.value = messagesOf(record)
    const last = messages.value.at(-1)!
    if (record.isFirstMsg) void begin()
    else if (isUnanswered(record)) listen({ answer: reactive(newAnswer()), question: last })
    else if (last.content && last.content === replacedTexts.get(chatId)) {
      listen({ answer: last, old: { ...last } })
    }
  }

  /** The last answer is missing, or its new version. It is on the way, unless the line stays silent. */
  function listen(expected: Pick<Turn, 'answer' | 'question' | 'old'>) {
    const awaited: Turn = { ...expected, isReplyLost: true, pieces: 0 }
    awaited.answer.startsLate = true
    turn = awaited
    showAnswer(awaited)
    socket.init().then(
      () => hasEnded(awaited),
      () => turn === awaited && doubt(awaited),
    )
  }

  /** Asks for the answer to the tool's form. */
  async function begin() {
    if (busy.value || (isFirstMissing.value && (await hasCome()))) return
    request.isFirst = true
    return askForNew({ isRepeated: true })
  }

  function send(text: string) {
    if (!text || busy.value) return
    return deliver(toShown({ role: MessageRole.teacher, content: text }))
  }

  /** Sends a message of the teacher, or sends it once more. */
  async function deliver(message: ShownMessage) {
    const isRepeated = message.isUnanswered
    if (busy.value || (isRepeated && (await hasCome()))) return
    remove(message)
    const question = add(message)
    Object.assign(request, { userContent: question.content, isFirst: false })
    return askForNew({ question, isRepeated })
  }

  /** Before a message is sent once more, which would add a second answer. */
  async function hasCome(): Promise<boolean> {
    const missing = turn
    if (!missing) return false
    busy.value = true
    return (await hasEnded(missing)) || missing.pieces > 0
  }

  const askForNew = (details: Partial<Turn>) => {
    const answer = reactive(newAnswer())
    return ask({ answer, pieces: 0, ...details }, async () => {
      answer.id = await generateAnswer(chatId, request)
    })
  }

  /** Has an answer written anew. */
  function regenerate(answer: ShownMessage) {
    if (busy.value || !answer.id) return
    const { id } = answer
    const old = { ...answer, isThinking: false }
    answer.startsLate = false
    if (old.content) replacedTexts.set(chatId, old.content)
    const isRepeated = turn?.answer === answer
    return ask({ answer, old, isRepeated, pieces: 0 }, () => refreshAnswer(chatId, id, request))
  }

  async function ask(asked: Turn, post: () => Promise<unknown>) {
    turn = asked
    showAnswer(asked)
    let isConnected = false
    try {
      // Who leaves before the line is open has sent her message all the same.
      if (!hasLeft) await Promise.race([socket.init(), left])
      isConnected = true
      await post()
      // The page has kept her message until now.
      if (hasLeft && asked.question) unsentMessageOf(chatId).remove()
    } catch (error) {
      if (hasLeft) return void (asked.question && toast('消息可能没有发出，请回到会话中查看'))
      const code = failureCode(error)
      const isUnderWay = asked.isRepeated && code === tooFrequent
      if (isUnderWay) asked.answer.startsLate = true
      if (isConnected && (isReplyLost(error) || isUnderWay)) return onReplyLost(asked, isUnderWay)
      if (turn !== asked) return
      close(asked)
      hideAnswer(asked, { isUnsent: true })
      if (code === tooFrequent) onTooFrequent(messages.value.some(({ isUnsent }) => isUnsent))
      else toast(failureMessage(error, '连接失败，请检查网络后重试'))
    }
  }

  /** The answer may come all the same. */
  async function onReplyLost(asked: Turn, isUnderWay?: boolean) {
    asked.isReplyLost = true
    if (turn === asked) return isUnderWay || asked.pieces || doubt(asked)
    const stored = await findAnswer(asked)
    Object.assign(asked.answer, stored, { isBrokenOff: !stored })
  }

  /** Tells the teacher at once that no answer has come, and goes on listening for it. */
  function doubt(asked: Turn) {
    replacedTexts.delete(chatId)
    asked.answer.loading = busy.value = false
    hideAnswer(asked, { isUnanswered: true })
    if (asked.old) toast('连接失败，请检查网络后重试')
  }

  function showAnswer({ answer, question, old }: Turn) {
    if (old)
      Object.assign(answer, { content: '', reason: '', isOperate: false, isBrokenOff: false })
    else messages.value.push(answer)
    if (question) question.isUnsent = question.isUnanswered = false
    isFirstMissing.value = false
    answer.loading = busy.value = true
  }

  /** Shows the messages as they were, and why the teacher's has no answer. */
  function hideAnswer({ answer, question, old }: Turn, reason: Partial<ShownMessage>) {
    if (old) return void Object.assign(answer, old)
    remove(answer)
    if (question) Object.assign(question, reason)
    else isFirstMissing.value = true
  }

  // Several pieces arrive within one frame.
  const waiting: ChatChunk[] = []
  function onMessage(piece: ChatChunk) {
    if (!waiting.length) requestAnimationFrame(applyPieces)
    waiting.push(piece)
  }
  function applyPieces() {
    for (const piece of waiting.splice(0)) {
      if (!turn) continue
      if (!turn.answer.loading) showAnswer(turn)
      turn.pieces += 1
      applyPiece(turn.answer, piece)
    }
  }

  async function onEnd(hasGaps: boolean) {
    applyPieces()
    const ended = turn
    if (!ended) return
    const needsStored = hasGaps || ended.isReplyLost
    const stored = needsStored ? await findAnswer(ended) : {}
    if (stored || ended.answer.loading) finish(ended, stored)
  }

  async function onSilence(hasGaps: boolean) {
    applyPieces()
    const silent = turn
    if (!silent) return
    const { pieces, answer, old } = silent
    if (await hasEnded(silent)) return
    if (turn !== silent || !answer.loading) return
    // The tool is still thinking, or has gone on meanwhile.
    if (!(hasGaps || silent.isReplyLost) || silent.pieces !== pieces) return
    const isEmpty = !answer.content && !answer.reason
    if (isEmpty && (!answer.id || old)) doubt(silent)
    else finish(silent)
  }

  /** Completes the answer if the service has all of it by now. */
  async function hasEnded(asked: Turn): Promise<boolean> {
    const stored = await findAnswer(asked)
    if (stored) finish(asked, stored)
    return Boolean(stored)
  }

  /** The whole answer, if the service has it by now. */
  async function findAnswer({ answer, old }: Pick<Turn, 'answer' | 'old'>) {
    const record = await getChatRecord(chatId).catch(() => null)
    return findStored(record, answer, messages.value, old?.content)
  }

  /** For an answer that was broken off: the service may have completed it by now. */
  async function reload(answer: ShownMessage) {
    const stored = await findAnswer({ answer })
    if (stored) Object.assign(answer, stored, { isBrokenOff: false })
    else toast('回答还没有写完，请稍后再试')
  }

  /** Without the stored answer, it was broken off. */
  function finish(ended: Turn, stored?: Partial<ShownMessage>) {
    if (turn !== ended) return
    const { answer } = ended
    if (!answer.loading) showAnswer(ended)
    Object.assign(answer, stored, { isOperate: true, isThinking: false, isBrokenOff: !stored })
    close(ended)
  }

  function close({ answer }: Turn) {
    turn = undefined
    replacedTexts.delete(chatId)
    waiting.length = 0
    answer.loading = busy.value = false
    socket.close()
  }

  function add(message: ShownMessage): ShownMessage {
    const added = reactive(message)
    messages.value.push(added)
    return added
  }

  function remove({ keyId }: ShownMessage) {
    messages.value = messages.value.filter((message) => message.keyId !== keyId)
  }

  return { messages, busy, isFirstMissing, show, begin, send, deliver, regenerate, reload }
}
