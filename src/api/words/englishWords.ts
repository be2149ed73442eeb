import { apiClient } from '@/api/apiClient'
import { listOf } from './listOf'
import type { EnWordItem } from './wordQuestions'

/** An entry of the service's dictionary. Words that it doesn't know have empty lists. */
export interface EnWordInfo {
  word: string
  translations?: Array<{ translation: string; partOfSpeech?: string | null }> | null
  pronunciations?: Array<{ phonetic: string }> | null
}

/** Typed words, one a line, or whole units of textbooks. */
export type EnWordSource = { text: string } | { unitIds: string[] }

declare module '@/api/calls' {
  interface Calls {
    'POST /user/zc/question/wordInfo': {
      again: 'reads'
      body: { words: string }
      reply: EnWordInfo[] | null
    }
    'POST /user/zc/textbook/english/word/list/byUnits': {
      again: 'reads'
      body: { unitIds: string[] }
      reply: EnWordInfo[] | null
    }
  }
}

/** The words with their first meaning. */
export async function lookUpWords(source: EnWordSource): Promise<EnWordItem[]> {
  const reply =
    'text' in source
      ? await apiClient.post('/user/zc/question/wordInfo', { words: source.text })
      : await apiClient.post('/user/zc/textbook/english/word/list/byUnits', source)
  return listOf(reply).map(toEngWord)
}

export function toEngWord({ word, translations, pronunciations }: EnWordInfo): EnWordItem {
  const [meaning] = listOf(translations)
  const [pronunciation] = listOf(pronunciations)
  return {
    word: word || '',
    wordClass: meaning?.partOfSpeech || '',
    phonetic: pronunciation?.phonetic || '',
    chinese: meaning?.translation || '',
  }
}
