import type { EssayQuestion } from '@/api/questions/questions'

declare module '@/platform/pages/messages' {
  interface PageMessages {
    /** The saved question after an edit with `source=uploadPage`; otherwise `isReload`. */
    'pages/question/createQuestion/index': {
      sends: { reloadPage: Partial<EssayQuestion> & { isReload?: true } }
    }
  }
}
