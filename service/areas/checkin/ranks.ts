/*
 * Tells how often the pupils of a class have checked in for a task, as a ranking of the class or
 * as the record of one pupil day by day. Both start from the days that have opened so far, so days
 * to come lower nobody's rate.
 */
import type { CheckinRankEntry } from '@/api/checkin/checkinRanks'
import { localDate } from '@service/core/clock'
import type { Context } from '@service/core/service'
import { pupilsOf } from '@service/school/classes'
import { findPupil } from '@service/school/works/intake'
import { route } from '@service/school/route'
import { checkins, openedDaysOf, worksOn, type Checkin } from './homework'
import { dateAfter, weekdayOf } from './schedule'
import { isCommented } from './submissions'

const path = '/user/checkin/rank'

export const rankRoutes = [
  route('GET', `${path}/list/:checkInId`, (call) => {
    const checkin = checkins.find(call, call.params.checkInId)
    const today = localDate(call.clock.now())
    // On day 3 of the week, 1 - 3 goes two days back, and on day 7 it goes six.
    const monday = dateAfter(today, 1 - weekdayOf(today))
    const opened = openedDaysOf(call, checkin).filter(
      ({ date }) => call.query.week !== 'true' || date >= monday,
    )
    return { openedDays: opened.length, list: rank(call, checkin, opened) }
  }),

  route('GET', `${path}/student/:checkInId/:studentId`, (call) => {
    const checkin = checkins.find(call, call.params.checkInId)
    const pupil = findPupil(call, checkin, call.params.studentId)
    return openedDaysOf(call, checkin).map((day) => {
      // On a day without a check-in the work's fields are undefined, and JSON leaves them out.
      const work = worksOn(call.state, day).find(({ pupilId }) => pupilId === pupil.id)
      return {
        checkInDayId: day.id,
        checkinDate: day.date,
        checkInSubmissionId: work?.id,
        isLate: work?.isLate,
        isExcellent: work?.isExcellent,
        isCommented: work && isCommented(work),
      }
    })
  }),
]

/** Pupils with the same number of days share a place, and the next place is left out. */
function rank(
  { state }: Context,
  { classId }: Checkin,
  opened: ReturnType<typeof openedDaysOf>,
): CheckinRankEntry[] {
  // Without an opened day the rate would be 0 / 0.
  if (!opened.length) return []
  const works = opened.flatMap((day) => worksOn(state, day))
  const entries = pupilsOf(state, classId).map(({ id, name, studentNo }) => {
    // Works are counted, not days, which relies on a pupil having at most one work for a day. Late
    // ones and those entered by the teacher count in full.
    const completedDays = works.filter(({ pupilId }) => pupilId === id).length
    const rate = `${Math.round((completedDays / opened.length) * 100)}%`
    return { studentId: id, studentName: name, studentNo, completedDays, rate }
  })
  const sorted = entries.sort((one, other) => other.completedDays - one.completedDays)
  // The first entry with the same count gives the place, which needs the sorted order: counts of
  // 2, 1, 1, 0 become places 1, 2, 2, 4.
  return sorted.map((entry) => ({
    rank: sorted.findIndex(({ completedDays }) => completedDays === entry.completedDays) + 1,
    ...entry,
  }))
}
