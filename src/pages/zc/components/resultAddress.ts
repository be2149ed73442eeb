import type { WordHomeworkRecord } from '@/api/homework/homework'

/** The page with a pupil's graded sheet. Without a grading type, homework is graded the first way. */
export const resultAddress = (
  { id, type, correctType }: Pick<WordHomeworkRecord, 'id' | 'type' | 'correctType'>,
  answerId: string,
) =>
  type !== 1 || !correctType
    ? (`/pages/zc/result/index?answerId=${answerId}` as const)
    : (`/pages/zc/result/indexV1?id=${answerId}&homeworkId=${id}` as const)
