import type { EnWordItem, Lesson, Passage, PinyinWord } from './wordQuestions'

/** Gives a record the lists, texts and settings that the service has left out, or sent as null. */
export function fillIn<Part extends object>(part: Partial<Part>, defaults: Part): Part {
  for (const name of Object.keys(defaults) as Array<keyof Part>) part[name] ??= defaults[name]
  return part as Part
}

interface StoredQuestion {
  content?: Array<Partial<Lesson & Passage>> | null
  engWordList?: Array<Partial<EnWordItem>> | null
}

/** Does so with the lessons, passages and words of a question. */
export function fillInParts({ content, engWordList }: StoredQuestion, hasLessons: boolean) {
  for (const word of engWordList ?? []) fillIn<EnWordItem>(word, noEnglishWord)
  for (const part of content ?? []) {
    if (!hasLessons) fillIn<Passage>(part, { title: '', text: '', titleMark: [], textMark: [] })
    else fillIn<Lesson>(part, { textName: '', wordList: [] }).wordList.forEach(fillInWord)
  }
}

const noEnglishWord = { word: '', wordClass: '', phonetic: '', chinese: '' }
const fillInWord = (word: PinyinWord) =>
  fillIn<PinyinWord>(word, { word: '', pinyin: '', charList: [], pinyinList: [] })
