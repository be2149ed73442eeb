/*
 * Splits a paragraph at Chinese end marks if it contains a Han character, otherwise by
 * `sentenceEnd`, and then rejoins pieces within Chinese quotation marks.
 */
import { sentenceEnd } from '@service/areas/essays/translate'

/** The sentences of a paragraph. Quoted speech is not split. */
export function sentencesOf(paragraph: string): string[] {
  const pieces = /\p{Script=Han}/u.test(paragraph)
    ? (paragraph.match(/[^。！？…]*[。！？…]+[”’）]*|[^。！？…]+$/g) ?? [])
    : paragraph.split(sentenceEnd).map((sentence) => `${sentence} `)
  const sentences: string[] = []
  for (const piece of pieces) {
    // “走吧。快点！”他说。 gives three pieces; the first leaves its quotation open, so the second is joined
    // to it, and two sentences remain.
    const isOpen = count(sentences.at(-1), '“') > count(sentences.at(-1), '”')
    if (isOpen) sentences[sentences.length - 1] += piece
    else sentences.push(piece)
  }
  return sentences
}

const count = (text = '', mark: string) => text.split(mark).length - 1
