// @vitest-environment node
import { expect, it } from 'vitest'
import type { CorrectConfig } from '@/api/preferences/correctConfig'
import { gradingPreferences } from '@service/school/gradingPreferences'
import { startTestService } from '@service/testing'
import { gradeEssay } from './grading'
import { toFullEssay } from './replies'
import { sampleEssays } from './samples'

/**
 * Both tests share this server and regrade the same essay, so each call of `grade` has to send a
 * full set of preferences.
 */
const { server, call } = await startTestService()

/** Grades 谢雨桐's letter again, and returns what the app gets. */
async function grade(changes: CorrectConfig) {
  const { state } = server
  const essay = sampleEssays(server).letterToDad
  // Starts from the preferences under another id, not from those saved by the previous call, so
  // that changes do not pile up.
  const preferences = gradingPreferences.of(state, 'nobody')
  await call('POST', '/user/config/correct', { ...preferences, ...changes })
  gradeEssay(state, essay, { grade: 'GRADE_5', score: 100 }, 0)
  const { answer, correctResult } = toFullEssay(server, essay)
  return { options: answer.require!.correctConfig!, ...correctResult! }
}

it('produces nothing that the teacher has switched off', async () => {
  const all = await grade({})
  expect(all.polishStructure).toHaveProperty('letter.body')
  expect([all.practice!.length > 0, Boolean(all.writingIdeaImg)]).toEqual([true, true])

  const few = await grade({
    overallComment: false,
    rewriteTitle: false,
    advice: false,
    polish: false,
    practice: false,
    writingIdea: false,
  })
  expect(few).toMatchObject({ overallComment: '', multiComment: null, practice: null })
  // Only the title's switch is off, so the suggestions for opening and ending must stay.
  expect(few.commentV2!.rewriteTitle!.map(({ title }) => title)).toEqual(['改写开头', '改写结尾'])
  expect([few.commentV2!.advice, few.commentV2!.highlight]).toEqual([
    null,
    all.commentV2!.highlight,
  ])
  // Switching off one version also empties its part of the structure and its comparison, while the
  // model version below is untouched.
  expect([few.polish, few.polishStructure!.letter, few.polishDiffList]).toEqual([null, null, null])
  expect(few.modelPolish).toBe(all.modelPolish)
  expect(few.writingIdeaImg).toBeFalsy()
  expect(few.options).toMatchObject({ polish: false, modelPolish: true })
})

it('follows the chosen strictness, style and length', async () => {
  const usual = await grade({})
  // The second style, so that its index 1 can be told from the fallback 0.
  const style = usual.multiComment!.itemList[1]
  const strict = await grade({
    correctLevel: 1,
    commentStyle: style.styleName,
    overallCommentLengthType: 1,
  })
  // With a full score of 100, one level of strictness shifts the score by 0.04 × 100 = 4 points.
  expect(strict.userScore).toBeLessThan(usual.userScore!)
  expect(strict.multiComment!.selected).toBe(1)
  expect(strict.overallComment.length).toBeLessThan(style.comment!.length)
  // The short comment must be a piece of the full one, cut at a sentence and not worded anew.
  expect(style.comment).toContain(strict.overallComment)
  expect((await grade({ correctLevel: 3 })).userScore).toBeGreaterThan(usual.userScore!)
})
