/*
 * Cuts English text into plain pieces and pieces explained by a vocabulary item, and groups
 * translated sentences into paragraphs. `buildParagraphViews` splits the list wherever the
 * paragraph index changes, and each group becomes one row of segments with one joined translation.
 * Joining the segment texts of a sentence gives back exactly that sentence.
 */
import type { TranslationSentence, VocabularyItem } from '@/api/essays/essayResult'

/** A piece of English text; `item` explains it. */
export interface Segment {
  text: string
  item?: VocabularyItem
}

export interface ParagraphView {
  segments: Segment[]
  translation: string
}

/** Marks each word's first occurrence in the text, unless it overlaps a word marked earlier. */
export function segmentVocabulary(
  text?: string | null,
  vocabulary?: VocabularyItem[] | null,
): Segment[] {
  const sentence = text ?? ''
  const marked: Array<{ start: number; end: number; item: VocabularyItem }> = []
  for (const item of vocabulary ?? []) {
    const place = findWord(sentence, item.word)
    // Earlier items in the vocabulary win over later ones, whatever their place in the text. Ends
    // are exclusive, so words that merely touch do not overlap.
    if (!place || marked.some(({ start, end }) => place.start < end && place.end > start)) continue
    marked.push({ ...place, item })
  }
  // Words were marked in vocabulary order, but the cutting below moves through the text from left
  // to right.
  marked.sort((a, b) => a.start - b.start)

  const segments: Segment[] = []
  let done = 0
  for (const { start, end, item } of marked) {
    if (start > done) segments.push({ text: sentence.slice(done, start) })
    segments.push({ text: sentence.slice(start, end), item })
    done = end
  }
  // An empty text still yields one empty segment, so the result has at least one element.
  if (done < sentence.length || !segments.length) segments.push({ text: sentence.slice(done) })
  return segments
}

/** Matches whole words, ignoring case and the amount of white space between them. */
function findWord(text: string, word?: string | null) {
  const parts = word?.trim().split(/\s+/).map(escapePattern)
  // A blank word splits into one empty part, whose pattern could match without covering any
  // letter.
  if (!parts?.[0]) return undefined
  // Captures the preceding character, because older iPhones do not support lookbehind.
  const match = new RegExp(`(^|[^a-z])(${parts.join('\\s+')})(?![a-z])`, 'i').exec(text)
  if (!match) return undefined
  const start = match.index + match[1].length
  return { start, end: start + match[2].length }
}

const escapePattern = (text: string) => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')

function buildParagraphView(sentences: TranslationSentence[]): ParagraphView {
  const segments: Segment[] = []
  for (const { en, vocabularyList } of sentences) {
    if (!en?.trim()) continue
    if (segments.length) segments.push({ text: ' ' })
    segments.push(...segmentVocabulary(en, vocabularyList))
  }
  return { segments, translation: sentences.map(({ zh }) => zh ?? '').join('') }
}

export function buildParagraphViews(list: TranslationSentence[]): ParagraphView[] {
  const paragraphs: TranslationSentence[][] = []
  list.forEach((sentence, index) => {
    const previous = list[index - 1]
    // Only neighbours are compared, so an index that returns later starts a new paragraph. The
    // first sentence has no predecessor and opens the first group, which the line below relies on.
    if (!previous || sentence.paragraphIndex !== previous.paragraphIndex) paragraphs.push([])
    paragraphs.at(-1)!.push(sentence)
  })
  return paragraphs.map(buildParagraphView)
}

export const hasTranslation = (
  list?: TranslationSentence[] | null,
): list is TranslationSentence[] => Array.isArray(list) && list.some(({ zh }) => zh)
