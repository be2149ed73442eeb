/*
 * Lets teachers correct a grading by hand: score, comments, polished versions, exercises and
 * outline. A change takes the stored result from findResult, which refuses an essay that isn't
 * graded yet, and edits that object in place. What depends on the edited value is then brought up
 * to date: markPages after a new score or overall comment, setOutline for the outline,
 * writeVersion or writeParts for a polished text. The routes that only hand out a polished text or
 * the outline use readEssay instead of findEssay.
 */
import type {
  CommentItem,
  CommentV2,
  PolishStructure,
  PracticeItem,
  StructuredText,
  WritingIdea,
} from '@/api/essays/essayResult'
import type { Fields, WithBody, WithParams } from '@service/core/http/declaredCalls'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { route, type TeacherCall } from '@service/school/route'
import { rate, schemeOf, scoreOf } from '@service/school/scoreLevels'
import { markPages } from './gradedPages'
import { setOutline } from './outline'
import {
  findPolishKind,
  polishCodes,
  polishKinds,
  structureKey,
  writeParts,
  writeVersion,
} from './polishKinds'
import { findEssay, readEssay } from './records'
import { joinParts } from './structuredText'

const record = '/user/record/info'

/** Edits of a graded essay. */
export const essayEditRoutes = [
  /** Converts a score to its level, or a level to a score. Saves nothing. */
  route('POST', `${record}/score/v2/:id`, (call) => {
    const fullScore = findResult(call).score ?? 0
    // A level takes precedence when both are sent; without one the body is read as a score.
    const level = text(call.body.scoreLevel)
    if (!level) return rateScore(call)
    const found = scoreOf(schemeOf(call.state, call.teacher.id), level, fullScore)
    if (!found) throw new Refusal(400, '评级不存在，请重新选择')
    return found
  }),

  route('POST', `${record}/saveScore/:id`, (call) => {
    // Rates before writing, so a refused score leaves the old one in place. The pages are marked
    // last because they show the stored score.
    const rated = rateScore(call)
    findResult(call).userScore = rated.score
    markPages(call.state, findEssay(call, call.params.id))
    return rated
  }),

  route('POST', `${record}/updateAndRender/:id`, (call) => {
    const result = findResult(call)
    const comment = text(call.body.content)
    if (!comment) throw new Refusal(400, '请输入总评内容')
    result.overallComment = comment
    const selected = Number(call.body.selected)
    // An index that matches no style gives undefined; then only the overall comment changes.
    const style = result.multiComment?.itemList[selected]
    if (style) {
      style.comment = comment
      result.multiComment!.selected = selected
    }
    markPages(call.state, findEssay(call, call.params.id))
  }),

  route('POST', `${record}/copyPolish`, (call) => {
    const result = readEssay(call, text(call.body.answerId)).correctResult
    const kind = findPolishKind(polishCodes, call.body.type)
    // Without a result or a structure the chain stops before structureKey is called, and the
    // refusal below answers.
    const parts = result?.polishStructure?.[structureKey(result, kind)]
    if (!parts) throw new Refusal(1002, '这篇作文没有该润色稿')
    return joinParts(parts)
  }),

  route('POST', `${record}/savePolish/:id`, (call) => {
    const result = findResult(call)
    // Saves one version per request: the first kind, in the order of polishKinds, whose field has
    // text. Further fields are ignored.
    const kind = polishKinds.find(({ field }) => text(call.body[field]))
    if (!kind) throw new Refusal(400, '请输入润色内容')
    writeVersion(result, kind, text(call.body[kind.field]))
  }),

  route('POST', `${record}/updatePolish/v2/:id`, (call) => {
    const result = findResult(call)
    const kind = findPolishKind(polishCodes, call.body.type)
    const key = structureKey(result, kind)
    const parts = fieldsOf<PolishStructure>(call.body.polishStructure)[key]
    // The version must exist in the stored essay and in the request. So this route changes
    // versions but can't add one, and other versions in the body are left out.
    if (!result.polishStructure?.[key] || !parts) throw new Refusal(400, '润色内容不正确')
    writeParts(result, kind, parts as StructuredText)
    return true
  }),

  route('POST', `${record}/updateDetailComment/:id`, (call) => {
    const comment = fieldsOf<CommentV2>(call.body.detailComment)
    findResult(call).commentV2 = readComment(comment)
    return true
  }),

  route('POST', `${record}/updatePractice/:id`, (call) => {
    // Replaces the whole list, so an exercise missing from the request is gone. Only the three
    // known fields are kept.
    findResult(call).practice = listOf(call.body.practice)
      .map(fieldsOf<PracticeItem>)
      .map((item) => ({
        question: text(item.question),
        tip: text(item.tip),
        answer: text(item.answer),
      }))
    return true
  }),

  route('GET', `${record}/writingIdea/:id`, (call) => readEssay(call, call.params.id).idea ?? null),

  /** Returns the address of the new picture. */
  route('POST', `${record}/updateWritingIdea/:id`, (call) => {
    const result = findResult(call)
    const center = text(call.body.center)
    const sections = listOf(call.body.sections)
      .map(fieldsOf<WritingIdea['sections'][number]>)
      .map((section) => ({
        title: text(section.title),
        points: listOf(section.points).map(text),
        suggestion: text(section.suggestion),
      }))
    // Theme and one to eight sections are required; titles, points and suggestions may be empty.
    if (!center || !sections.length || sections.length > 8) throw new Refusal(400, '写作思路不完整')
    setOutline(call.state, findEssay(call, call.params.id), { center, sections })
    // Read only after setOutline, which replaces the picture; an earlier read would return the old
    // address.
    return call.urlOf(result.writingIdeaImg!)
  }),
]

/**
 * Returns the stored object itself, so assigning to its fields is what saves an edit.
 */
function findResult(call: TeacherCall & WithParams<'id'>) {
  const { correctResult } = findEssay(call, call.params.id)
  if (!correctResult) throw new Refusal(1002, '作文还没有批改完成')
  return correctResult
}

/**
 * Checks a typed score and finds its level without saving, for both the conversion and saveScore.
 */
function rateScore(call: TeacherCall & WithParams<'id'> & WithBody<{ score: number }>) {
  const fullScore = findResult(call).score
  const typed = text(call.body.score)
  const score = Number(typed)
  if (!fullScore) throw new Refusal(400, '这篇作文没有设置总分')
  // `!(score >= 0)` also catches NaN, which `score < 0` would let through. The trim is needed
  // because Number turns blanks into 0.
  if (!typed.trim() || !(score >= 0)) throw new Refusal(400, '请输入正确的分数')
  if (score > fullScore) throw new Refusal(400, '修改的分数不能大于总分')
  // Rounds to one decimal: 71.25 gives 712.5, then 713, then 71.3.
  return rate(schemeOf(call.state, call.teacher.id), Math.round(score * 10) / 10, fullScore)
}

function readComment(comment: Fields<CommentV2>): CommentV2 {
  // Keeps null apart from an empty list: a part that was absent stays null.
  const items = (value: unknown): CommentItem[] | null =>
    value == null
      ? null
      : listOf(value)
          .map(fieldsOf<CommentItem>)
          .map(({ title, content }) => ({ title: text(title), content: text(content) }))
  return {
    rewriteTitle: items(comment.rewriteTitle),
    correctError: items(comment.correctError),
    analysis: items(comment.analysis),
    highlight: text(comment.highlight),
    advice: text(comment.advice),
    question: text(comment.question),
  }
}
