import { apiClient } from '@/api/apiClient'
import type { PageRequest, PageResult } from '@/api/paging'
import { requireList } from '@/utils/lists/listReplies'
import type { StandardType } from './standardType'

/** The language that essays are written in. */
export type EssayLanguage = 'Chinese' | 'English'

export type QuestionType =
  | 'Open_Prompt'
  | 'Full_Prompt'
  | 'Semi_Prompt'
  | 'Continue_Writing'
  | 'Short_Practice'
  | 'Picture_Talk'

/** An essay prompt: what the pupils are asked to write, and what their essays are graded against. */
export interface EssayQuestion {
  id: string
  name: string
  subject: EssayLanguage
  /** A value of the dictionary "GradeEnum". */
  grade: string | null
  gradeStr: string
  style: string
  styleStr?: string
  /** Some official questions have none. */
  questionType?: QuestionType
  /** The title that the pupils are given, for the types that have one. */
  questionTypeName?: string | null
  /** One of the textbooks' questions, not the teacher's own. */
  isOfficial?: boolean
  /** Official questions only: their place in the textbook. */
  semester?: string
  unit?: string
  /** Null: the service's own grading standard for the grade. */
  correctRequest?: string | null
  /** Null: the service's own text. */
  writingRequest: string | null
  wordNum: number | null
  wordNumMax: number | null
  /** The full score, 5 to 150. */
  score: number | null
  cover?: string
  /** The service's description of the cover picture. */
  imgContent?: string
  opening?: string
  ending?: string
  headline?: string
  word?: string
  sampleEssay?: string
  paragraphBegin?: { paragraphBeginList: Array<{ paragraphNo: number; content: string }> } | null
}

/** What a batch of essays is graded against, called `quesInfo` in pages. */
export interface GradingStandard extends EssayQuestion {
  type: StandardType
}

export interface QuestionGrade {
  /** 'SENIOR' has neither semesters nor units. */
  grade: string
  gradeName: string
}

/** The part of a textbook that official questions belong to. */
export interface TextbookUnit {
  grade: string
  semester: string
  unit: string
}

export interface QuestionSearch extends PageRequest {
  /** Searched for in the name and the writing task. */
  keyword: string
  /** Null: both languages. */
  subject: EssayLanguage | null
}

/** `clearWordNumMax` removes a stored upper limit; `wordNumMax: null` alone keeps it. */
export type QuestionForm = EssayQuestion & { clearWordNumMax?: boolean }

declare module '@/api/calls' {
  interface Calls {
    'GET /user/question/info/get/:id': { reply: EssayQuestion }
    'POST /user/question/info/list': {
      again: 'reads'
      body: QuestionSearch
      reply: PageResult<EssayQuestion>
    }
    'POST /user/question/info/save': { again: 'adds'; body: QuestionForm; reply: unknown }
    /** The reply is the saved question's id: a new one when an official question was changed. */
    'PUT /user/question/info/update/:id': { again: 'adds'; body: QuestionForm; reply: string }
    'DELETE /user/question/info/delete/:id': { again: 'same' }

    'POST /user/question/info/official/list': {
      again: 'reads'
      body: QuestionSearch
      reply: PageResult<EssayQuestion>
    }
    'POST /user/question/info/officialByGrade/list': {
      again: 'reads'
      body: { grade: string; subject: EssayLanguage | null }
      reply: EssayQuestion[]
    }
    'POST /user/question/info/grades': { again: 'reads'; reply: QuestionGrade[] }
    'POST /user/question/info/semesterByGrade': {
      again: 'reads'
      body: { grade: string }
      reply: string[]
    }
    'POST /user/question/info/unitListBySemester': {
      again: 'reads'
      body: Omit<TextbookUnit, 'unit'>
      reply: string[]
    }
    'POST /user/question/info/unitQuestion': {
      again: 'reads'
      body: TextbookUnit
      reply: EssayQuestion[]
    }
  }
}

export const getQuestion = (id: string) => apiClient.get('/user/question/info/get/:id', { id })

/** The teacher's own questions, the latest first. */
export const getOwnQuestions = (search: QuestionSearch) =>
  apiClient.post('/user/question/info/list', search)

/** The textbooks' questions. */
export const getOfficialQuestions = (search: QuestionSearch) =>
  apiClient.post('/user/question/info/official/list', search)

/** All of the textbooks' questions for a grade. */
export const getQuestionsOfGrade = async (grade: string, subject: EssayLanguage | null) =>
  requireList(await apiClient.post('/user/question/info/officialByGrade/list', { grade, subject }))

/** `id` is empty: the service assigns one. */
export const saveQuestion = (question: QuestionForm) =>
  apiClient.post('/user/question/info/save', question, { ifLost: 'essayQuestion' })

/** Resolves to the saved question's id, which stays the same where the reply has none. */
export async function updateQuestion(id: string, question: QuestionForm): Promise<string> {
  const savedId = await apiClient.put('/user/question/info/update/:id', { id }, question, {
    ifLost: 'essayQuestion',
  })
  return savedId && typeof savedId !== 'object' ? savedId : id
}

export const deleteQuestion = (id: string) =>
  apiClient.delete('/user/question/info/delete/:id', { id })

export const getQuestionGrades = () => apiClient.post('/user/question/info/grades')

export const getSemesters = (grade: string) =>
  apiClient.post('/user/question/info/semesterByGrade', { grade })

export const getUnits = (book: Omit<TextbookUnit, 'unit'>) =>
  apiClient.post('/user/question/info/unitListBySemester', book)

export const getUnitQuestions = (unit: TextbookUnit) =>
  apiClient.post('/user/question/info/unitQuestion', unit)
