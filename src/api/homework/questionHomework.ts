/*
 * Lists the homework that one class has for one word question, and creates more of it. The
 * question's id goes into the path and the class's into the body. Creation runs through `creating`
 * with the event `taskCreated`, by which lists elsewhere learn of the new homework.
 */
import { apiClient } from '@/api/apiClient'
import { creating } from '@/api/creating'
import { requireList } from '@/utils/lists/listReplies'

/* The homework of a class that is about one word question, graded the first way. */

export interface ZcHomeworkListItem {
  id: string
  name: string
  createTime: string
  submitNum?: number | null
  unSubmitNum?: number | null
  correctedNum?: number | null
}

export interface NewQuestionHomework {
  name: string
  classId: string
  zcQuestionId: string
}

declare module '@/api/calls' {
  interface Calls {
    'POST /user/homework/manage/listByZcQuestion/:zcQuestionId': {
      again: 'reads'
      body: { classId: string }
      reply: ZcHomeworkListItem[]
    }
    'POST /user/homework/manage/create/zc': { again: 'adds'; body: NewQuestionHomework }
  }
}

export const getQuestionHomework = async (zcQuestionId: string, classId: string) =>
  requireList(
    await apiClient.post(
      '/user/homework/manage/listByZcQuestion/:zcQuestionId',
      { zcQuestionId },
      { classId },
    ),
  )

/**
 * Resolves to nothing: the call declares no reply, so the result is awaited and dropped.
 */
export async function createQuestionHomework(homework: NewQuestionHomework) {
  await creating(
    'taskCreated',
    apiClient.post('/user/homework/manage/create/zc', homework, { ifLost: 'task' }),
  )
}
