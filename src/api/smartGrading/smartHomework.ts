import { anySuccess } from '@/api/anySuccess'
import { apiClient } from '@/api/apiClient'
import { creating } from '@/api/creating'
import type { AttachFile, ReferenceAnswer } from './referenceAnswers'

/** How scores are given: see the names for what each counts. */
export type ScoreSetting = 'HUNDRED_SCORE' | 'PER_BLANK_SCORE' | 'REFERENCE_SCORE' | 'NO_SCORE'

/** Keys that the app doesn't know go back unchanged. */
export interface SmartHomeworkSettings {
  notifyOnSubmit?: boolean
  allowResubmit?: boolean
  checkMode?: boolean
  enableHomeworkReward?: boolean
  autoExcellentOnFullScore?: boolean
  addToWrongBook?: boolean
  /** When pupils see the reference answer. 1: never. 2: once the grading is published. */
  answerDisplayType?: number
  viewAnswerTime?: number
  answerDisplayTime?: string | null
  scoreSetting?: ScoreSetting
  [name: string]: unknown
}

/** Homework with files that pupils hand in: graded by AI, or read by the teacher. */
export interface SmartGradingHomework {
  id: string
  userId?: string
  classId: string
  classIds?: string[] | null
  className?: string | null
  name?: string | null
  description?: string | null
  /** As the pages call it: 语文. */
  subject?: string | null
  correctType?: string | null
  submitType?: string | null
  /* Times are local; some replies have a T between date and time. */
  deadline?: string | null
  publishTime?: string | null
  remindTime?: string | null
  publishStatus?: string | null
  questionId?: string | null
  questionVO?: ReferenceAnswer | null
  analysisStatus?: string | null
  remark?: string | null
  attachFiles?: AttachFile[] | null
  answers?: { content?: string; attachFiles?: AttachFile[] } | null
  settings?: SmartHomeworkSettings | null
  createTime?: string
  updateTime?: string
  totalNum?: number
  /* These only go back as they came. */
  status?: string | number | null
  answerDisplayTime?: string | null
}

type ReferenceAnswerFields = { questionId?: string | null; questionDTO?: ReferenceAnswer }

export interface NewSmartHomework extends ReferenceAnswerFields {
  classIds: string[]
  dto: Omit<SmartGradingHomework, 'id' | 'classId'> &
    ReferenceAnswerFields & { classId: string | number }
}

export interface CreatedHomework {
  classId?: string
  homeworkId?: string
  className?: string
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/smartGrading/homework/detail/:homeworkId': { reply: SmartGradingHomework }
    /** Creates one homework for each class. */
    'POST /user/smartGrading/homework/create/smart': {
      again: 'adds'
      body: NewSmartHomework
      reply: { homeworkList?: CreatedHomework[]; homeworkId?: string }
    }
    'PUT /user/smartGrading/homework/update/:homeworkId': {
      again: 'same'
      body: SmartGradingHomework & ReferenceAnswerFields
      reply: unknown
    }
  }
}

export async function getSmartHomework(homeworkId: string): Promise<SmartGradingHomework> {
  const path = '/user/smartGrading/homework/detail/:homeworkId'
  const homework = await anySuccess(apiClient.get(path, { homeworkId }))
  if (!Object.keys(homework ?? {}).length) throw new Error('The reply has no homework')
  return homework
}

export async function createSmartHomework(homework: NewSmartHomework) {
  const created = await creating(
    'taskCreated',
    apiClient.post('/user/smartGrading/homework/create/smart', homework, { ifLost: 'task' }),
  )
  // It is published, whatever the reply says of it.
  return created ?? {}
}

export const updateSmartHomework = (
  homeworkId: string,
  homework: SmartGradingHomework & ReferenceAnswerFields,
) =>
  anySuccess(
    apiClient.put('/user/smartGrading/homework/update/:homeworkId', { homeworkId }, homework, {
      ifLost: 'reload',
    }),
    {},
  )
