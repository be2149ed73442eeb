import type { Lesson, PyWordQuestion } from '@/api/words/wordQuestions'

/** What the word-list editor edits: a whole stored question, or the beginnings of a new one. */
export interface EditedWords extends Partial<Omit<PyWordQuestion, 'content' | 'config'>> {
  content: Lesson[]
  config: Partial<PyWordQuestion['config']> & { isShowTextTitle: boolean }
}

declare module '@/platform/pages/messages' {
  interface PageMessages {
    'pages/zc/chinese/pyToWord/wordSelect': { receives: { acceptTextListData: Lesson[] } }
    'pages/zc/chinese/pyToWord/showPage': { receives: { acceptTextListData: EditedWords } }
  }
}
