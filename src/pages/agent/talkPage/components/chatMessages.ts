import { MessageRole, type ChatMessage, type ChatRecord } from '@/api/agents/messages'
import { generateLocalId } from '@/utils/lists/localId'
import type { ChatChunk } from './answerSocket'

/** A message as the page shows it. */
export interface ShownMessage extends ChatMessage {
  /** Tells it apart on the page: a new message has no id yet. */
  keyId: string
  /** The tool is writing it. */
  loading?: boolean
  isThinking?: boolean
  /** An answer that is complete: it can be copied, exported and written anew. */
  isOperate?: boolean
  /** The page has missed the beginning, which comes from the record once the answer is complete. */
  startsLate?: boolean
  /** The line was lost, and the service doesn't have the whole answer. */
  isBrokenOff?: boolean
  /** A message of the teacher that the service hasn't received. */
  isUnsent?: boolean
  /** One that it may have received; no answer has come. */
  isUnanswered?: boolean
}

export const toShown = (message: ChatMessage): ShownMessage => ({
  ...message,
  keyId: generateLocalId(),
  startsLate: false,
})

export const newAnswer = () => toShown({ role: MessageRole.tool })

/** The tool's introduction and the messages so far. */
export const messagesOf = ({ agentInfo, chatMsgList }: ChatRecord): ShownMessage[] => [
  toShown({ role: MessageRole.tool, content: agentInfo?.description }),
  ...(chatMsgList ?? []).map((message) => ({
    ...toShown(message),
    isOperate: message.role === MessageRole.tool,
  })),
]

/** Adds a piece to the answer that is being written. */
export function applyPiece(answer: ShownMessage, { botType, result }: ChatChunk) {
  if (botType === 'Reason') {
    answer.reason = `${answer.reason ?? ''}${result ?? ''}`
    answer.isReason = answer.isThinking = true
  }
  if (botType === 'ReasonFinish') {
    answer.reasonDuration = result
    answer.isThinking = false
  }
  if (botType === 'Bot') answer.content = `${answer.content ?? ''}${result ?? ''}`
}

/** What can be read of a text that is still being written, or whose beginning is missing. */
export function readableText({ content, startsLate, loading }: ShownMessage): string {
  let text = content ?? ''
  if (startsLate) {
    const nextParagraph = text.indexOf('\n\n')
    text = nextParagraph < 0 ? '' : `……${text.slice(nextParagraph)}`
  }
  return loading ? text.replace(unfinishedEnd, '$1') : text
}

/** The head of a table without the whole line of dashes below it, or a part of `<br>`. */
const unfinishedEnd = /(^|\n\n)\|[^\n]*(?:\n[-|: ]*)?$|<(?:b(?:r ?\/?)?)?$/

/** The record ends with a question of the teacher: its answer may be on the way. */
export const isUnanswered = ({ isFirstMsg, chatMsgList }: ChatRecord) => {
  const last = chatMsgList?.at(-1)
  return !isFirstMsg && last?.role === MessageRole.teacher && !last.contentType
}

/** Whether the service has this message of the teacher. */
export const hasQuestion = ({ chatMsgList }: ChatRecord, text: string) =>
  chatMsgList?.some(({ role, content }) => role === MessageRole.teacher && content === text)

/** What the teacher has sent last, until it is known to have arrived. */
export const unconfirmedText = (messages: ShownMessage[]) =>
  messages.findLast(
    ({ role, id }, index) => role === MessageRole.teacher && !id && !messages[index + 1]?.id,
  )?.content

export function thinkingLabel({ isThinking, reasonDuration }: ShownMessage): string {
  if (isThinking) return '思考中...'
  return reasonDuration ? `已深度思考 用时(${reasonDuration})秒` : '已深度思考'
}

/**
 * The whole text of an answer, from the record. An answer without an id is the last one that the
 * page doesn't know yet. `replaced` is the old text of one that is being written anew.
 */
export function findStored(
  record: ChatRecord | null,
  answer: ShownMessage,
  shown: ShownMessage[],
  replaced?: string | null,
): Partial<ShownMessage> | undefined {
  // The service may write an id as a number.
  const known = shown.map(({ id }) => String(id))
  const stored = record?.chatMsgList?.findLast(({ id, role }) =>
    answer.id
      ? String(id) === String(answer.id)
      : role === MessageRole.tool && !known.includes(String(id)),
  )
  if (!stored?.content || stored.content === replaced) return undefined
  const { id, content, reason, isReason, reasonDuration } = stored
  return { id, content, reason, isReason, reasonDuration, startsLate: false }
}
