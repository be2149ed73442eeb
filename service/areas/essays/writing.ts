import type {
  DetectItem,
  StructuredText,
  VocabularyItem,
  WritingIdea,
} from '@/api/essays/essayResult'
import type { EssayLanguage } from '@/api/questions/questions'

/**
 * A sample essay with its complete grading. `text` marks corrections as
 * {original|corrected|improved}, or {original|corrected} when the improved version is the same.
 * Every line is a paragraph; in English it is a sentence with its translation, "I like it. =
 * 我喜欢它。", and an empty line ends the paragraph.
 */
export interface Writing {
  pupil: string
  language: EssayLanguage
  /** The school years that it fits, from 1 to 12. */
  grades: [from: number, to: number]
  style: string
  /** The parts of a letter, proposal or speech, from top to bottom. */
  parts?: Array<keyof StructuredText>
  text: string
  /** The upgraded version: a complete rewrite. */
  upgraded: string
  vocabulary?: Array<[word: string, lemma: string, pos: string, meaning: string]>
  /** Its score, as a fraction of the full score. */
  share: number
  /** One for each of `commentStyles`. */
  comments: string[]
  /** One margin note for each paragraph; in a letter, for each paragraph of the body. */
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

/** Writing guidance for the question. One item a line. */
export interface WritingGuide {
  sampleEssay: string
  opening: string
  ending: string
  headline: string
  word: string
}

export const commentStyles = ['亲切鼓励', '严谨细致', '轻松幽默']

export type Version = 'pupil' | 'basic' | 'improved' | 'upgraded'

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
  const versions: Version[] = ['pupil', 'basic', 'improved', 'upgraded']
  return versions.flatMap((version) => readSentences(wordingOf(writing, version)))
}

export const vocabularyOf = ({ vocabulary = [] }: Writing): VocabularyItem[] =>
  vocabulary.map(([word, lemma, pos, meaning]) => ({ word, lemma, pos, meaning }))

function wordingOf({ text, upgraded }: Writing, version: Version): string {
  if (version === 'upgraded') return upgraded.trim()
  const place = { pupil: 0, basic: 1, improved: 2 }[version]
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
