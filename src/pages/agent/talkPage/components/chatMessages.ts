import { MessageRole, type ChatMessage, type ChatRecord } from '@/api/agents/messages'
import type { ChatChunk } from './answerSocket'

/** A message as the page shows it. */
export interface ShownMessage extends ChatMessage {
  /** The tool is writing it. */
  loading?: boolean
  isThinking?: boolean
  /** An answer that is complete: it can be copied, exported and written anew. */
  isOperate?: boolean
}

/** The tool's introduction and the messages so far. */
export const messagesOf = ({ agentInfo, chatMsgList }: ChatRecord): ShownMessage[] => [
  { role: MessageRole.tool, content: agentInfo?.description },
  ...(chatMsgList ?? []).map((message) => ({
    ...message,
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

/** What can be read of a text that is still being written. */
export const readableText = ({ content, loading }: ShownMessage): string =>
  (loading ? content?.replace(unfinishedEnd, '$1') : content) ?? ''

/** The head of a table without the whole line of dashes below it, or a part of `<br>`. */
const unfinishedEnd = /(^|\n\n)\|[^\n]*(?:\n[-|: ]*)?$|<(?:b(?:r ?\/?)?)?$/

/** The record has no answer yet to the form, or to what the teacher has asked last. */
export function isUnanswered({ chatMsgList }: ChatRecord) {
  const last = chatMsgList?.at(-1)
  return last?.role !== MessageRole.tool || !last.content
}

export function thinkingLabel({ isThinking, reasonDuration }: ShownMessage): string {
  if (isThinking) return '思考中...'
  return reasonDuration ? `已深度思考 用时(${reasonDuration})秒` : '已深度思考'
}
