/*
 * Turns the pages that a pupil hands in into a stored essay, and starts its grading. The text
 * isn't read from the pages: `add` takes a revision of the pupil's first draft if there is one,
 * and a sample text otherwise. The same standard, built from the question and the grade, guides
 * the choice of a sample and the grading.
 */
import { classes, type Pupil } from '@service/school/classes'
import type { Homework } from '@service/school/homework/homework'
import type { Intake } from '@service/school/works/intake'
import { forHomework, worksIn } from '@service/school/works/works'
import type { State } from '@service/core/state'
import { startGrading } from './grading'
import type { EssayDetails } from './homework'
import { pickWriting } from './pickWriting'
import { essays, newEssay, type StoredEssay } from './records'
import { firstDraftOf, revised } from './secondDrafts'
import type { Standard } from './standard'

/** What the essays of a homework are graded against. */
export function standardOfHomework(
  state: State,
  { classId, details: { questionInfo } }: Homework<EssayDetails>,
): Standard {
  // An empty grade falls back to that of the class too, which therefore has to exist.
  const grade = questionInfo?.grade || classes(state).get(classId)!.grade
  return { question: questionInfo ?? undefined, grade, score: questionInfo?.score ?? null }
}

export const essayIntake: Intake<StoredEssay> = {
  works: essays,
  add({ state, clock }, given, { pupil, pages }) {
    const homework = given as Homework<EssayDetails>
    const language = homework.details.subject
    const first = firstDraftOf(state, homework)
    const draft = first && essayOf(state, first, pupil)?.writing
    // Counted before the essay is added, so the first pupil gets position 0. With three suitable
    // texts, the fourth pupil gets the first text again.
    const taken = worksIn(state, essays, { homeworkId: homework.id }).length
    return essays(state).add({
      ...newEssay(forHomework(clock, homework, pupil), language, pages),
      writing: draft
        ? revised(draft)
        : // Otherwise pupils who hand in one after the other would all have written the same.
          pickWriting(language, standardOfHomework(state, homework), taken),
    })
  },
  pagesOf: ({ answer }) => answer.userImgAnswerList,
  grade(call, homework, works) {
    startGrading(call, works, standardOfHomework(call.state, homework as Homework<EssayDetails>))
  },
  obstacle(state, homework, pupil) {
    const first = firstDraftOf(state, homework as Homework<EssayDetails>)
    // Homework without a first draft to build on has no obstacle.
    if (!first || essayOf(state, first, pupil)) return undefined
    return { reason: 'noFirstDraft', message: `${pupil.name}还没有提交原稿，请先提交原稿` }
  },
}

const essayOf = (state: State, { id }: Homework, pupil: Pupil) =>
  worksIn(state, essays, { homeworkId: id }).find(({ pupilId }) => pupilId === pupil.id)
