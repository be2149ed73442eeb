import { apiClient } from '@/api/apiClient'
import { creating } from '@/api/creating'
import type { AttachFile } from './referenceAnswers'
import type { CreatedHomework, SmartGradingHomework } from './smartHomework'

/* Homework that the teacher reads herself. Its other calls are those of AI-graded homework. */

export interface NewCommonHomework {
  classIds: string[]
  dto: Omit<SmartGradingHomework, 'id' | 'classId'>
}

/** What the teacher hands in for a pupil. */
export interface CommonWork {
  homeworkId: string
  studentId: string
  content: string
  files: AttachFile[]
  /** Left out when it is unknown. */
  subject?: string
}

declare module '@/api/calls' {
  interface Calls {
    /** Creates one homework for each class. */
    'POST /user/smartGrading/homework/create/v2': {
      again: 'adds'
      body: NewCommonHomework
      reply: { homeworkList?: CreatedHomework[] | null; homeworkId?: string | null } | null
    }
    'POST /user/smartGrading/submit': { again: 'adds'; body: CommonWork; reply: unknown }
  }
}

export async function createCommonHomework(homework: NewCommonHomework) {
  const created = await creating(
    'taskCreated',
    apiClient.post('/user/smartGrading/homework/create/v2', homework, { ifLost: 'task' }),
  )
  // It is published, whatever the reply says of it.
  return created ?? {}
}

export const submitCommonWork = (work: CommonWork) =>
  apiClient.post('/user/smartGrading/submit', work, { ifLost: 'work' })
