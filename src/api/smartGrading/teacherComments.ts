/*
 * Sends a teacher's marks and comments to the grading service, for one work or several, and reads
 * and replaces the teacher's ready-made comments. The `Calls` entries tie each path to its body
 * and reply, and their `again` value settles which `ifLost` option a call takes. Nothing is kept
 * here between calls.
 */
import { apiClient } from '@/api/apiClient'
import type { AttachFile } from './referenceAnswers'

/** How a teacher's mark is to be read. */
export type ScoreMode = 'AB_SCORE' | 'QUALITY_SCORE' | 'NUMERIC_SCORE'

/** What a teacher says about a work that she has read herself. */
export interface RecordComment {
  scoreMode: ScoreMode
  /** "已阅": read, without a mark. */
  score: string
  comment: CommentContent
  isExcellent: boolean
}

export interface CommentContent {
  content: string
  attachFiles: AttachFile[]
}

/** A ready-made comment of the teacher's. */
export interface QuickCommentItem {
  content?: { content?: string | null; attachFiles?: AttachFile[] | null } | null
  sort?: number | null
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/smartGrading/record/comment/:answerId': {
      /**
       * Sent twice, this would add two comments, so the typed client's `OptionArgs` makes `ifLost`
       * compulsory for it.
       */
      again: 'adds'
      body: RecordComment
      reply: unknown
    }
    'POST /user/smartGrading/record/batchComment': {
      again: 'adds'
      body: { answerIds: string[]; form: RecordComment }
      reply: unknown
    }
    'DELETE /user/smartGrading/record/comment/:commentId': { again: 'same'; reply: unknown }
    /** Some replies wrap the list. */
    'GET /user/config/quickComment': {
      reply: QuickCommentItem[] | { data?: QuickCommentItem[] | null } | null
    }
    /** Replaces the whole list. */
    'POST /user/config/quickComment': {
      again: 'same'
      body: { quickCommentItems: QuickCommentItem[] }
      reply: unknown
    }
  }
}

export const commentWork = (answerId: string, comment: RecordComment) =>
  apiClient.post('/user/smartGrading/record/comment/:answerId', { answerId }, comment, {
    ifLost: 'comment',
  })

export const commentWorks = (answerIds: string[], form: RecordComment) =>
  apiClient.post(
    '/user/smartGrading/record/batchComment',
    { answerIds, form },
    { ifLost: 'comment' },
  )

export const deleteComment = (commentId: string) =>
  apiClient.delete('/user/smartGrading/record/comment/:commentId', { commentId })

export async function getQuickComments(): Promise<QuickCommentItem[]> {
  const reply = await apiClient.get('/user/config/quickComment')
  // A null reply must stop at the first test, because `in` throws on null. A bare list has no
  // `data` key and passes as it is; `{ data: null }` gives null, which becomes an empty list
  // below.
  const items = reply && 'data' in reply ? reply.data : reply
  return Array.isArray(items) ? items : []
}

/**
 * Pass the full list, edited: items left out are lost.
 */
export const saveQuickComments = (quickCommentItems: QuickCommentItem[]) =>
  apiClient.post('/user/config/quickComment', { quickCommentItems })
