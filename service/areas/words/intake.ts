import type { Homework } from '@service/school/homework/homework'
import { gradeOneByOne } from '@service/school/works/grading'
import type { Intake } from '@service/school/works/intake'
import { forHomework } from '@service/school/works/works'
import { questionOf, type WordDetails } from './homework'
import { wordGrader, wordWorks } from './records'
import { asked, wordsAsked } from './verdicts'

export const wordIntake: Intake = {
  works: wordWorks,
  begin(call, given, handIns) {
    const { state, clock } = call
    const homework = given as Homework<WordDetails>
    const { questionType } = homework.details
    const words = wordsAsked(questionType, questionOf(state, homework))
    const added = handIns.map(({ pupil, pages }) =>
      wordWorks(state).add({
        ...forHomework(clock, homework, pupil),
        status: 'Uploaded',
        quesType: questionType,
        userImgAnswerList: pages,
        words: asked(words),
      }),
    )
    gradeOneByOne(call, added, wordGrader)
  },
}
