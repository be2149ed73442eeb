/*
 * Declares and makes two calls: one lists teachers' chat groups, the other sends feedback.
 */
import { apiClient } from '@/api/apiClient'

/** A chat group of teachers. */
export interface DiscussionGroup {
  title: string
  url: string
}

declare module '@/api/calls' {
  interface Calls {
    'GET /system/group/list': { reply: DiscussionGroup[] | null }
    'POST /user/auth/info/feedback': { again: 'adds'; body: { content: string } }
  }
}

export const getDiscussionGroups = () => apiClient.get('/system/group/list')

/**
 * Marked 'adds' because a repeat may leave a second entry; a lost reply is handled as 'feedback'.
 */
export const sendFeedback = (content: string) =>
  apiClient.post('/user/auth/info/feedback', { content }, { ifLost: 'feedback' })
