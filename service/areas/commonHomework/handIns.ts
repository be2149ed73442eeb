/*
 * Lets simulated pupils hand in common homework. awaitHandIns collects the pupils without a work
 * and passes them to letPupilsHandIn with a callback, which checks the current state of the
 * homework for each pupil before handIn stores a work.
 */
import { allHomework, isPublished, type Homework } from '@service/school/homework/homework'
import type { Context } from '@service/core/service'
import type { Pupil } from '@service/school/classes'
import { answerTo, letPupilsHandIn, type PupilAnswer } from '@service/school/simulatedPupils'
import { worksByPupil } from '@service/school/works/intake'
import { forHomework, worksIn } from '@service/school/works/works'
import { localTime } from '@service/core/clock'
import type { CommonDetails } from './homework'
import { commonWorks } from './records'

export const hasHandedIn = ({ state }: Pick<Context, 'state'>, { id }: Homework, pupil: Pupil) =>
  worksIn(state, commonWorks, { homeworkId: id }).some(({ pupilId }) => pupilId === pupil.id)

export const handIn = (
  { state, clock }: Context,
  homework: Homework,
  pupil: Pupil,
  answer: PupilAnswer,
) =>
  commonWorks(state).add({
    ...forHomework(clock, homework, pupil),
    status: 'Submitted',
    ...answer,
  })

/** Those of its pupils who haven't handed in yet do so, once it is published. */
export function awaitHandIns(context: Context, given: Homework<CommonDetails>, pause?: number) {
  const { state, clock } = context
  const missing = worksByPupil(state, given, commonWorks).filter(({ work }) => !work)

  function handInNext(pupil: Pupil, position: number) {
    // Fetched again for each pupil, because the homework may have been edited or deleted since
    // awaitHandIns was called.
    const homework = allHomework(state).get(given.id) as Homework<CommonDetails> | undefined
    // Tested before publication, so closed homework gives "stop" even if it isn't published yet.
    if (!homework || isClosed(homework, localTime(clock.now()))) return 'stop'
    if (!isPublished(clock, homework)) return 'wait'
    // The pupil may have handed in since the list was made; this keeps a second work from being
    // added.
    if (hasHandedIn(context, homework, pupil)) return
    handIn(context, homework, pupil, answerTo(state, homework.details.submitType, position))
  }
  const pupils = missing.map(({ pupil }) => pupil)
  letPupilsHandIn(context, pupils, handInNext, pause)
}

/** What is done without the app, or on paper, is never handed in. */
function isClosed({ deadline, settings, details }: Homework<CommonDetails>, now: string) {
  // Times are compared as text, which works only while both have the same format with the larger
  // units first. Homework without a deadline is never late, nor is it at the very moment of its
  // deadline.
  const isLate = deadline !== null && deadline < now
  return (
    ['NO_ONLINE', 'ONSITE_CHECK'].includes(details.submitType) ||
    (isLate && !settings.allowResubmit)
  )
}
