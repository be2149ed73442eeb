import type { WordHomeworkRecord } from '@/api/homework/homework'
import { isReadAloud } from '@/components/words/broadcast/broadcastSettings'
import { splitWords } from '@/utils/text/splitWords'

/** What the page of a word homework offers for its question. */
export type QuestionUse = 'pdf' | 'dictation' | undefined

export function useOf({ questionInfo }: WordHomeworkRecord): QuestionUse {
  const { id, type } = questionInfo ?? {}
  if (!id || !type || type === 'TextWriting') return undefined
  return isReadAloud(type) ? 'dictation' : 'pdf'
}

/** Passages are neither scored nor listed in a spreadsheet. */
export const isPassage = (type: string | undefined) =>
  type === 'TextWriting' || type === 'Eng_Text_Writing'

interface DictationContent {
  text?: string | null
  engWordList?: Array<{ word?: string | null }> | null
}

/** The words of a dictation, Chinese or English. */
export function dictationWords({ questionInfo }: WordHomeworkRecord): string[] {
  const { engWordList, text } = contentOf(questionInfo?.contentJson)
  if (engWordList) return engWordList.flatMap(({ word }) => word || [])
  return questionInfo?.type === 'EnDictation'
    ? (text ?? '').split('\n').flatMap((line) => line.trim() || [])
    : splitWords(text ?? '')
}

function contentOf(content: unknown): DictationContent {
  if (typeof content !== 'string') return (content as DictationContent | null) ?? {}
  try {
    return (JSON.parse(content) as DictationContent | null) ?? {}
  } catch {
    return {}
  }
}
