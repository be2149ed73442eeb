import { onScopeDispose, reactive, ref } from 'vue'
import { failureCode, failureMessage } from '@/api/failure'
import {
  generateAnswer,
  getChatRecord,
  MessageRole,
  refreshAnswer,
  type ChatRecord,
  type GenerateRequest,
} from '@/api/agents/messages'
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
  /** The text that a new version of the answer replaces. */
  replaced?: string | null
  /** For an answer that the service doesn't write: shows the messages as they were. */
  undo: () => void
  /** The answer to the tool's form. */
  isFirst?: boolean
  /** The service may have taken the request or not. */
  isReplyLost?: boolean
  pieces: number
}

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
  /** The first answer, which the page asks for by itself, could not be. */
  const isFirstMissing = ref(false)
  const request: GenerateRequest = { userContent: '', isReason, isFirst: false }
  let turn: Turn | undefined

  const socket = createAnswerSocket(chatId, { onMessage, onEnd, onSilence })
  onScopeDispose(() => {
    turn = undefined
    socket.close()
  })

  function show(record: ChatRecord) {
    messages.value = messagesOf(record)
    if (record.isFirstMsg) void begin()
    else if (isUnanswered(record)) void join()
  }

  /** Asks for the answer to the tool's form. */
  function begin() {
    if (busy.value) return
    isFirstMissing.value = false
    request.isFirst = true
    return askForNew({ isFirst: true }, () => (isFirstMissing.value = true))
  }

  /** Receives the rest of an answer that was being written when the teacher left the chat. */
  function join() {
    const answer = add({ ...newAnswer(), startsLate: true })
    const undo = () => remove(answer)
    return ask({ answer, undo, isReplyLost: true, pieces: 0 }, async () => {})
  }

  function send(text: string) {
    if (!text || busy.value) return
    return deliver(toShown({ role: MessageRole.teacher, content: text }))
  }

  /** Sends a message of the teacher, or sends it once more. */
  function deliver(message: ShownMessage) {
    if (busy.value) return
    remove(message)
    const sent = add({ ...message, isUnsent: false })
    Object.assign(request, { userContent: sent.content, isFirst: false })
    return askForNew({}, () => (sent.isUnsent = true))
  }

  function askForNew({ isFirst }: Pick<Turn, 'isFirst'>, undo: () => void) {
    const answer = add(newAnswer())
    const undoAll = () => {
      remove(answer)
      undo()
    }
    return ask({ answer, isFirst, undo: undoAll, pieces: 0 }, async () => {
      answer.id = await generateAnswer(chatId, request)
    })
  }

  /** Has an answer written anew. */
  function regenerate(answer: ShownMessage) {
    if (busy.value || !answer.id) return
    const old = { ...answer, isThinking: false }
    const undo = () => Object.assign(answer, old)
    Object.assign(answer, { content: '', reason: '', isOperate: false, isBrokenOff: false })
    const { id } = answer
    return ask({ answer, replaced: old.content, undo, pieces: 0 }, () =>
      refreshAnswer(chatId, id, request),
    )
  }

  async function ask(asked: Turn, post: () => Promise<unknown>) {
    turn = asked
    asked.answer.loading = true
    busy.value = true
    let isConnected = false
    try {
      await socket.init()
      isConnected = true
      await post()
    } catch (error) {
      const code = failureCode(error)
      // The teacher left the chat while this answer was being written, and has come back.
      const isUnderWay = asked.isFirst && code === tooFrequent
      if (isUnderWay) asked.answer.startsLate = true
      if (isConnected && (code === undefined || isUnderWay)) return onReplyLost(asked)
      if (turn !== asked) return
      takeBack(asked)
      if (code === tooFrequent) onTooFrequent(messages.value.some(({ isUnsent }) => isUnsent))
      else toast(failureMessage(error, '连接失败，请检查网络后重试'))
    }
  }

  /** The answer may come all the same. */
  async function onReplyLost(asked: Turn) {
    asked.isReplyLost = true
    if (turn !== asked) asked.answer.isBrokenOff = !(await restore(asked.answer))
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
      turn.pieces += 1
      applyPiece(turn.answer, piece)
    }
  }

  async function onEnd(hasGaps: boolean) {
    applyPieces()
    const ended = turn
    if (!ended) return
    const isWhole = !(hasGaps || ended.isReplyLost) || (await restore(ended.answer))
    finish(ended, isWhole)
  }

  async function onSilence(hasGaps: boolean) {
    applyPieces()
    const silent = turn
    if (!silent) return
    const { pieces } = silent
    if (await restore(silent.answer, silent.replaced)) return finish(silent, true)
    // The tool is still thinking, or has gone on meanwhile.
    if (!(hasGaps || silent.isReplyLost) || silent.pieces !== pieces || turn !== silent) return
    const { answer, replaced } = silent
    const isEmpty = !answer.content && !answer.reason
    if (isEmpty && (!answer.id || replaced !== undefined)) takeBack(silent)
    else finish(silent, false)
  }

  /** Puts the stored answer in the place of the pieces. Resolves to whether there is one. */
  async function restore(answer: ShownMessage, replaced?: string | null) {
    const record = await getChatRecord(chatId).catch(() => null)
    const stored = findStored(record, answer, messages.value, replaced)
    Object.assign(answer, stored)
    return Boolean(stored)
  }

  /** For an answer that was broken off: the service may have completed it by now. */
  async function reload(answer: ShownMessage) {
    if (await restore(answer)) answer.isBrokenOff = false
    else toast('回答还没有写完，请稍后再试')
  }

  function finish(ended: Turn, isWhole: boolean) {
    if (turn !== ended) return
    const { answer } = ended
    Object.assign(answer, { isOperate: true, isThinking: false, isBrokenOff: !isWhole })
    isFirstMissing.value = false
    close(ended)
  }

  function takeBack(refused: Turn) {
    close(refused)
    refused.undo()
  }

  function close({ answer }: Turn) {
    turn = undefined
    waiting.length = 0
    answer.loading = false
    busy.value = false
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
