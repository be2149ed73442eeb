import { apiClient } from '@/api/apiClient'
import { creating } from '@/api/creating'
import type { Doubt } from '@/api/sendOnce'
import type {
  EssayLanguage,
  EssayQuestion,
  GradingStandard,
  QuestionForm,
} from '@/api/questions/questions'
import { requireList } from '@/utils/lists/listReplies'
import {
  PupilFilter,
  type HomeworkPupil,
  type HomeworkSubmitInfo,
  type PublishParams,
  type PupilPages,
  type PupilSearch,
} from './homework'

export interface NewEssayHomework {
  homeworkInfo: PublishParams & {
    /** Null: essays are graded by the service's own standard, without a score. */
    questionInfo: GradingStandard | null
    /** Only without a question, which otherwise gives both. */
    name?: string
    subject?: EssayLanguage
  }
  classIds: string[]
}

/** A homework that is written before any class has it. */
export interface EssayHomeworkDraft {
  homeworkInfo: PublishParams & { name: string; creatorId: string; questionInfo: QuestionForm }
  classIds: string[]
  name: string
  saveToCustom: boolean
}

/** One of the homeworks that were created together: the one whose page opens next. */
export interface CreatedEssayHomework {
  homeworkId: string
  classId: string
}

/** An essay homework as the list of its class has it. */
export interface ClassHomework {
  id: string
  name: string
  subject?: EssayLanguage | null
  questionInfo?: { writingRequest?: string | null } | null
  createTime: string
}

/** An essay homework as its own page shows it. */
export interface EssayHomeworkSummary {
  homeworkName?: string | null
  className?: string | null
  classNum?: string | null
  classId: string
  homeworkCreateTime?: string | null
  /** Null: the general standard, without a score. */
  questionInfo?: EssayQuestion | null
}

export interface NewPupilEssay extends PupilPages {
  zwType?: EssayLanguage
  studentName?: string
}

declare module '@/api/calls' {
  interface Calls {
    /** Creates one homework for each class. */
    'POST /user/homework/manage/createV2': {
      again: 'adds'
      body: NewEssayHomework
      reply: CreatedEssayHomework
    }
    'POST /user/homework/manage/create': { again: 'adds'; body: EssayHomeworkDraft; reply: unknown }
    'POST /user/homework/manage/list/:classId': { again: 'reads'; reply: ClassHomework[] }
    'GET /user/zw/info/submitInfo/:homeworkId': { reply: EssayHomeworkSummary }
    'POST /user/homework/manage/submitInfo/:homeworkId': {
      again: 'reads'
      body: PupilSearch
      reply: HomeworkPupil[] | null
    }
    'POST /user/homework/manage/submitInfoV2/:homeworkId': {
      again: 'reads'
      body: Partial<PupilSearch>
      reply: HomeworkSubmitInfo
    }
    'POST /user/zw/info/submit': { again: 'adds'; body: NewPupilEssay }
  }
}

export async function createEssayHomework(homework: NewEssayHomework) {
  const created = await creating(
    'taskCreated',
    apiClient.post('/user/homework/manage/createV2', homework, { ifLost: 'task' }),
  )
  return created
}

export const createHomeworkDraft = (homework: EssayHomeworkDraft) =>
  apiClient.post('/user/homework/manage/create', homework, { ifLost: 'task' })

export const getClassHomework = (classId: string) =>
  apiClient.post('/user/homework/manage/list/:classId', { classId })

export const getEssayHomeworkSummary = (homeworkId: string) =>
  apiClient.get('/user/zw/info/submitInfo/:homeworkId', { homeworkId })

/** For the page that pupils and parents open without an account. */
export const getSharedHomeworkSummary = (homeworkId: string) =>
  apiClient.get('/user/zw/info/submitInfo/:homeworkId', { homeworkId }, { keepsSession: true })

export const getEssaySubmitInfo = (homeworkId: string, search: Partial<PupilSearch>) =>
  apiClient.post('/user/homework/manage/submitInfoV2/:homeworkId', { homeworkId }, search)

/** The pupils who have handed in an essay, or those who have not. */
export const getEssayPupils = async (
  homeworkId: string,
  type: PupilFilter,
  search: Partial<PupilSearch> = {},
) =>
  requireList(
    (await apiClient.post(
      '/user/homework/manage/submitInfo/:homeworkId',
      { homeworkId },
      { studentName: '', ...search, type },
    )) ?? [],
  )

/** A second time, the pages join those handed in before. */
export const submitPupilEssay = (essay: NewPupilEssay, ifLost: Doubt = 'work') =>
  apiClient.post('/user/zw/info/submit', essay, { ifLost })
