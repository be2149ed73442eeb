import { pinyin } from 'pinyin-pro'
import type { PinyinWord } from '@/api/words/wordQuestions'

/** A word with its pinyin, as questions contain it. */
export function withPinyin(word: string): PinyinWord {
  // Pupils learn the tones as the dictionary has them: 一个 is yī gè, though it is said yí gè.
  const syllables = pinyin(word, { type: 'array', toneSandhi: false })
  const shown = (char: string) => ({ char, isShow: false })
  return {
    word,
    pinyin: syllables.join(' '),
    charList: [...word].map(shown),
    pinyinList: syllables.map(shown),
  }
}

/** The words of a text, which are separated by blanks, "、" or line breaks. */
export const pinyinWords = (text: string): PinyinWord[] =>
  text
    .split(/[\s、]+/)
    .filter(Boolean)
    .map(withPinyin)
