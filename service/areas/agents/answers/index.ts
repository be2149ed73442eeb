import { findAgent } from '@service/areas/agents/agents'
import {
  chatMessages,
  messagesOf,
  type Chat,
  type StoredMessage,
} from '@service/areas/agents/chats'
import { Refusal } from '@service/core/http/refusal'
import type { Context } from '@service/core/service'
import { defineValue } from '@service/core/state'
import { answerForm, answerQuestion } from './compose'
import { streamAnswer } from './stream'

/** As in src/api/agents/messages.ts. */
const role = { teacher: 0, tool: 1 }
const contentType = { documents: 1, pictures: 2 }

/** The ids of the chats whose tool is writing. */
const busyChats = defineValue(() => new Set<string>())

/** Starts the answer to the form, or to what the teacher has typed. Returns the answer's id. */
export function startAnswer(context: Context, chat: Chat, question: string): string {
  checkIdle(context, chat)
  if (question) {
    chatMessages(context.state).add({ chatId: chat.id, role: role.teacher, content: question })
  }
  const id = context.state.newId()
  write(context, chat, { id, chatId: chat.id, question, version: 1 })
  return id
}

/** Writes an answer anew; its old text stays until the new one is complete. */
export function rewriteAnswer(context: Context, chat: Chat, answer: StoredMessage) {
  checkIdle(context, chat)
  write(context, chat, { ...answer, version: (answer.version ?? 1) + 1 })
}

export const isAnswering = ({ state }: Context, chatId: string) => busyChats(state).has(chatId)

function checkIdle(context: Context, { id }: Chat) {
  if (isAnswering(context, id)) throw new Refusal(1003, '操作太过频繁')
}

function write(context: Context, chat: Chat, answer: StoredMessage) {
  const written = compose(chat, answer)
  busyChats(context.state).add(chat.id)
  streamAnswer(context, chat.id, written, () => {
    busyChats(context.state).delete(chat.id)
    storeAnswer(context, chat, { ...answer, ...written })
  })
}

/** An answer at once, for sample data. */
export function addAnswer(context: Context, chat: Chat, question = '') {
  const { state } = context
  if (question) chatMessages(state).add({ chatId: chat.id, role: role.teacher, content: question })
  const answer = { id: state.newId(), chatId: chat.id, question, version: 1 }
  return storeAnswer(context, chat, { ...answer, ...compose(chat, answer) })
}

function compose(chat: Chat, { question, version = 1 }: StoredMessage) {
  if (question) return { content: answerQuestion(question, version) }
  const { name } = findAgent({ params: { id: chat.agentId } })
  const content = answerForm(name, chat.form, version)
  // Only some tools think before they answer.
  if (chat.agentId !== 'lessonPlan') return { content }
  const reason = '先看老师填了哪些要求，\n再按课时安排每个环节的时间。'
  return { content, reason, isReason: true, reasonDuration: 3 }
}

/** With the first answer, the record also gets the files of the form. */
function storeAnswer(context: Context, chat: Chat, answer: StoredMessage) {
  const messages = chatMessages(context.state)
  if (!messagesOf(context, chat.id).length) {
    for (const kind of ['documents', 'pictures'] as const) {
      const contentJson = chat.form.flatMap((entry) => entry[kind])
      const file = { chatId: chat.id, role: role.teacher, contentType: contentType[kind] }
      if (contentJson.length) messages.add({ ...file, content: null, contentJson })
    }
  }
  return messages.set(answer.id, { ...answer, role: role.tool })
}
