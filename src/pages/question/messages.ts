import type { EssayLanguage, EssayQuestion } from '@/api/questions/questions'

/** A question that the teacher chose for another page. */
export interface QuestionChoice {
  id: string
  name: string
  /** The language that the questions were filtered by. */
  zwType: EssayLanguage | null
}

declare module '@/platform/pages/messages' {
  interface PageMessages {
    /** The saved question after an edit with `source=uploadPage`; otherwise `isReload`. */
    'pages/question/createQuestion/index': {
      sends: { reloadPage: Partial<EssayQuestion> & { isReload?: true } }
    }
    'pages/question/quesRelated': { sends: { acceptQuestionsData: QuestionChoice } }
  }
}
