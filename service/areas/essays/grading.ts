/*
 * Grades essays one after another and writes everything that follows from the grading into the
 * stored record. startGrading hands the essays to the shared grader, which calls gradeEssay for
 * each. That picks the writing, fixes the preferences, builds the result from both, and finally
 * prepares the marked pages. The order matters, since later steps read what earlier ones have
 * stored.
 */
import type { CorrectConfig } from '@/api/preferences/correctConfig'
import type { JobContext } from '@service/core/service'
import type { State } from '@service/core/state'
import { gradingPreferences } from '@service/school/gradingPreferences'
import { allHomework, type Homework } from '@service/school/homework/homework'
import { gradeOneByOne, type Grader } from '@service/school/works/grading'
import { markPages } from './gradedPages'
import type { EssayDetails } from './homework'
import { setOutline } from './outline'
import { pickWriting } from './pickWriting'
import { asPreferred } from './preferences'
import { newPolishing } from './polishing/records'
import type { StoredEssay } from './records'
import { resultOf } from './result'
import type { Standard } from './standard'

export function startGrading(
  context: JobContext,
  essays: StoredEssay[],
  standard: Standard,
  timePerEssay?: number,
) {
  const grader: Grader<StoredEssay> = {
    name: '作文',
    grade: (essay, position) => gradeEssay(context.state, essay, standard, position),
    // An essay of a homework opens with its homework id, any other with its batch id.
    resultPage: ({ id, batchId, homeworkId }) =>
      `/pages/zw/index?id=${id}&${homeworkId ? `homeworkId=${homeworkId}` : `batchId=${batchId}`}`,
  }
  gradeOneByOne(context, essays, grader, timePerEssay)
}

/** Writes the result. `position` is the essay's index among those that are graded together. */
export function gradeEssay(state: State, essay: StoredEssay, standard: Standard, position: number) {
  essay.status = 'Corrected'
  // An essay that already has a writing keeps it, so grading again judges the same text.
  essay.writing ??= pickWriting(essay.answer.zwType, standard, position)
  const preferences = preferencesFor(state, essay)
  // A later change of the preferences doesn't affect this result.
  essay.answer.require = { correctConfig: preferences }
  essay.correctResult = asPreferred(resultOf(essay.writing, standard), preferences)
  // Copied after asPreferred, so it equals the score in the new result.
  essay.aiScore = essay.correctResult.userScore
  // Polishing and the outline belong to the previous result and are reset; an outline is made
  // again only if the preferences ask for it.
  essay.polishing = newPolishing()
  essay.idea = undefined
  if (preferences.writingIdea) setOutline(state, essay, essay.writing.idea)
  // Comes last because it reads the result and the preferences stored in answer.require.
  markPages(state, essay)
}

/** Second drafts are compared with the first, and get no polished versions. */
function preferencesFor(state: State, { userId, homeworkId }: StoredEssay): CorrectConfig {
  const preferences = gradingPreferences.of(state, userId)
  const homework = allHomework(state).get(homeworkId) as Homework<EssayDetails> | undefined
  if (!homework?.details.firstDraftId) return preferences
  // Returns a changed copy, so the teacher's own preferences keep their polish settings for other
  // essays.
  return { ...preferences, polish: false, basePolish: false, modelPolish: false }
}
