/*
 * Builds a complete result from a sample writing and the standard that it is graded against. The
 * question's own requirements go first, and the writing's guide fills the gaps. Each polished
 * version goes into its field and, for structured styles, is also split into the writing's parts.
 * Nothing is left out here for the teacher's preferences.
 */
import type { CommentV2, CorrectResult, EssayRequire } from '@/api/essays/essayResult'
import { polishKinds, writeParts } from './polishKinds'
import type { Standard } from './standard'
import { splitIntoParts, type Part } from './structuredText'
import { commentStyles, versionOf, type Writing } from './writing'

/** The stored result of grading. replies.ts adds the fields that are derived from it. */
export function resultOf(writing: Writing, { question, score }: Standard) {
  // The two operators differ on purpose of the value: `??` keeps an empty style or a limit of 0
  // from the question, while `||` lets the guide replace an empty text.
  const require: EssayRequire = {
    name: question?.name ?? '',
    style: question?.style ?? writing.style,
    wordNum: question?.wordNum ?? null,
    wordNumMax: question?.wordNumMax ?? null,
    sampleEssay: question?.sampleEssay || writing.guide.sampleEssay,
    opening: question?.opening || writing.guide.opening,
    ending: question?.ending || writing.guide.ending,
    headline: question?.headline || writing.guide.headline,
    word: question?.word || writing.guide.word,
  }
  // The pupil's score is rounded to half points: 30 × 0.88 = 26.4 becomes 26.5. If the full score
  // is null, so is the pupil's.
  const result: CorrectResult = {
    zwType: writing.language,
    name: '',
    require,
    userImgAnswerList: [],
    score,
    userScore: score && Math.round(score * writing.share * 2) / 2,
    overallComment: writing.comments[0],
    multiComment: {
      selected: 0,
      itemList: writing.comments.map((comment, index) => ({
        styleName: commentStyles[index],
        comment,
      })),
    },
    commentV2: detailedComment(writing),
    detectList: writing.checks.map(([point, level, comment]) => ({ point, level, comment })),
    practice: writing.exercises.map(([question, tip, answer]) => ({ question, tip, answer })),
    paragraphCommentList: pupilParagraphs(writing).map((paragraph, index) => ({
      paragraph,
      comment: writing.notes[index],
    })),
  }
  const parts = partsOf(writing, require.style)
  for (const kind of polishKinds) {
    const text = versionOf(writing, kind.version)
    result[kind.field] = text
    if (parts) writeParts(result, kind, splitIntoParts(text, parts))
  }
  return result
}

/** Letters and proposals are always structured; speeches only if the sample text has parts. */
function partsOf(writing: Writing, style: string): Part[] | undefined {
  // Proposals and speeches count only in Chinese; an English speech gives undefined even if it has
  // parts.
  const isChinese = writing.language === 'Chinese'
  const isStructured =
    style === 'Letter' ||
    (isChinese && (style === 'Proposal' || (style === 'Speech' && writing.parts)))
  return isStructured ? writtenParts(writing) : undefined
}

const writtenParts = ({ language, parts }: Writing): Part[] =>
  parts ?? (language === 'Chinese' ? ['title', 'body'] : ['body'])

/**
 * Uses `writtenParts` even for unstructured styles, so a Chinese title is set apart from the body.
 * The notes are matched by index, so they must follow the order of the body's paragraphs.
 */
const pupilParagraphs = (writing: Writing) =>
  splitIntoParts(versionOf(writing, 'pupil'), writtenParts(writing)).body!.split('\n')

/**
 * The three titles under `rewriteTitle` are also the keys by which `partsOf` in preferences.ts
 * finds the teacher's switches. A title renamed only here would match no switch and be filtered
 * out.
 */
const detailedComment = (writing: Writing): CommentV2 => ({
  rewriteTitle: [
    { title: '改写标题', content: writing.titles.map((title) => `- ${title}`).join('\n') },
    { title: '改写开头', content: writing.opening },
    { title: '改写结尾', content: writing.ending },
  ],
  correctError: writing.errors.map(([title, content]) => ({ title, content })),
  analysis: writing.analysis.map(([title, content]) => ({ title, content })),
  highlight: writing.highlight,
  advice: writing.advice,
  question: writing.question,
})
