import type { DictationQuestion } from '@/api/words/wordQuestions'

type DictationType = DictationQuestion['type']

/** In the order of the tabs. */
export const dictationKinds: Array<{ type: DictationType; name: string }> = [
  { type: 'Dictation', name: '词语听写' },
  { type: 'TextWriting', name: '课文默写' },
]

export const newDictation = (type: string | undefined): DictationQuestion => {
  const kind = dictationKinds.find((entry) => entry.type === type) ?? dictationKinds[0]
  return { ...kind, text: '' }
}

/** One blank separates the new words from those that are there. */
export const addWords = (text: string, words: string) =>
  text && !text.endsWith(' ') ? `${text} ${words}` : text + words
