import type { EnWordSource } from '@/api/words/englishWords'
import type { EnWordItem } from '@/api/words/wordQuestions'

declare module '@/platform/pages/messages' {
  interface PageMessages {
    'pages/zc/english/wordSelect': {
      /** The words of a new dictation, or the new words of a stored one. */
      receives: { acceptEnDictation: { name: string; source: EnWordSource } }
    }
    'pages/zc/english/translation/showPage': { receives: { acceptEnWordListData: EnWordItem[] } }
  }
}
