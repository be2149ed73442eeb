import type { DictationQuestion } from '@/api/words/wordQuestions'
import { linesToBlanks } from '@/utils/text/splitWords'

export type DictationType = DictationQuestion['type']

/** In the order of the tabs. */
export const dictationKinds: Array<{ type: DictationType; name: string }> = [
  { type: 'Dictation', name: '词语听写' },
  { type: 'TextWriting', name: '课文默写' },
]

export const newDictation = (type: string | undefined): DictationQuestion => {
  const kind = dictationKinds.find((entry) => entry.type === type) ?? dictationKinds[0]
  return { ...kind, text: '' }
}

/** One blank or line separates the new words from those that are there. */
export const addWords = (text: string, words: string) =>
  /[^ \n]$/.test(text) ? `${text} ${words}` : text + words

export interface DictationForm {
  /** Missing until one is typed: then it is that of the tab, to which a finger may also stray. */
  name?: string
  /** Each tab keeps its text; the one on the screen is saved. */
  texts: Record<DictationType, string>
}

export const formOf = ({ type, name, text }: DictationQuestion): DictationForm => ({
  ...(dictationKinds.every((kind) => kind.name !== name) && { name }),
  texts: { Dictation: '', TextWriting: '', [type]: text ?? '' },
})

/** The text of a tab as it is stored. */
export const textOf = ({ texts }: DictationForm, type: DictationType) =>
  type === 'Dictation' ? linesToBlanks(texts[type]) : texts[type]

/** A text that a closed app has left may be on the other tab. */
export function tabOf({ texts }: DictationForm, type: DictationType): number {
  const left = texts[type] ? type : (dictationKinds.find((kind) => texts[kind.type])?.type ?? type)
  return dictationKinds.findIndex((kind) => kind.type === left)
}
