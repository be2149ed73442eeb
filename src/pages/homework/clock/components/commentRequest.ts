import type { CheckinComment, CheckinCommentRequest } from '@/api/checkin/checkinRecords'
import type { AnswerImage } from '@/api/essays/essays'
import { isSame, mergeEdits } from '@/utils/mergeEdits'

export interface Marks {
  /** A+, A, B, C, or another that was given elsewhere. Empty: none. */
  score: string
  isExcellent: boolean
}

/** What the teacher says about one check-in, or about many at once. */
export interface CommentForm extends Marks {
  /** Those that the check-in had before. */
  former: Marks
  text: string
  pictures: AnswerImage[]
}

export const newComment = (former: Marks = { score: '', isExcellent: false }): CommentForm => ({
  ...former,
  former,
  text: '',
  pictures: [],
})

/** With the marks that the check-in has by now, where she has not changed them: a colleague may have. */
export const withLatestMarks = (form: CommentForm, latest: Marks): CommentForm => {
  const { score, isExcellent, former } = form
  return { ...form, ...mergeEdits(former, { score, isExcellent }, latest), former: latest }
}

/** Without the words that the check-in has already: they were sent before, and only the reply got lost. */
export function withoutSaid(
  form: CommentForm,
  comments: CheckinComment[],
  earlier?: CommentForm,
): CommentForm {
  const wordsOf = ({ text, pictures }: CommentForm) => [text.trim(), pictures.length]
  const isSaid = comments.some(({ content }) =>
    isSame([content?.content ?? '', content?.attachFiles?.length ?? 0], wordsOf(form)),
  )
  const isRepeated = earlier && isSame(wordsOf(earlier), wordsOf(form))
  return isRepeated && isSaid ? { ...form, text: '', pictures: [] } : form
}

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
