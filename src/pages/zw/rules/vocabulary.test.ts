/*
 * Checks how vocabulary is marked in English text and how sentences are gathered into paragraphs.
 * `draw` writes segments as text with bars between them, so the expected strings show both where a
 * text is cut and which pieces carry an item.
 */
import { expect, it } from 'vitest'
import type { TranslationSentence } from '@/api/essays/essayResult'
import { buildParagraphViews, hasTranslation, segmentVocabulary, type Segment } from './vocabulary'

/** Marked pieces in brackets. */
const draw = (segments: Segment[]) =>
  segments.map(({ text, item }) => (item ? `[${text}]` : text)).join('|')

// In "New York is not York." the word "York" is first found at 4 to 8, inside the marked "New
// York" at 0 to 8. It is then dropped, and the free "York" further on stays unmarked.
it.each([
  ['', ['a'], ''],
  ['I like New York.', ['new york'], 'I like |[New York]|.'],
  ['New \n York', [' New  York '], '[New \n York]'],
  ['concatenate the cat', ['cat'], 'concatenate the |[cat]'],
  ['cat, cat', ['cat'], '[cat]|, cat'],
  ['New York is not York.', ['New York', 'York'], '[New York]| is not York.'],
  ['the blue sky', ['sky', 'the', ' '], '[the]| blue |[sky]'],
  ['中cat文 3cats', ['cat', 'cats'], '中|[cat]|文 3|[cats]'],
  ['What? (a.b) axb', ['a.b', 'What?'], '[What?]| (|[a.b]|) axb'],
  ['I like it.', ['york'], 'I like it.'],
])('"%s" with %o: %s', (text, words, drawn) => {
  const vocabulary = words.map((word) => ({ word }))
  expect(draw(segmentVocabulary(text, vocabulary))).toBe(drawn)
})

it('joins the sentences of a paragraph, and their translations', () => {
  const sentence = (en: string, zh: string, paragraphIndex: number): TranslationSentence => ({
    en,
    zh,
    paragraphIndex,
    vocabularyList: [{ word: 'sky' }],
  })
  const views = buildParagraphViews([
    sentence('The sky.', '天空。', 0),
    sentence(' ', '它', 0),
    sentence('Blue.', '蓝。', 0),
    sentence('A', '甲', 1),
    sentence('B', '', 0),
  ])
  // The blank English sentence adds no segment and no extra space, yet its translation is kept.
  // "B" has index 0 again but follows index 1, so it opens a third paragraph.
  expect(views.map(({ segments, translation }) => [draw(segments), translation])).toEqual([
    ['The |[sky]|.| |Blue.', '天空。它蓝。'],
    ['A', '甲'],
    ['B', ''],
  ])
})

it('offers a translation only where there is one', () => {
  const sentence = { en: 'A', zh: '', paragraphIndex: 0 }
  const lists = [undefined, null, [], [sentence], [sentence, { ...sentence, zh: '甲' }]]
  expect(lists.map(hasTranslation)).toEqual([false, false, false, false, true])
})
