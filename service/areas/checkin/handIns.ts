/*
 * Stores check-ins from pupils, from the teacher in a pupil's place, and from the simulated
 * pupils. awaitCheckins queues the class once for each possible day and, at each turn, looks at
 * the task as it is by then before it calls checkIn. checkIn doesn't test whether the day is open
 * or the pupil already has a work on it; that is left to its callers.
 */
import { localTime } from '@service/core/clock'
import type { Context } from '@service/core/service'
import { pupilsOf, type Pupil } from '@service/school/classes'
import { allHomework } from '@service/school/homework/homework'
import { answerTo, letPupilsHandIn, type PupilAnswer } from '@service/school/simulatedPupils'
import { forHomework } from '@service/school/works/works'
import {
  checkinWorks,
  requirementOn,
  worksOn,
  type Checkin,
  type CheckinWork,
  type StoredDay,
} from './homework'
import { deadlineOf, mostDays, stateOfDay } from './schedule'

const noAnswer: PupilAnswer = { content: '', files: [] }

/** A pupil checks in on a day, or the teacher does it in the pupil's place. */
export function checkIn(
  { state, clock }: Context,
  checkin: Checkin,
  day: StoredDay,
  pupil: Pupil,
  { content, files }: PupilAnswer = noAnswer,
  source: CheckinWork['source'] = 'STUDENT',
): CheckinWork {
  // One createTime serves for both the lateness and lastSubmitTime, so they can't disagree. A
  // check-in by the teacher is not late, whatever the time.
  const place = forHomework(clock, checkin, pupil)
  return checkinWorks(state).add({
    ...place,
    status: 'Submitted',
    dayId: day.id,
    source,
    isLate: source === 'STUDENT' && place.createTime > deadlineOf(day.date),
    isExcellent: false,
    score: '',
    lastSubmitTime: place.createTime,
    content,
    attachments: files,
    comments: [],
  })
}

/** The pupils check in one after another, on each of the days. */
export function awaitCheckins(context: Context, { id, classId }: Checkin) {
  const { state, clock } = context
  // The roster is read once, so a position tells both the day and the pupil: with 42 pupils,
  // position 85 is 2 × 42 + 1, the second pupil on the third day.
  const pupils = pupilsOf(state, classId)
  // The task may become longer.
  const everyDay = Array.from({ length: mostDays }, () => pupils).flat()
  letPupilsHandIn(context, everyDay, (pupil, position) => {
    // A change may have replaced the days.
    const checkin = allHomework(state).get(id) as Checkin | undefined
    const day = checkin?.details.days[Math.floor(position / pupils.length)]
    if (!checkin || !day) return 'stop'
    const { submitType, allowLateSubmit } = requirementOn(checkin, day)
    const dayState = stateOfDay(day, allowLateSubmit, localTime(clock.now()))
    if (dayState === 'NOT_OPEN') return 'wait'
    // The teacher may have checked the pupil in meanwhile, and a second work for the day would
    // count twice in the ranks.
    if (dayState === 'CLOSED' || worksOn(state, day).some((work) => work.pupilId === pupil.id))
      return
    checkIn(context, checkin, day, pupil, answerTo(state, submitType, position))
  })
}
