import type { AnswerImage } from './essays'
import type { EssayLanguage } from '@/api/questions/questions'

/**
 * The grading result of one essay. Parts that the teacher's grading options turned off are empty,
 * null or missing.
 */
export interface CorrectResult {
  zwType: EssayLanguage
  /** The teacher's remark on the essay, usually the pupil's name. */
  name?: string | null
  require: EssayRequire
  userImgAnswerList: AnswerImage[]
  /** Length of the pupil's text, in characters or words. */
  fullTextWordNum?: number | null

  polish?: string | null
  basePolish?: string | null
  modelPolish?: string | null
  /** The versions of letters, proposals and speeches, by part. */
  polishStructure?: PolishStructure | null
  polishWordNum?: number | null
  polishDiffList?: DiffItem[] | null
  basePolishDiffList?: DiffItem[] | null
  polishTranslationList?: TranslationSentence[] | null
  basePolishTranslationList?: TranslationSentence[] | null
  modelPolishTranslationList?: TranslationSentence[] | null

  /** One paragraph a line. */
  overallComment: string
  multiComment?: MultiComment | null
  /** The detailed comment as one text, one paragraph a line. */
  comment?: string | null
  commentV2?: CommentV2 | null

  /** Null: the essay is not scored. */
  userScore: number | null
  /** The full score. */
  score: number | null
  scoreLevelV2?: string | null

  detectList?: DetectItem[] | null
  practice?: PracticeItem[] | null
  /** Address of the picture of the writing outline. */
  writingIdeaImg?: string | null
  paragraphCommentList?: ParagraphComment[] | null
}

export interface EssayRequire {
  /** 'Letter', 'Proposal' and 'Speech' change how polished versions are stored. */
  style: string
  wordNum?: number | null
  wordNumMax?: number | null
  name?: string | null
  /** The first line is the title. */
  sampleEssay?: string | null
  opening?: string | null
  ending?: string | null
  headline?: string | null
  word?: string | null
}

/** A part that is null does not belong to the style. */
export interface StructuredText {
  title?: string | null
  salutation?: string | null
  greeting?: string | null
  body?: string | null
  blessingStart?: string | null
  blessing?: string | null
  closing?: string | null
  signature?: string | null
  date?: string | null
}

export type StructureKey =
  | 'letter'
  | 'baseLetter'
  | 'modelLetter'
  | 'proposal'
  | 'baseProposal'
  | 'modelProposal'
  | 'speech'
  | 'baseSpeech'
  | 'modelSpeech'

export type PolishStructure = Partial<Record<StructureKey, StructuredText | null>>

export interface DiffItem {
  type: 'EQUAL' | 'INSERT' | 'DELETE' | 'CHANGE'
  /** The pupil's words. */
  source: string
  /** The new words. */
  target: string
}

export interface VocabularyItem {
  /** As it appears in the sentence. */
  word: string
  lemma?: string
  pos?: string
  meaning?: string
}

export interface TranslationSentence {
  en: string
  zh: string
  /** Adjacent sentences with the same number form a paragraph. */
  paragraphIndex: number
  vocabularyList?: VocabularyItem[] | null
}

export interface MultiComment {
  /** Index of the style whose comment is the overall comment. */
  selected: number
  itemList: Array<{ styleName: string; comment?: string | null }>
}

export interface CommentItem {
  title?: string | null
  content?: string | null
}

export interface CommentV2 {
  /** Proposed titles, one a line; then a new opening and a new ending. */
  rewriteTitle?: CommentItem[] | null
  /** `title` is the passage with a problem, `content` the correction. */
  correctError?: CommentItem[] | null
  analysis?: CommentItem[] | null
  highlight?: string | null
  advice?: string | null
  question?: string | null
}

export type CommentField = keyof CommentV2

export interface DetectItem {
  point: string
  level: '优秀' | '良好' | '中等' | '合格' | '需完善'
  comment: string
}

export interface PracticeItem {
  question?: string | null
  tip?: string | null
  answer?: string | null
}

export interface ParagraphComment {
  paragraph: string
  comment: string
}

/** The writing outline as text; the service draws its picture. */
export interface WritingIdea {
  center: string
  sections: Array<{ title?: string; points?: string[] | null; suggestion?: string }>
}
