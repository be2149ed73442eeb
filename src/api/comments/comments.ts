/*
 * Takes the comments on a class from the generated draft to the parents. The draft is read by its
 * chat id and published on a chosen template; publishing returns a new id, under which the
 * published text and the read state are fetched and parents reminded.
 */
import { apiClient } from '@/api/apiClient'
import { creating } from '@/api/creating'
import type { ReminderResult } from '@/api/reminders'

/** What the service has written about each pupil, before it is published. */
export interface ClassCommentForm {
  className?: string | null
  /**
   * Pupils are known by name alone here; their ids come with the published comments.
   */
  comments?: Array<{ studentName: string; comment?: string | null }> | null
}

/** A picture that comments are set on. */
export interface CommentTemplate {
  templateId: string
  previewUrl?: string | null
}

export interface PublishedComments {
  className?: string | null
  templateId?: string | null
  comments?: Array<{ studentId: string; studentName: string; content?: string | null }> | null
}

/** A pupil whose parents have read something, or have not. */
export interface CommentReadRecord {
  id: string
  studentId: string
  studentName?: string | null
  viewTime?: string | null
}

export interface CommentReadState {
  unreadList?: CommentReadRecord[] | null
  readList?: CommentReadRecord[] | null
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/agent/generate/system/detail/1/:chatId': {
      /**
       * The reply and the form in it can each be null, so callers have to check both.
       */
      reply: { form?: ClassCommentForm | null } | null
    }
    'GET /comment/template/list': { reply: { templates?: CommentTemplate[] | null } | null }
    'POST /user/comment/publish': {
      again: 'adds'
      body: { chatId: string; templateId: string }
      reply: string
    }
    'GET /user/comment/studentComments/:id': { reply: PublishedComments }
    'GET /user/comment/readList/:id': { reply: CommentReadState }
    'POST /user/comment/remind/:id': {
      again: 'adds'
      reply: (ReminderResult & { data?: ReminderResult | null }) | null
    }
  }
}

export const getGeneratedComments = (chatId: string) =>
  apiClient.get('/user/agent/generate/system/detail/1/:chatId', { chatId })

export const getCommentTemplates = () => apiClient.get('/comment/template/list')

/** Resolves to the id of the published comments. */
export async function publishComments(chatId: string, templateId: string) {
  // After a successful call, `taskCreated` is emitted before the id is returned.
  const id = await creating(
    'taskCreated',
    apiClient.post('/user/comment/publish', { chatId, templateId }, { ifLost: 'task' }),
  )
  return id
}

export const getPublishedComments = (id: string) =>
  apiClient.get('/user/comment/studentComments/:id', { id })

export const getCommentReadState = (id: string) =>
  apiClient.get('/user/comment/readList/:id', { id })

export async function remindParents(id: string): Promise<ReminderResult> {
  // The route takes no body, so `undefined` holds its place before the options.
  const reply = await apiClient.post('/user/comment/remind/:id', { id }, undefined, {
    ifLost: 'reminder',
  })
  // The result may come inside `data` or as the reply itself; the inner one wins. A null reply
  // gives an empty object, so callers need no null check.
  return reply?.data ?? reply ?? {}
}
