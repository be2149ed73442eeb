import type { TextbookPassage } from '@/api/words/textbooks'
import type { BlankMark } from '@/api/words/wordQuestions'
import { newInput, renewMark, type SceneInput } from '@/pages/zc/components/scenes/sceneInput'

/** The sentences of a passage, with the quotation marks and brackets that close them. */
export const splitPassageSentences = ({ content }: TextbookPassage): string[] =>
  (content.match(/[^。]*。[”’」』）》]*|[^。]+$/g) ?? []).filter((sentence) => sentence.trim())

/** The part of the passage from `start` to `end`, with its blanks. */
function cut({ content, textMark, wordList }: TextbookPassage, start: number, end: number) {
  const text = content.slice(start, end)
  const marks = (textMark ?? []).flatMap((mark): BlankMark | never[] => {
    const from = Math.max(mark.start, start) - start
    const to = Math.min(mark.end, end) - start
    return from < to ? renewMark(text, { ...mark, start: from, end: to }) : []
  })
  return {
    ...newInput(text),
    textMark: marks,
    wordList: wordList ?? [],
  }
}

export const wholePassage = (passage: TextbookPassage): SceneInput =>
  cut(passage, 0, passage.content.length)

export function sentenceOf(passage: TextbookPassage, sentence: string): SceneInput {
  const text = sentence.trim()
  const start = passage.content.indexOf(text)
  return cut(passage, start, start + text.length)
}
