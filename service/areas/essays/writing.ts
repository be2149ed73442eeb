import type {
  DetectItem,
  StructuredText,
  VocabularyItem,
  WritingIdea,
} from '@/api/essays/essayResult'
import type { EssayLanguage } from '@/api/questions/questions'

/**
 * An essay that somebody wrote out with everything a teacher would find in it. A text marks the
 * places that were put right: {the pupil's|corrected|improved}, or {the pupil's|corrected} when the
 * improved version leaves it at that. Every line is a paragraph; in English it is a sentence with its
 * translation, "I like it. = 我喜欢它。", and an empty line ends the paragraph.
 */
export interface Writing {
  pupil: string
  language: EssayLanguage
  /** Who might have written it: from 1, first grade, to 12. */
  grades: [from: number, to: number]
  style: string
  /** What a letter, a proposal or a speech is made of, from top to bottom. */
  parts?: Array<keyof StructuredText>
  text: string
  /** How it might read in a better pupil's hand. */
  upgraded: string
  vocabulary?: Array<[word: string, lemma: string, pos: string, meaning: string]>
  /** The part of the full score that it deserves. */
  share: number
  /** One for each of `commentStyles`. */
  comments: string[]
  /** Beside each paragraph of the pupil's text; of a letter, of its body. */
  notes: string[]
  checks: Array<[point: string, level: DetectItem['level'], comment: string]>
  titles: string[]
  opening: string
  ending: string
  errors: Array<[passage: string, correction: string]>
  analysis: Array<[title: string, content: string]>
  highlight: string
  advice: string
  question: string
  exercises: Array<[question: string, tip: string, answer: string]>
  idea: WritingIdea
  guide: WritingGuide
}

/** Help with the question, the same for all who answered it. One item a line. */
export interface WritingGuide {
  sampleEssay: string
  opening: string
  ending: string
  headline: string
  word: string
}

export const commentStyles = ['亲切鼓励', '严谨细致', '轻松幽默']

export type Version = 'pupil' | 'base' | 'improved' | 'upgraded'

/** One version of the essay, a paragraph a line. */
export function versionOf(writing: Writing, version: Version): string {
  const text = wordingOf(writing, version)
  if (writing.language === 'Chinese') return text.replace(/\s*\n\s*/g, '\n')
  return text
    .split(/\n\s*\n/)
    .map((paragraph) => readSentences(paragraph).map(({ en }) => en))
    .map((sentences) => sentences.join(' '))
    .join('\n')
}

/** Every English sentence of every version, with its translation. */
export function translationsOf(writing: Writing) {
  const versions: Version[] = ['pupil', 'base', 'improved', 'upgraded']
  return versions.flatMap((version) => readSentences(wordingOf(writing, version)))
}

export const vocabularyOf = ({ vocabulary = [] }: Writing): VocabularyItem[] =>
  vocabulary.map(([word, lemma, pos, meaning]) => ({ word, lemma, pos, meaning }))

function wordingOf({ text, upgraded }: Writing, version: Version): string {
  if (version === 'upgraded') return upgraded.trim()
  const place = { pupil: 0, base: 1, improved: 2 }[version]
  return text.trim().replace(/\{([^}]*)\}/g, (_, wordings: string) => {
    const choices = wordings.split('|')
    return choices[place] ?? choices.at(-1)
  })
}

/** A sentence that a version leaves out has neither English nor Chinese. */
const readSentences = (text: string) =>
  text
    .split('\n')
    .map((line) => line.split('=').map((part) => part.trim()))
    .filter(([en]) => en)
    .map(([en, zh]) => ({ en, zh }))
