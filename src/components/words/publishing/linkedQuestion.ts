import type { WordHomeworkRecord } from '@/api/homework/homework'
import { formatTime } from '@/utils/text/time'

/** The question that sheets are graded against, as lists of questions or a homework have it. */
export type LinkedQuestion = Omit<
  NonNullable<WordHomeworkRecord['questionInfo']>,
  'id' | 'contentJson'
> & { id: string }

const readable = /^\d{4}-\d{1,2}-\d{1,2}(\(.*\))?\s+\d{1,2}:\d{1,2}(:\d{1,2})?$/

/** When it was made, as the service has written it; only what isn't meant for reading is rewritten. */
export const creationTime = ({ createTime }: Pick<LinkedQuestion, 'createTime'>) =>
  readable.test(createTime ?? '')
    ? createTime
    : formatTime(createTime, 'YYYY-MM-DD HH:mm:ss') || createTime
