/*
 * Stores handed-in pages as works and decides when they are graded. `gradeWhenReady` grades at
 * once, unless the reference answer is still being analysed; then it parks the works as
 * `WaitingTemplate`. `gradeWaiting` runs when the analysis is over and finds the parked works by
 * that status and the answer's id.
 */
import type { ReferenceAnswer } from '@/api/smartGrading/referenceAnswers'
import type { ScoreSetting } from '@/api/smartGrading/smartHomework'
import type { JobContext } from '@service/core/service'
import { allHomework, type Homework } from '@service/school/homework/homework'
import { gradeOneByOne } from '@service/school/works/grading'
import type { Intake } from '@service/school/works/intake'
import { forHomework } from '@service/school/works/works'
import { answerOf, type SmartDetails } from './homework'
import { smartGrader, smartWorks, type SmartWork } from './records'

export const smartIntake: Intake<SmartWork> = {
  works: smartWorks,
  // The score setting is copied into the work, and the grader reads it there, not from the
  // homework. A subject other than 英语, even a missing one, counts as Chinese.
  add({ state, clock }, given, { pupil, pages }) {
    const homework = given as Homework<SmartDetails>
    return smartWorks(state).add({
      ...forHomework(clock, homework, pupil),
      status: 'Uploaded',
      subject: homework.details.subject === '英语' ? 'English' : 'Chinese',
      ...gradingOf(homework),
      userImgAnswerList: pages,
    })
  },
  pagesOf: ({ userImgAnswerList }) => userImgAnswerList,
  grade(call, homework, works) {
    gradeWhenReady(call, answerOf(call.state, homework as Homework<SmartDetails>), works)
  },
}

/** How the homework has its works graded. */
export const gradingOf = ({ settings }: Homework) => ({
  scoreSetting: (settings.scoreSetting ?? 'REFERENCE_SCORE') as ScoreSetting,
  isExcellentWhenFull: settings.autoExcellentOnFullScore !== false,
})

/** Works wait while the service still reads the reference answer: see `gradeWaiting`. */
export function gradeWhenReady(
  context: JobContext,
  answer: ReferenceAnswer | undefined,
  works: SmartWork[],
) {
  // Only `Analysis` holds works back: they are graded without a reference answer too, and after a
  // failed analysis.
  if (answer?.analysisStatus !== 'Analysis') return gradeOneByOne(context, works, smartGrader)
  for (const work of works) {
    work.status = 'WaitingTemplate'
    // On a regrade the old result would otherwise stay beside the waiting status.
    delete work.correctResult
  }
}

/** Grades what was handed in while the service was reading this reference answer. */
export function gradeWaiting(context: JobContext, questionId: string) {
  const waiting = smartWorks(context.state).filter((work) => {
    const homework = allHomework(context.state).get(work.homeworkId)
    // Homework that is found decides with its current `questionId`; the work's own id counts only
    // without one.
    const { questionId: ownId } = homework ? (homework.details as SmartDetails) : work
    return work.status === 'WaitingTemplate' && ownId === questionId
  })
  gradeOneByOne(context, waiting, smartGrader)
}
