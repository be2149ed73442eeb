/*
 * Turns a filled form into a chat, starts or rewrites answers in it, and exports an answer as
 * plain text or as a Word document. The id returned on creation is what the later calls pass back,
 * and `generate` replies with the id of an answer whose text reaches the chat's sockets piece by
 * piece. Routes with a session go through `findChat`, which refuses a missing chat and another
 * teacher's chat alike. The open Word route has no teacher to compare with, so it finds its answer
 * by id alone.
 */
import type { ChatMessage } from '@/api/agents/messages'
import { wordDocument } from '@service/core/documents'
import { localTime } from '@service/core/clock'
import { contentType } from '@service/core/http/contentTypes'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { downloadReply } from '@service/core/http/reply'
import type { Call } from '@service/core/http/router'
import { openRoute, route } from '@service/school/route'
import { findAgent } from './agents'
import { rewriteAnswer, startAnswer } from './answers'
import { reportParts, textOf } from './answers/document'
import { chatMessages, chats, findAnswer, findChat, messagesOf, type StoredMessage } from './chats'
import { readAnswers } from './forms'

const path = '/user/agent/teaching'

export const chatRoutes = [
  route('POST', `${path}/create/form/:id`, (call) => {
    const { id: agentId, name } = findAgent(call)
    const form = readAnswers(agentId, call.body.form)
    // Blank answers drop out of the title and of `firstMsg`, but `form` is stored whole, because
    // its files may hang on an entry without content.
    const given = form.filter(({ content }) => content)
    // The first filled answer whose title contains 课题 or 主题 names the chat: 观潮 gives "观潮 " plus
    // the agent's name. Without one, the title is the name alone.
    const topic = given.find(({ title }) => /课题|主题/.test(title))?.content
    return chats(call.state).add({
      teacherId: call.teacher.id,
      agentId,
      title: topic ? `${topic} ${name}` : name,
      firstMsg: given.map(({ title, content }) => `${title}：${content}`).join('；'),
      createTime: localTime(call.clock.now()),
      form,
    }).id
  }),

  route('POST', `${path}/chatMsgList/:id`, (call) => {
    const chat = findChat(call, call.params.id)
    const { name } = findAgent({ params: { id: chat.agentId } })
    const messages = messagesOf(call, chat.id)
    return {
      agentInfo: { name, description: `你好，我是**${name}**助手。填好要求，我来写初稿。` },
      isFirstMsg: !messages.length,
      chatMsgList: messages.map((message) => toReply(call, message)),
    }
  }),

  route('POST', `${path}/generate/:id`, (call) => {
    const { isFirst, userContent } = call.body
    // The first answer is about the form, so any `userContent` sent along with `isFirst` is
    // dropped.
    return startAnswer(call, findChat(call, call.params.id), isFirst ? '' : text(userContent))
  }),

  route('POST', `${path}/refresh/:chatId/:id`, (call) => {
    const chat = findChat(call, call.params.chatId)
    const answer = chatMessages(call.state).get(call.params.id)
    // An unknown id gives undefined here, which never equals `chat.id`, so one test refuses both a
    // missing answer and one from another chat.
    if (answer?.chatId !== chat.id) throw new Refusal(1002, '回答不存在或已被删除')
    rewriteAnswer(call, chat, answer)
  }),

  route('GET', `/user/agent/export/toWord/:id`, (call) => {
    const { message, chat } = findAnswer(call)
    // Called only for its refusal: `findAnswer` doesn't look at the teacher, so without this line
    // any session could read the text.
    findChat(call, chat.id)
    return textOf(message.content ?? '')
  }),

  /** A phone's own downloader sends no session. */
  openRoute('GET', `/user/agent/export/wordV3/:id`, async (call) => {
    const { message, chat } = findAnswer(call)
    const title = chat.title
    const bytes = await wordDocument({ title, parts: reportParts(message.content ?? '') })
    return downloadReply(bytes, contentType('.docx'), `${title}.docx`)
  }),
]

function toReply({ urlOf }: Call, message: StoredMessage): ChatMessage {
  const { id, role, content, contentType, reason, isReason, reasonDuration } = message
  // A message without files keeps `contentJson` undefined. Only addresses that begin with a slash
  // get a host; full ones pass unchanged.
  const contentJson = message.contentJson?.map(({ name, fileUrl }) => ({
    name,
    // The files of the sample data have no host.
    fileUrl: fileUrl?.startsWith('/') ? urlOf(fileUrl) : fileUrl,
  }))
  return { id, role, content, contentType, contentJson, reason, isReason, reasonDuration }
}
