/*
 * Turns pages handed in for a homework into a stored word sheet and sends sheets to `wordGrader`.
 * The words to judge are fixed when the sheet is added, from the homework's question and its type.
 */
import type { Homework } from '@service/school/homework/homework'
import { gradeOneByOne } from '@service/school/works/grading'
import type { Intake } from '@service/school/works/intake'
import { forHomework } from '@service/school/works/works'
import { questionOf, type WordDetails } from './homework'
import { wordGrader, wordWorks, type WordWork } from './records'
import { asked, wordsAsked } from './verdicts'

export const wordIntake: Intake<WordWork> = {
  works: wordWorks,
  add({ state, clock }, given, { pupil, pages }) {
    // The shared intake doesn't know the details of a word homework; the cast holds as long as
    // callers pass one from `wordHomework`.
    const homework = given as Homework<WordDetails>
    const { questionType } = homework.details
    return wordWorks(state).add({
      ...forHomework(clock, homework, pupil),
      status: 'Uploaded',
      quesType: questionType,
      userImgAnswerList: pages,
      words: asked(wordsAsked(questionType, questionOf(state, homework))),
    })
  },
  pagesOf: ({ userImgAnswerList }) => userImgAnswerList,
  grade: (call, _, works) => gradeOneByOne(call, works, wordGrader),
}
