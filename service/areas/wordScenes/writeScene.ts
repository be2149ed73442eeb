/*
 * Puts words or a verse into stock sentences and records where each of them stands. The marks are
 * counted while the text is put together, not searched for afterwards, so repeated words and words
 * that also occur in the stock sentences are marked correctly.
 */
import type { GeneratedScene } from '@/api/words/scenes'
import type { BlankMark } from '@/api/words/wordQuestions'
import { withPinyin } from '@service/school/pinyin'

/** Nothing here can write: these sentences suit any word. */
const clauses = [
  ['老师在黑板上写下“', '”'],
  ['小明用“', '”造了一个句子'],
  ['妹妹认真地朗读“', '”'],
  ['同桌把“', '”抄在本子上'],
]

export function sceneAround(words: string[]): GeneratedScene {
  const textMark: BlankMark[] = []
  let text = '示例情景：'
  words.forEach((word, index) => {
    const [before, after] = clauses[index % clauses.length]
    text += before
    // Taken after the opening clause is added. The heading has 5 characters and the first clause
    // 9, so a first word "春天" runs from 14 to 16.
    const start = text.length
    text += word
    textMark.push({ start, end: text.length, text: word, pinyin: withPinyin(word).pinyin })
    text += after + (index === words.length - 1 ? '。' : '，')
  })
  return { text, textMark, wordList: words }
}

export function sceneForVerse(verse: string): GeneratedScene {
  // The offsets follow from the length of this opening, so its wording can change freely.
  const before = '示例情景：放学路上，小明看着远处的景色，不由得想起了诗句“'
  const textMark = [{ start: before.length, end: before.length + verse.length, text: verse }]
  return { text: `${before}${verse}”。`, textMark, wordList: [verse] }
}
