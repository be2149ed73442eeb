import { useUserStore } from '@/stores/modules/user'
import { refusal } from './AnswerCardError'
import { examCardClient, isHiddenFailure } from './answerCardClient'
import { callBare } from './callBare'

/*
 * Exams whose answer cards have several pages. A card is submitted as a whole, then read, graded and
 * filed in the background.
 */

/** The number of pages may come in any of these places. */
export interface AnswerCardTemplate {
  /** The classes that sit the exam. */
  classIds?: string[] | null
  templateJson?: { totalPages?: number | null; pages?: unknown[] | null } | null
  pages?: unknown[] | null
  totalPages?: number | null
  pageCount?: number | null
}

/** Which page of the card a photo shows, from 1; neither when that can't be told. */
export interface PagePreview {
  pageNo?: number | null
  detectedPageNo?: number | null
  /** Degrees by which the photo is turned. */
  orientationAngle?: number | null
}

interface NewSubmission {
  examConfigId: string
  /** In the order of the pages; they travel as data URLs. */
  imageUrls: Blob[]
  pageNos: number[]
  /** Left out when the service is to find the class. */
  classId?: string
}

/** A submitted card. What `result` has holds over the fields beside it. */
export interface ExamScanRecord {
  /** Its id has one of these three names. */
  scanResultId?: string | null
  submissionId?: string | null
  id?: string | null
  status?: string | null
  classId?: string | null
  studentId?: string | null
  studentNo?: string | null
  result?: {
    classId?: string | null
    studentId?: string | null
    studentNo?: string | null
    /** As read from the card. */
    recognizedStudentNo?: string | null
    studentName?: string | null
    summary?: { score?: number | null; totalScore?: number | null } | null
  } | null
  /** The pages as the service has straightened them, and as they were photographed. */
  alignedImageUrls?: string[] | null
  originalImageUrls?: string[] | null
  /** The pictures are no longer kept. */
  imagesExpired?: boolean | null
}

interface AssignedPupil {
  studentId: string
  studentNo: string
  studentName: string
  classId: string
}

export interface QuotaStatus {
  /** Works that the teacher can still have graded today. */
  remaining?: number | null
}

declare module '@/api/calls' {
  interface Calls {
    /** The template comes as `data` beside a code, or alone. */
    'GET /answer-sheet-exam/api/answer-card/templates/:examConfigId': {
      reply: AnswerCardTemplate & { code?: number; data?: AnswerCardTemplate | null }
    }
    'POST /answer-sheet-exam/api/answer-card/submissions/page-preview': {
      again: 'reads'
      body: { examConfigId: string; imageUrl: Blob }
      reply: PagePreview
    }
    'POST /answer-sheet-exam/api/answer-card/submissions': {
      again: 'adds'
      body: NewSubmission
      reply: {
        scanResultId?: string | null
        submissionId?: string | null
        data?: { scanResultId?: string | null } | null
      }
    }
    'GET /answer-sheet-exam/api/answer-card/exam-configs/:examConfigId/scan-results': {
      reply: { records?: ExamScanRecord[] | null }
    }
    'POST /answer-sheet-exam/api/answer-card/submissions/:submissionId/assign-student': {
      again: 'same'
      body: AssignedPupil
      reply: object
    }
    'GET /user/grading/quota/status': { reply: QuotaStatus }
  }
}

export async function getTemplate(examConfigId: string): Promise<AnswerCardTemplate> {
  const reply = await examCardClient.get(
    '/answer-sheet-exam/api/answer-card/templates/:examConfigId',
    { examConfigId },
  )
  return (reply.code !== undefined && reply.data) || reply
}

export const previewPage = (examConfigId: string, imageUrl: Blob) =>
  examCardClient.post('/answer-sheet-exam/api/answer-card/submissions/page-preview', {
    examConfigId,
    imageUrl,
  })

/** Resolves to the submission's id; empty when the service names none. */
export async function submitCard(body: NewSubmission): Promise<string> {
  const { scanResultId, submissionId, data } = await examCardClient.post(
    '/answer-sheet-exam/api/answer-card/submissions',
    body,
    { ifLost: 'card' },
  )
  return String(scanResultId || submissionId || data?.scanResultId || '')
}

export async function listScanResults(examConfigId: string): Promise<ExamScanRecord[]> {
  const { records } = await examCardClient.get(
    '/answer-sheet-exam/api/answer-card/exam-configs/:examConfigId/scan-results',
    { examConfigId },
  )
  return Array.isArray(records) ? records : []
}

export const assignStudent = (submissionId: string, pupil: AssignedPupil) =>
  examCardClient.post(
    '/answer-sheet-exam/api/answer-card/submissions/:submissionId/assign-student',
    { submissionId },
    pupil,
    { needs: 'nothing' },
  )

export async function getQuotaStatus(): Promise<QuotaStatus> {
  const reply = await callBare<QuotaStatus & { data: QuotaStatus | null }>(
    'GET',
    'user/grading/quota/status',
    useUserStore().token,
  )
  if (isHiddenFailure(reply)) throw refusal(200, reply)
  return reply.data ?? reply
}
