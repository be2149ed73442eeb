/*
 * Declares the calls for `zc` homework to the typed call table and wraps each in a function.
 * `createWordHomework` sends one form for several classes; its reply's `homeworkId` is the kind of
 * id that the update and the pupil lists then take in their paths. Pupils are read in two ways:
 * `getWordPupils` makes null an empty list and lets its own `type` override the one in `search`,
 * while `getWordSubmitInfo` returns the reply as it comes. Calls that change homework or hand in
 * sheets also pass `ifLost`.
 */
import { apiClient } from '@/api/apiClient'
import { creating } from '@/api/creating'
import type { Doubt } from '@/api/sendOnce'
import type { QuestionZcType, ZcType } from '@/api/words/zcType'
import { requireList } from '@/utils/lists/listReplies'
import {
  PupilFilter,
  type HomeworkPupil,
  type HomeworkSubmitInfo,
  type PublishParams,
  type PupilPages,
  type PupilSearch,
} from './homework'

export interface WordHomeworkPupil extends HomeworkPupil {
  homeworkId: string
}

export interface WordHomeworkForm extends PublishParams {
  name: string
  /** Empty: the default standard of the type. */
  zcQuestionId: string
  questionType: QuestionZcType | ZcType
  correctType: string
}

export interface CreatedWordHomework {
  homeworkId: string
  classId: string
}

export interface NewPupilSheets extends PupilPages {
  questionType?: string
  studentName?: string
}

declare module '@/api/calls' {
  interface Calls {
    /** Creates one homework for each class. The reply names the one whose page opens next. */
    'POST /user/homework/manage/create/zc/v4': {
      /**
       * Sending this again would create another homework for each class, whereas a repeated update
       * leaves the same result.
       */
      again: 'adds'
      body: WordHomeworkForm & { classIds: string[] }
      /**
       * With three `classIds`, three homeworks arise but only one id and its class come back.
       */
      reply: CreatedWordHomework
    }
    'POST /user/homework/manage/update/zc/:homeworkId': {
      again: 'same'
      /**
       * One class, not a list, since creation gives each class a homework of its own.
       */
      body: WordHomeworkForm & { classId: string }
    }
    'POST /user/homework/manage/zcSubmitInfo/:homeworkId': {
      again: 'reads'
      body: PupilSearch
      reply: HomeworkPupil[] | null
    }
    'POST /user/homework/manage/zcSubmitInfoV2/:homeworkId': {
      again: 'reads'
      body: PupilSearch
      reply: HomeworkSubmitInfo & { students: WordHomeworkPupil[] }
    }
    'DELETE /user/zc/record/delete/:id': { again: 'same' }
    'POST /user/zc/v2/submit/byHomework': { again: 'adds'; body: NewPupilSheets }
    'GET /user/record/info/zcScoreStatus/:answerId': {
      reply: { status: HomeworkPupil['status']; userScore?: number | null }
    }
  }
}

export async function createWordHomework(homework: WordHomeworkForm & { classIds: string[] }) {
  // `post` is called first, so `creating` receives the promise of a request, not a function that
  // starts one.
  const created = await creating(
    'taskCreated',
    apiClient.post('/user/homework/manage/create/zc/v4', homework, { ifLost: 'task' }),
  )
  return created
}

export const updateWordHomework = (
  homeworkId: string,
  homework: WordHomeworkForm & { classId: string },
) =>
  apiClient.post('/user/homework/manage/update/zc/:homeworkId', { homeworkId }, homework, {
    ifLost: 'reload',
  })

/** The pupils who have handed in their sheets, or those who have not. */
export const getWordPupils = async (
  homeworkId: string,
  type: PupilFilter,
  search: Partial<PupilSearch> = {},
) =>
  requireList(
    (await apiClient.post(
      '/user/homework/manage/zcSubmitInfo/:homeworkId',
      { homeworkId },
      { studentName: '', ...search, type },
    )) ?? [],
  )

/**
 * Needs a complete `search`, unlike `getWordPupils`, which fills in an empty `studentName`.
 */
export const getWordSubmitInfo = (homeworkId: string, search: PupilSearch) =>
  apiClient.post('/user/homework/manage/zcSubmitInfoV2/:homeworkId', { homeworkId }, search)

/** A second time, the sheets join those handed in before. */
export const submitPupilSheets = (sheets: NewPupilSheets, ifLost: Doubt = 'work') =>
  apiClient.post('/user/zc/v2/submit/byHomework', sheets, { ifLost })

export const getWordScoreStatus = (answerId: string) =>
  apiClient.get('/user/record/info/zcScoreStatus/:answerId', { answerId })

/** The pupil can then hand in again. */
export const deletePupilSheets = (id: string) =>
  apiClient.delete('/user/zc/record/delete/:id', { id })
