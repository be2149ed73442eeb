import type { ChatMessage } from '@/api/agents/messages'
import type { WithParams } from '@service/core/http/declaredCalls'
import { Refusal } from '@service/core/http/refusal'
import type { Context } from '@service/core/service'
import { defineTable } from '@service/core/tables'
import { teachers } from '@service/school/teachers'
import type { TeacherCall } from '@service/school/route'
import { closeSockets } from './answers/stream'
import type { FormAnswer } from './forms'

/**
 * A teacher's conversation with a tool. Its id and those of its messages are random: the socket and
 * the Word export need no session.
 */
export interface Chat {
  id: string
  teacherId: string
  /** The id of the tool. */
  agentId: string
  title: string
  createTime: string
  /** What the teacher asked for. */
  firstMsg: string
  form: FormAnswer[]
}

export const chats = defineTable<Chat>({
  belongsTo: { teacherId: teachers },
  onDelete: ({ id }, state) => closeSockets(state, id),
})

export interface StoredMessage extends ChatMessage {
  id: string
  chatId: string
  /** What an answer is about; empty for the one to the form. */
  question?: string
  /** How often an answer was written. */
  version?: number
}

export const chatMessages = defineTable<StoredMessage>({ belongsTo: { chatId: chats } })

export const messagesOf = ({ state }: Pick<Context, 'state'>, chatId: string) =>
  chatMessages(state).filter((message) => message.chatId === chatId)

export function findChat({ state, teacher }: TeacherCall, id: string): Chat {
  const chat = chats(state).get(id)
  if (chat?.teacherId !== teacher.id) throw new Refusal(1002, '会话不存在或已被删除')
  return chat
}

/** An answer, for those who know its id. */
export function findAnswer({ state, params }: Context & WithParams<'id'>) {
  const message = chatMessages(state).get(params.id)
  const chat = chats(state).get(message?.chatId)
  if (!message || !chat) throw new Refusal(1002, '回答不存在或已被删除')
  return { message, chat }
}
