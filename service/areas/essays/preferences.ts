import type { CommentV2, CorrectResult } from '@/api/essays/essayResult'
import type { CorrectConfig } from '@/api/preferences/correctConfig'
import { polishKinds, structureKey } from './polishKinds'

/** The share of the full score that a strict grading takes off, and a lenient one adds. */
const leniency = 0.04

/**
 * A complete result as the teacher wants it: without the parts that she has switched off, in the
 * style and the length that she has chosen.
 */
export function asPreferred(complete: CorrectResult, preferences: CorrectConfig): CorrectResult {
  const result = { ...complete }
  const { userScore, score, multiComment } = result
  if (userScore !== null && score) {
    const shift = ((preferences.correctLevel ?? 2) - 2) * leniency * score
    result.userScore = Math.min(score, Math.max(0, Math.round((userScore + shift) * 2) / 2))
  }

  if (!preferences.overallComment) {
    Object.assign(result, { overallComment: '', multiComment: null })
  } else if (multiComment) {
    const isShort = preferences.overallCommentLengthType === 1
    const itemList = multiComment.itemList.map(({ styleName, comment }) => ({
      styleName,
      comment: isShort ? firstSentences(comment!, 70) : comment!,
    }))
    const chosen = itemList.findIndex(({ styleName }) => styleName === preferences.commentStyle)
    const selected = Math.max(0, chosen)
    result.multiComment = { selected, itemList }
    result.overallComment = itemList[selected].comment
  }

  if (preferences.commentDetailLevel === 1) {
    result.paragraphCommentList = result.paragraphCommentList!.map(({ paragraph, comment }) => ({
      paragraph,
      comment: firstSentences(comment, 0),
    }))
  }
  result.commentV2 = preferences.comment ? partsOf(result.commentV2!, preferences) : null
  if (!preferences.practice) result.practice = null

  for (const kind of polishKinds.filter(({ field }) => !preferences[field])) {
    result[kind.field] = null
    if (result.polishStructure) {
      result.polishStructure = { ...result.polishStructure, [structureKey(result, kind)]: null }
    }
  }
  return result
}

/** The parts of a detailed comment that are `wanted`, by the names of the grading preferences. */
export function partsOf(comment: CommentV2, wanted: CorrectConfig): CommentV2 {
  const rewritten: Record<string, boolean | undefined> = {
    改写标题: wanted.rewriteTitle,
    改写开头: wanted.rewriteOpening,
    改写结尾: wanted.rewriteEnding,
  }
  return {
    rewriteTitle: comment.rewriteTitle?.filter(({ title }) => rewritten[title!]),
    correctError: wanted.correctError ? comment.correctError : null,
    analysis: wanted.analysis ? comment.analysis : null,
    highlight: wanted.highlight ? comment.highlight : null,
    advice: wanted.advice ? comment.advice : null,
    question: wanted.question ? comment.question : null,
  }
}

/** As many whole sentences as the limit allows, and at least one. */
function firstSentences(text: string, limit: number): string {
  const [first, ...others] = text.match(/[^。！？]+[。！？]+[”’]?|[^。！？]+$/g) ?? [text]
  let result = first
  for (const sentence of others) {
    if (result.length + sentence.length > limit) break
    result += sentence
  }
  return result
}
