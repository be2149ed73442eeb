import type { CheckinCommentRequest } from '@/api/checkin/checkinRecords'
import type { AnswerImage } from '@/api/essays/essays'

export interface Marks {
  /** A+, A, B, C, or another that was given elsewhere. Empty: none. */
  score: string
  isExcellent: boolean
}

/** What the teacher says about one check-in, or about many at once. */
export interface CommentForm extends Marks {
  text: string
  pictures: AnswerImage[]
}

export const newComment = (marks: Marks = { score: '', isExcellent: false }): CommentForm => ({
  ...marks,
  text: '',
  pictures: [],
})

export interface Commented {
  /** Of the check-ins. */
  ids: string[]
  /** Only one check-in can also lose the mark; among many, it stays with those that have it. */
  wasExcellent?: boolean
}

/** Undefined when the form says nothing. */
export function commentRequest(
  { score, isExcellent, text, pictures }: CommentForm,
  { ids, wasExcellent }: Commented,
): CheckinCommentRequest | undefined {
  const content = text.trim()
  const isWritten = content || pictures.length
  if (!isWritten && !score && isExcellent === Boolean(wasExcellent)) return undefined
  return {
    checkInSubmissionIds: ids,
    score: score || null,
    isExcellent: wasExcellent === undefined ? isExcellent || null : isExcellent,
    comment: isWritten
      ? { content, attachFiles: pictures.map(({ imgUrl }) => ({ url: imgUrl, type: 'IMAGE' })) }
      : null,
  }
}
