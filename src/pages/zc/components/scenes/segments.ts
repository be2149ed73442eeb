import type { BlankMark } from '@/api/words/wordQuestions'

/** A stretch of a generated text: the words to practise stand out from the rest. */
export interface Segment {
  text: string
  isWord: boolean
}

const plain = (text: string): Segment[] => (text ? [{ text, isWord: false }] : [])

/** Each adds elements to the page. */
const maxWords = 1000

/** The words of a text in brackets. Where several begin, the first one of the list counts. */
export function highlightSceneWords(text: string, wordList: string[]): Segment[] {
  const words = wordList.filter((word) => word.trim())
  if (!words.length) return plain(text)
  const pattern = words.map((word) => word.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')).join('|')

  const segments: Segment[] = []
  let end = 0
  for (const match of [...text.matchAll(new RegExp(pattern, 'g'))].slice(0, maxWords)) {
    segments.push(...plain(text.slice(end, match.index)))
    segments.push({ text: `(${match[0]})`, isWord: true })
    end = match.index + match[0].length
  }
  return [...segments, ...plain(text.slice(end))]
}

/** The blanks of a text. One that doesn't fit the text is shown like the rest of it. */
export function splitSceneMarks(text: string, marks: BlankMark[]): Segment[] {
  const segments: Segment[] = []
  let position = 0
  for (const { start, end, text: marked } of marks) {
    segments.push(...plain(text.slice(position, start)))
    segments.push({ text: marked, isWord: text.slice(start, end) === marked })
    position = end
  }
  return [...segments, ...plain(text.slice(position))]
}
