import type { CommentItem, CommentV2, CorrectResult } from '@/api/essays/essayResult'
import type { EssayRecord } from '@/api/essays/essays'
import type { Call } from '@service/core/http/router'
import { compare } from './compare'
import { withHost } from '@service/school/works/pages'
import type { StoredEssay } from './records'
import { rate, schemeOf } from './scoreLevels'
import { translate } from './translate'
import { countWords } from './wordCount'
import { versionOf, type Writing } from './writing'

type Asked = Pick<Call, 'state' | 'origin'>

/** An essay as a list has it: of what grading found, only the score. */
export function sentRecord(call: Asked, essay: StoredEssay): EssayRecord {
  const { id, batchId, userId, name, status, createTime, isModel, answer, correctResult } = essay
  const userImgAnswerList = withHost(call, answer.userImgAnswerList)
  const userScore = correctResult?.userScore
  return {
    ...{ id, batchId, userId, name, status, createTime, isModel },
    answer: { ...answer, userScore, userImgAnswerList },
  }
}

/** The whole essay. What follows from its texts and its score is worked out anew every time. */
export function sentEssay(call: Asked, essay: StoredEssay): EssayRecord {
  const { name, writing, correctResult: result } = essay
  if (!result || !writing) return sentRecord(call, essay)
  const correctResult = {
    ...result,
    name,
    userImgAnswerList: withHost(call, result.userImgAnswerList),
    writingIdeaImg: result.writingIdeaImg && call.origin + result.writingIdeaImg,
    scoreLevelV2: levelOf(call, essay),
    comment: detailedText(result.commentV2 ?? {}),
    ...comparisons(result, writing),
    ...(result.zwType === 'English' && translations(result, writing)),
  }
  return { ...sentRecord(call, essay), correctResult }
}

function levelOf({ state }: Asked, { userId, correctResult }: StoredEssay): string | undefined {
  const { userScore, score } = correctResult!
  if (userScore === null || !score) return undefined
  return rate(schemeOf(state, userId), userScore, score).scoreLevel
}

function comparisons({ zwType, polish, basePolish }: CorrectResult, writing: Writing) {
  const text = versionOf(writing, 'pupil')
  return {
    fullTextWordNum: countWords(text, zwType),
    polishWordNum: countWords(polish ?? '', zwType),
    polishDiffList: compare(text, polish ?? ''),
    basePolishDiffList: compare(text, basePolish ?? ''),
  }
}

const translations = (result: CorrectResult, writing: Writing) => ({
  polishTranslationList: translate(result.polish ?? '', writing),
  basePolishTranslationList: translate(result.basePolish ?? '', writing),
  modelPolishTranslationList: translate(result.modelPolish ?? '', writing),
})

/** The detailed comment as one text. */
export function detailedText(comment: CommentV2): string {
  const items = (list?: CommentItem[] | null) =>
    list?.map(({ title, content }) => `${title}\n${content}`) ?? []
  const { rewriteTitle, correctError, analysis, highlight, advice, question } = comment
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
