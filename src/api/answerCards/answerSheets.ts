import { apiClient } from '@/api/apiClient'
import { answerSheetClient } from './answerCardClient'

/** Failures have a `message`, and some of them data. */
export interface AnswerSheetReply<Data> {
  /** 200 for a success. */
  code: number
  message?: string | null
  data?: Data | null
}

/** An exam with answer sheets of one page, and its key. */
export interface AnswerSheetExam {
  id: string
  title?: string | null
  /** The classes that sit it. */
  class_ids?: string[] | null
  blocks?: AnswerCardBlock[] | null
  total_score?: number | null
  /** Question number to the letters of the right options. */
  answers?: Answers | null
  template_image_url?: string | null
  /** Digits of the pupil number on the sheet. */
  student_id_length?: number | null
}

/** Question number to option letters, such as { "1": "B", "2": "AC" }. */
export type Answers = Record<string, string>

/** Questions of one type on the sheet. Older sheets have other names for the same fields. */
export interface AnswerCardBlock {
  id?: string | null
  type?: 'single' | 'multiple' | 'judgment' | null
  count?: number | null
  startNo?: number | null
  start_no?: number | null
  startNumber?: number | null
  start_number?: number | null
  endNo?: number | null
  end_no?: number | null
  endNumber?: number | null
  end_number?: number | null
  options?: number | null
  optionsCount?: number | null
  options_count?: number | null
  score_per_question?: number | null
  scorePerQuestion?: number | null
  score?: number | null
  /** Points for some, but not all, letters of a question with several. */
  partial_score?: number | null
  partialScore?: number | null
}

/** What the service needs to know of the sheet in order to read and score it. */
export interface RecognizeConfig {
  title: string
  student_id_length: number
  blocks: AnswerCardBlock[]
  answers: Answers
  options_per_question: number
  total_questions: number
  template_image_url: string
}

export interface RecognizeRequest {
  /** The photo, which travels as a data URL; empty for the call that wakes the service. */
  image: Blob | ''
  examId: string
  examConfig: RecognizeConfig | object
  /** The numbers of all pupils who sit the exam; absent when there is no roster. */
  allowedStudentNos?: string[]
}

/** What the service read from a photo. */
export interface AnswerSheetScanResult {
  /** Empty when none was read. */
  studentNo?: string | null
  score?: number | null
  answers?: Answers | null
  correctCount?: number | null
  totalCount?: number | null
  imageUrl?: string | null
  originalImageUrl?: string | null
  incompleteCapture?: boolean | null
  /** Questions whose answers were inferred. */
  reviewQuestions?: Array<number | string> | null
  unrecognizedQuestions?: Array<number | string> | null
  warning?: string | null
  templateImageUrl?: string | null
  /** Milliseconds. */
  processTime?: number | null
}

export interface SaveResultRequest {
  examId: string
  studentNo: string
  studentName: string
  classId: string | null
  studentId: string | null
  score: number
  answers: Answers
  imageUrl: string
  originalImageUrl: string
  /** True: a different result of the same pupil is reported with code 409 and not replaced. */
  conflictCheck: boolean
}

export interface SavedResult {
  id?: string | null
  student_id?: string | null
  studentId?: string | null
  class_id?: string | null
  classId?: string | null
  student_name?: string | null
  studentName?: string | null
  student_no?: string | null
  studentNo?: string | null
  score?: number | null
}

/** The data of a save with code 409. */
export interface ScoreConflict {
  existing: {
    studentNo?: string | null
    studentName?: string | null
    score?: number | null
    scanTime?: string | null
  }
  incomingScore?: number | null
  /** Questions with different answers. */
  diffCount?: number | null
}

/** A stored result. Fields with two names come under either. */
export interface StoredScan {
  id?: string | null
  studentNo?: string | null
  student_no?: string | null
  name?: string | null
  classId?: string | null
  class_id?: string | null
  studentId?: string | null
  student_id?: string | null
  score?: number | null
  answers?: Answers | null
  imageUrl?: string | null
  image_url?: string | null
  originalImageUrl?: string | null
  original_image_url?: string | null
  imageExpired?: boolean | null
  image_expired?: boolean | null
  imageExpireAt?: string | number | null
  image_expire_at?: string | number | null
  imageRetentionDays?: number | null
  image_retention_days?: number | null
  incompleteCapture?: boolean | null
  reviewQuestions?: Array<number | string> | null
  unrecognizedQuestions?: Array<number | string> | null
  recognitionWarning?: string | null
}

declare module '@/api/calls' {
  interface Calls {
    'POST /answer-sheet-scan/api/scan/recognize': {
      again: 'reads'
      body: RecognizeRequest
      reply: AnswerSheetReply<AnswerSheetScanResult>
    }
    'POST /answer-sheet/api/scan/save-result': {
      again: 'refused'
      body: SaveResultRequest
      reply: AnswerSheetReply<SavedResult | ScoreConflict>
    }
    /** Replaces the answers of a stored result, and scores it again. */
    'POST /answer-sheet/api/scan/update-result': {
      again: 'same'
      body: { id: string; examId: string; answers: Answers }
      reply: AnswerSheetReply<{ score?: number | null }>
    }
    'GET /answer-sheet/api/exam/detail/:examId': { reply: AnswerSheetReply<AnswerSheetExam> }
    'GET /answer-sheet/api/scan/results': {
      query: { examId: string }
      reply: AnswerSheetReply<StoredScan[]>
    }
    'POST /answer-sheet/api/exam/update/:examId': {
      again: 'same'
      body: { template_image_url: string }
      reply: AnswerSheetReply<unknown>
    }
  }
}

export const recognizeSheet = (body: RecognizeRequest) =>
  answerSheetClient.post('/answer-sheet-scan/api/scan/recognize', body)

export const saveResult = (body: SaveResultRequest) =>
  answerSheetClient.post('/answer-sheet/api/scan/save-result', body)

export const correctScanResult = (body: { id: string; examId: string; answers: Answers }) =>
  answerSheetClient.post('/answer-sheet/api/scan/update-result', body)

export const getSheetExam = (examId: string) =>
  answerSheetClient.get('/answer-sheet/api/exam/detail/:examId', { examId })

export const getScanResults = (examId: string) =>
  answerSheetClient.get('/answer-sheet/api/scan/results', { params: { examId } })

export const saveExamTemplate = (examId: string, template_image_url: string) =>
  answerSheetClient.post(
    '/answer-sheet/api/exam/update/:examId',
    { examId },
    { template_image_url },
  )

/** An expired session leaves the page open: its photos are still waiting to be sent. */
const whileScanning = { keepsSession: true, timeout: 30_000 }

export const getScanClasses = () =>
  apiClient.post('/user/class/manage/list', undefined, whileScanning)

export const getScanPupils = (classId: string) =>
  apiClient.post('/user/class/student/list/:classId', { classId }, {}, whileScanning)
