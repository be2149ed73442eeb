import { apiClient } from '@/api/apiClient'
import type { PageRequest, PageResult } from '@/api/paging'
import { requireList } from '@/utils/lists/listReplies'
import type { AnswerImage } from './essays'

/** An essay that the teacher shows to the class as an example. */
export interface ModelEssayRecord {
  /** The record's own id. */
  id: string
  /** The essay's id, which the calls below take. */
  answerId: string
  studentName?: string | null
  studentNo?: string | null
  userScore?: number | null
  userImgAnswerList?: AnswerImage[] | null
  /** When the essay was submitted. */
  zwCreateTime?: string | null
  /** Why the teacher chose it; the class's parents see it. */
  comment?: string | null
}

export interface ModelEssaySearch extends PageRequest {
  /** Searched for in the pupils' names and the remarks. */
  name: string
}

declare module '@/api/calls' {
  interface Calls {
    /** Also chooses the essay as a model essay. */
    'POST /user/homework/model/comment/:id': { again: 'same'; body: { comment: string } }
    'POST /user/homework/model/cancel/:id': { again: 'same' }
    'POST /user/homework/model/listByHomeworkId/:homeworkId': {
      again: 'reads'
      reply: ModelEssayRecord[]
    }
    'POST /user/homework/model/page': {
      again: 'reads'
      body: ModelEssaySearch
      reply: PageResult<ModelEssayRecord>
    }
  }
}

/** Shows the essay to the pupils and parents of the class, with the teacher's comment. */
export const chooseAsModelEssay = (answerId: string, comment: string) =>
  apiClient.post(
    '/user/homework/model/comment/:id',
    { id: answerId },
    { comment },
    { ifLost: 'reload' },
  )

export const cancelModelEssay = (answerId: string) =>
  apiClient.post('/user/homework/model/cancel/:id', { id: answerId }, undefined, {
    ifLost: 'reload',
  })

export const getModelEssays = async (homeworkId: string) =>
  requireList(
    await apiClient.post('/user/homework/model/listByHomeworkId/:homeworkId', { homeworkId }),
  )

/** The model essays of all the teacher's classes. */
export const getModelEssayPage = (search: ModelEssaySearch) =>
  apiClient.post('/user/homework/model/page', search)
