import { apiClient } from '@/api/apiClient'

/** Which pages a PDF has. */
export const PdfKind = { questions: 0, answers: 1, questionsAndAnswers: 2 } as const
export type PdfKind = (typeof PdfKind)[keyof typeof PdfKind]

interface PdfProgress {
  /** "Completed" when it can be downloaded; anything else: it is still being made. */
  status: string
}

export interface QuestionPdf extends PdfProgress {
  pdfUrl?: string | null
}

declare module '@/api/calls' {
  interface Calls {
    'GET /user/zc/question/pdf/:id/:kind': { reply: QuestionPdf }
    /** Only for a PDF that is made already. */
    'GET /user/zc/question/pdfInfo/:id/:kind': { reply: { pdfUrl?: string | null } }
    /** Starts making the PDFs if there are none. */
    'GET /user/zc/question/pdfStatus/:id': { reply: PdfProgress }
  }
}

/** Starts making the PDF if there is none. */
export const getQuestionPdf = (id: string, kind: PdfKind) =>
  apiClient.get('/user/zc/question/pdf/:id/:kind', { id, kind })

export const getPdfProgress = (id: string) =>
  apiClient.get('/user/zc/question/pdfStatus/:id', { id })

export const getMadePdf = (id: string, kind: PdfKind) =>
  apiClient.get('/user/zc/question/pdfInfo/:id/:kind', { id, kind })

export const isPdfMade = ({ status }: PdfProgress) => status === 'Completed'
