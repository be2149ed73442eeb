import { pinyin } from 'pinyin-pro'
import type { PinyinWord } from '@/api/words/wordQuestions'

/** A word with its pinyin, as questions contain it. */
export function withPinyin(word: string): PinyinWord {
  const syllables = pinyin(word, { type: 'array' })
  const shown = (char: string) => ({ char, isShow: false })
  return {
    word,
    pinyin: syllables.join(' '),
    charList: [...word].map(shown),
    pinyinList: syllables.map(shown),
  }
}
