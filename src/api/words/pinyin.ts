import { apiClient } from '@/api/apiClient'
import { listOf } from './listOf'
import type { PinyinWord } from './wordQuestions'

declare module '@/api/calls' {
  interface Calls {
    'POST /user/zc/question/wordPy': {
      again: 'reads'
      body: { wordText: string }
      reply: PinyinWord[] | null
    }
  }
}

/** The words of a text, which are separated by blanks, "、" or line breaks, with their pinyin. */
export const getPinyin = async (wordText: string): Promise<PinyinWord[]> =>
  listOf(await apiClient.post('/user/zc/question/wordPy', { wordText }))
