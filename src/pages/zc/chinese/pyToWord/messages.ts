import type { Lesson, PyWordQuestion } from '@/api/words/wordQuestions'

/** What the word-list editor edits. Of a stored question the sheet gets the whole record. */
export type EditedWords = Pick<PyWordQuestion, 'content'> & {
  config: Pick<PyWordQuestion['config'], 'isShowTextTitle'> & Partial<PyWordQuestion['config']>
} & Partial<PyWordQuestion>

declare module '@/platform/pages/messages' {
  interface PageMessages {
    'pages/zc/chinese/pyToWord/wordSelect': { receives: { acceptTextListData: Lesson[] } }
    'pages/zc/chinese/pyToWord/showPage': { receives: { acceptTextListData: EditedWords } }
  }
}
