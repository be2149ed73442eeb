import type { TranslationSentence } from '@/api/essays/essayResult'
import { translationsOf, vocabularyOf, type Writing } from './writing'

/** Between sentences, but not after "Mr." and the like. */
export const sentenceEnd = /(?<=(?<!\b(?:Mr|Mrs|Ms|Dr))[.!?]["”’]?)\s+(?=["“‘]?[A-Z0-9])/

/**
 * A version sentence by sentence, with the sample text's translations. An edited sentence gets the
 * translation of the most similar one.
 */
export function translate(text: string, writing: Writing): TranslationSentence[] {
  const known = translationsOf(writing)
  const vocabulary = vocabularyOf(writing)
  return text.split('\n').flatMap((paragraph, paragraphIndex) =>
    paragraph
      .split(sentenceEnd)
      .filter((en) => en.trim())
      .map((en) => ({
        en,
        zh: findTranslation(en, known),
        paragraphIndex,
        vocabularyList: vocabulary.filter(({ word }) => hasWord(en, word)),
      })),
  )
}

function findTranslation(en: string, known: Array<{ en: string; zh: string }>): string {
  const words = wordsOf(en)
  let best = { likeness: 0.5, zh: '' }
  for (const sentence of known) {
    const others = wordsOf(sentence.en)
    const shared = [...words].filter((word) => others.has(word)).length
    const likeness = shared / Math.max(words.size, others.size)
    if (sentence.en === en) return sentence.zh
    if (likeness > best.likeness) best = { likeness, zh: sentence.zh }
  }
  return best.zh
}

const wordsOf = (text: string) => new Set(text.toLowerCase().match(/[a-z’']+/g))

const hasWord = (sentence: string, word: string) =>
  new RegExp(`(?<![a-z])${word}(?![a-z])`, 'i').test(sentence)
