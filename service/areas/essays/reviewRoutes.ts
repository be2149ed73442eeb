/*
 * Lets a teacher mark graded essays as checked, have them graded again, move the average of a
 * homework to a target, or return to the scores from grading. The handlers gather the essays
 * first, refuse if there are none, and only then change the stored objects. Both score requests go
 * through `scoredEssays` and `setScore`, which keeps the marked pages in step with the score.
 */
import type { Fields } from '@service/core/http/declaredCalls'
import { listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { takeGradings } from '@service/school/quota'
import { route, type TeacherCall } from '@service/school/route'
import { checkOwnsWork, isGraded, worksIn } from '@service/school/works/works'
import { markPages } from './gradedPages'
import { startGrading } from './grading'
import { essayHomework } from './homework'
import { standardOfHomework } from './intake'
import { essays, findEssay, type StoredEssay } from './records'

const scores = '/user/homework/zw/score/batch'

/** What the teacher does with the graded essays of a class. */
export const essayReviewRoutes = [
  route('POST', '/user/homework/manage/batchCheck', (call) => {
    const chosen = findEssays(call, call.body, '请选择需要审核的作文')
    // Essays in another state are passed over without a refusal.
    for (const essay of chosen) if (essay.status === 'Corrected') essay.status = 'Checked'
  }),

  route('POST', '/user/zw/info/reCorrectZw/:answerId', (call) =>
    regrade(call, [findEssay(call, call.params.answerId)]),
  ),

  route('POST', '/user/zw/info/reCorrectZwAll', (call) =>
    regrade(call, findEssays(call, call.body, '请选择需要重批的作文')),
  ),

  /** Every score moves by the same share of its distance to the end of the scale. */
  route('POST', `${scores}/avg`, (call) => {
    const graded = scoredEssays(call, text(call.body.homeworkId))
    const fullScore = graded[0].correctResult!.score!
    const target = Number(call.body.targetScore)
    // Written as a negation so that NaN is refused too: it fails both comparisons.
    if (!(target >= 1 && target <= fullScore)) throw new Refusal(400, '目标平均分不正确')
    const before = graded.map(({ correctResult }) => correctResult!.userScore!)
    const average = before.reduce((sum, score) => sum + score, 0) / before.length
    // With a full score of 30, scores of 20 and 26 average 23. For a target of 25 the end is 30
    // and the share 2/7, which gives 23 and 27 after rounding to half points. No score can leave
    // the scale this way.
    const end = target > average ? fullScore : 0
    const moved = average === end ? 0 : (target - average) / (end - average)
    graded.forEach((essay, index) =>
      setScore(call, essay, Math.round((before[index] + (end - before[index]) * moved) * 2) / 2),
    )
  }),

  route('GET', `${scores}/aiScore`, (call) => {
    for (const essay of scoredEssays(call, text(call.query.homeworkId))) {
      setScore(call, essay, essay.aiScore!)
    }
  }),
]

function findEssays(
  call: TeacherCall,
  { answerIds }: Fields<{ answerIds: string[] }>,
  none: string,
) {
  // The set drops repeated ids, so an essay is not counted twice against the quota.
  const ids = new Set(listOf(answerIds).map(text))
  if (!ids.size) throw new Refusal(400, none)
  return [...ids].map((id) => findEssay(call, id))
}

function regrade(call: TeacherCall, chosen: StoredEssay[]) {
  const homework = essayHomework.find(call, chosen[0].homeworkId ?? '')
  // All chosen essays are graded against the standard of one homework, so a mixed choice is
  // refused.
  if (chosen.some(({ homeworkId }) => homeworkId !== homework.id)) {
    throw new Refusal(400, '只能重批同一次作业的作文')
  }
  checkOwnsWork(call, chosen[0])
  // Comes after the checks, so a refused request uses up no gradings.
  takeGradings(call, chosen.length)
  startGrading(call, chosen, standardOfHomework(call.state, homework))
}

function scoredEssays(call: TeacherCall, homeworkId: string) {
  const { id } = essayHomework.find(call, homeworkId)
  // An `aiScore` of 0 counts as scored; only null and undefined are left out.
  const scored = worksIn(call.state, essays, { homeworkId: id }).filter(
    (essay) => isGraded(essay) && essay.aiScore != null,
  )
  // Callers rely on a list that is not empty: they read its first essay and divide by its length.
  if (!scored.length) throw new Refusal(400, '暂无已评分的作文')
  return scored
}

function setScore({ state }: TeacherCall, essay: StoredEssay, score: number) {
  // Set before the pages are marked, because `markPages` gets the score only through the essay.
  essay.correctResult!.userScore = score
  markPages(state, essay)
}
