import { localDate } from '@service/core/clock'
import type { State } from '@service/core/state'
import { cardFields, countPupils } from '@service/school/homework/cards'
import type { Homework } from '@service/school/homework/homework'
import { defineHomeworkKind } from '@service/school/homework/kinds'
import { taskKind } from '@service/school/taskTypes'
import { defineWorks, worksIn, type Work } from '@service/school/works/works'

export interface CheckinDetails {
  /** The scheduled days in order, at least one: 2026-03-05. */
  dates: string[]
}

/** What a pupil handed in on one of the scheduled days. */
export interface CheckinWork extends Work {
  date: string
}

export const checkinWorks = defineWorks<CheckinWork>()

export const checkins = defineHomeworkKind<CheckinDetails>({
  name: 'Checkin',
  dataType: taskKind.checkin,
  label: '打卡任务',
  order: 80,
  isOptIn: true,
  deletePath: '/user/checkin/task/:id',
  toCard({ state, clock }, checkin) {
    const { dates } = checkin.details
    const today = localDate(clock.now())
    const opened = dates.filter((date) => date <= today)
    const endDate = dates.at(-1)!
    return {
      checkinInfo: {
        ...cardFields(state, checkin),
        ...latestDayCounts(state, checkin, opened.at(-1)),
        title: checkin.name,
        status: !opened.length ? 'NOT_STARTED' : today > endDate ? 'FINISHED' : 'IN_PROGRESS',
        publishTime: checkin.publishTime ?? checkin.createTime,
        openedDays: opened.length,
        scheduledDays: dates.length,
        startDate: dates[0],
        endDate,
      },
    }
  },
})

function latestDayCounts(state: State, { id, classId }: Homework, latestDate?: string) {
  if (!latestDate) return {}
  const works = worksIn(state, checkinWorks, { homeworkId: id })
  const ofLatestDay = works.filter(({ date }) => date === latestDate)
  const { count, total, rate } = countPupils(state, classId, ofLatestDay)
  return { latestDayTotal: total, latestDaySubmitted: count, latestDayRate: rate }
}
