/*
 * Turns stored essays into the records that the app receives. The list form carries only the score
 * of the result; the full form builds on it and adds the result itself. Level, word counts,
 * comparisons and translations are derived anew for each reply, so they follow when a text or the
 * score changes in the store.
 */
import type { CommentItem, CommentV2, CorrectResult } from '@/api/essays/essayResult'
import type { EssayRecord } from '@/api/essays/essays'
import type { Call } from '@service/core/http/router'
import { rate, schemeOf } from '@service/school/scoreLevels'
import { withHost } from '@service/school/works/pages'
import { compare } from './compare'
import type { StoredEssay } from './records'
import { translate } from './translate'
import { countWords } from './wordCount'
import { versionOf, type Writing } from './writing'

export type ReplyContext = Pick<Call, 'state' | 'urlOf'>

/** An essay for lists: of its result, only the score. */
export function toListEssay(call: ReplyContext, essay: StoredEssay): EssayRecord {
  // Fields are picked by name, so internal ones such as `writing` and `aiScore` stay out of the
  // reply.
  const { id, batchId, userId, name, status, createTime, isModel, answer, correctResult } = essay
  const userImgAnswerList = withHost(call, answer.userImgAnswerList)
  const userScore = correctResult?.userScore
  return {
    id,
    batchId,
    userId,
    name,
    status,
    createTime,
    isModel,
    answer: { ...answer, userScore, userImgAnswerList },
  }
}

/** An essay with its result. What depends on its texts and its score is computed for each reply. */
export function toFullEssay(call: ReplyContext, essay: StoredEssay): EssayRecord {
  const { name, writing, answer, correctResult: result } = essay
  // Without a result or a text there is nothing to derive, so the list form is the answer.
  if (!result || !writing) return toListEssay(call, essay)
  // The order matters: keys after the spread replace the stored ones, so the essay's own name and
  // pages win. The conditional spreads at the end add no keys if their condition is false.
  const correctResult = {
    ...result,
    name,
    userImgAnswerList: withHost(call, result.userImgAnswerList),
    writingIdeaImg: result.writingIdeaImg && call.urlOf(result.writingIdeaImg),
    scoreLevelV2: levelOf(call, essay),
    comment: detailedText(result.commentV2 ?? {}),
    fullTextWordNum: countWords(versionOf(writing, 'pupil'), result.zwType),
    polishWordNum: result.polish ? countWords(result.polish, result.zwType) : null,
    ...(answer.require?.correctConfig?.compare && comparisons(result, writing)),
    ...(result.zwType === 'English' && translations(result, writing)),
  }
  return { ...toListEssay(call, essay), correctResult }
}

function levelOf(
  { state }: ReplyContext,
  { userId, correctResult }: StoredEssay,
): string | undefined {
  const { userScore, score } = correctResult!
  // Tests for null, because a score of 0 still earns a level. Without a full score there is no
  // share to rate.
  if (userScore === null || !score) return undefined
  return rate(schemeOf(state, userId), userScore, score).scoreLevel
}

function comparisons({ polish, basePolish }: CorrectResult, writing: Writing) {
  // Each version is compared with the pupil's text, not with another version. One that is switched
  // off gives null.
  const text = versionOf(writing, 'pupil')
  return {
    polishDiffList: polish ? compare(text, polish) : null,
    basePolishDiffList: basePolish ? compare(text, basePolish) : null,
  }
}

const translations = (result: CorrectResult, writing: Writing) => ({
  polishTranslationList: translate(result.polish ?? '', writing),
  basePolishTranslationList: translate(result.basePolish ?? '', writing),
  modelPolishTranslationList: translate(result.modelPolish ?? '', writing),
})

/** The detailed comment as one text. */
function detailedText(comment: CommentV2): string {
  // A missing or null list counts as empty, so its spread below adds nothing.
  const items = (list?: CommentItem[] | null) =>
    list?.map(({ title, content }) => `${title}\n${content}`) ?? []
  const { rewriteTitle, correctError, analysis, highlight, advice, question } = comment
  // Null and empty parts are dropped before joining, so they leave no blank lines. A comment that
  // is switched off arrives as an empty object and becomes an empty text.
  return [
    ...items(rewriteTitle),
    ...items(correctError),
    ...items(analysis),
    highlight,
    advice,
    question,
  ]
    .filter(Boolean)
    .join('\n')
}
