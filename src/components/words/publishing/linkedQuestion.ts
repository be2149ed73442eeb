import type { WordHomeworkRecord } from '@/api/homework/homework'

/** The question that sheets are graded against, as lists of questions or a homework have it. */
export type LinkedQuestion = Omit<
  NonNullable<WordHomeworkRecord['questionInfo']>,
  'id' | 'contentJson'
> & { id: string }
