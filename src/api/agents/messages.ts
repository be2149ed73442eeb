import { apiClient } from '@/api/apiClient'

export const MessageRole = { teacher: 0, tool: 1 } as const

/** What `contentJson` holds; without it, or with 0, a message is text. */
export const ContentType = { documents: 1, pictures: 2 } as const

export interface ChatFile {
  name?: string | null
  fileUrl?: string | null
}

export interface ChatMessage {
  id?: string | null
  role?: number | null
  /** Markdown. */
  content?: string | null
  contentType?: number | null
  contentJson?: ChatFile[] | null
  /** What the tool thought before it answered. */
  reason?: string | null
  isReason?: boolean | null
  /** In seconds. */
  reasonDuration?: number | string | null
}

export interface ChatRecord {
  agentInfo?: { name?: string | null; description?: string | null } | null
  /** There is no answer yet: the app asks for the first one. */
  isFirstMsg?: boolean | null
  chatMsgList?: ChatMessage[] | null
}

export interface GenerateRequest {
  /** The teacher's last message; empty as long as she has sent none. */
  userContent: string
  isReason: boolean
  /** Asks for the first answer, to the form. */
  isFirst: boolean
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/agent/teaching/chatMsgList/:id': { again: 'reads'; reply: ChatRecord | null }
    'POST /user/agent/teaching/generate/:id': {
      again: 'adds'
      body: GenerateRequest
      reply: string | null
    }
    'POST /user/agent/teaching/refresh/:chatId/:id': { again: 'adds'; body: GenerateRequest }
    'GET /user/agent/export/toWord/:id': { reply: string | null }
    'GET /user/agent/export/wordV3/:id': { reply: Blob }
  }
}

export const getChatRecord = (chatId: string) =>
  apiClient.post('/user/agent/teaching/chatMsgList/:id', { id: chatId })

/** The chat itself looks whether the answer has begun. */
const chatLooks = { ifLost: null }

/** Starts an answer, which arrives through the chat's socket, and returns its id. */
export async function generateAnswer(chatId: string, request: GenerateRequest): Promise<string> {
  const id = await apiClient.post(
    '/user/agent/teaching/generate/:id',
    { id: chatId },
    request,
    chatLooks,
  )
  if (typeof id !== 'string' && typeof id !== 'number') throw new Error('The answer has no id')
  return String(id)
}

/** Starts the same answer anew. */
export const refreshAnswer = (chatId: string, id: string, request: GenerateRequest) =>
  apiClient.post('/user/agent/teaching/refresh/:chatId/:id', { chatId, id }, request, chatLooks)

export async function getAnswerText(id: string): Promise<string> {
  const text = await apiClient.get('/user/agent/export/toWord/:id', { id })
  if (typeof text !== 'string') throw new Error('The reply has no text')
  return text
}

/** The answer as a Word document. */
export const answerDocumentUrl = (id: string) =>
  apiClient.fileUrl('/user/agent/export/wordV3/:id', { id })

/** The socket through which the answers of a chat arrive. */
export const answerSocketUrl = (chatId: string) =>
  `${apiClient.baseUrl.replace(/^http/, 'ws')}model/${encodeURIComponent(chatId)}`
