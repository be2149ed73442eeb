import type { CheckinSubmitType } from '@/api/checkin/checkinTasks'
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import { localTime } from '@service/core/clock'
import { Refusal } from '@service/core/http/refusal'
import type { Context } from '@service/core/service'
import type { State } from '@service/core/state'
import { cardFields, countPupils } from '@service/school/homework/cards'
import type { Homework } from '@service/school/homework/homework'
import { defineHomeworkKind, type NewHomework } from '@service/school/homework/kinds'
import type { PupilFile } from '@service/school/simulatedPupils'
import { taskKind } from '@service/school/taskTypes'
import type { TeacherContext } from '@service/school/teachers'
import { defineWorks, type Work } from '@service/school/works/works'
import { deadlineOf, openingOn, type ScheduledDate } from './schedule'

/** What pupils have to do on a day. */
export interface Requirement {
  description: string
  submitType: CheckinSubmitType
  attachments: AttachFile[]
  allowLateSubmit: boolean
  enablePetReward: boolean
}

export interface StoredDay extends ScheduledDate {
  id: string
  /** Set when the task's requirement changes after the day has opened: the day keeps its own. */
  requirement?: Requirement
}

export interface CheckinDetails extends Requirement {
  /** The tasks that were published together, one for each class, have the same. */
  publicationId: string
  version: number | null
  weekdays: number[]
  enableRank: boolean
  /** 19:30 */
  reminderTime: string | null
  /** In order, at least one. */
  days: StoredDay[]
}

export type Checkin = Homework<CheckinDetails>

/** What a pupil handed in on one of the scheduled days. */
export interface CheckinWork extends Work {
  dayId: string
  source: 'STUDENT' | 'TEACHER'
  isLate: boolean
  isExcellent: boolean
  score: string
  lastSubmitTime: string
  content: string
  attachments: PupilFile[]
  /** The pictures with what was marked in them, once somebody has. */
  markedFiles?: PupilFile[]
  comments: Array<{
    id: string
    createTime: string
    content: { content: string; attachFiles: AttachFile[] }
  }>
}

export const checkinWorks = defineWorks<CheckinWork>()

export const checkins = defineHomeworkKind<CheckinDetails>({
  name: 'Checkin',
  dataType: taskKind.checkin,
  label: '打卡任务',
  order: 80,
  isOptIn: true,
  deletePath: '/user/checkin/task/:id',
  toCard: (context, checkin) => ({
    checkinInfo: { ...cardFields(context.state, checkin), ...summaryOf(context, checkin) },
  }),
})

const defaults: Omit<CheckinDetails, 'publicationId' | 'days'> = {
  version: 1,
  description: '',
  submitType: 'UNLIMITED',
  attachments: [],
  allowLateSubmit: true,
  enablePetReward: true,
  weekdays: [1, 2, 3, 4, 5, 6, 7],
  enableRank: false,
  reminderTime: null,
}

type NewCheckin = Omit<NewHomework<unknown>, 'details'> &
  Partial<Omit<CheckinDetails, 'days'>> & {
    /** At least one. */
    dates: Array<string | ScheduledDate>
  }

/** Gives one class a task on the given days. */
export function addCheckin(
  context: Context,
  { classId, creatorId, name, publishTime, dates, ...details }: NewCheckin,
): Checkin {
  const days = dates.map((date) => (typeof date === 'string' ? openingOn(date) : date))
  return checkins.add(context, {
    classId,
    creatorId,
    name,
    publishTime,
    details: {
      publicationId: context.state.newId(),
      ...structuredClone({ ...defaults, ...details }),
      days: days.map((day) => ({ ...day, id: context.state.newId() })),
    },
  })
}

export const openedDaysOf = ({ clock }: Context, { details }: Checkin) =>
  details.days.filter(({ openTime }) => openTime <= localTime(clock.now()))

/** What the card in a list and the task itself both tell. */
export function summaryOf(context: Context, checkin: Checkin) {
  const { days } = checkin.details
  const opened = openedDaysOf(context, checkin)
  const endDate = days.at(-1)!.date
  const hasEnded = localTime(context.clock.now()) > deadlineOf(endDate)
  return {
    ...latestDayCounts(context.state, checkin, opened.at(-1)),
    title: checkin.name,
    status: !opened.length
      ? ('NOT_STARTED' as const)
      : hasEnded
        ? ('FINISHED' as const)
        : ('IN_PROGRESS' as const),
    publishTime: checkin.publishTime ?? checkin.createTime,
    openedDays: opened.length,
    scheduledDays: days.length,
    startDate: days[0].date,
    endDate,
  }
}

function latestDayCounts(state: State, { classId }: Homework, latest?: StoredDay) {
  if (!latest) return {}
  const { count, total, rate } = countPupils(state, classId, worksOn(state, latest))
  return { latestDayTotal: total, latestDaySubmitted: count, latestDayRate: rate }
}

export const worksOn = (state: State, { id }: StoredDay) =>
  checkinWorks(state).filter(({ dayId }) => dayId === id)

export const requirementOn = ({ details }: Checkin, day: StoredDay): Requirement =>
  day.requirement ?? details

/** A day of a task in a class that the teacher owns or has joined. */
export function findDay(call: TeacherContext, dayId: string) {
  for (const checkin of checkins.visibleTo(call)) {
    const day = checkin.details.days.find(({ id }) => id === dayId)
    if (day) return { checkin, day }
  }
  throw new Refusal(1002, '打卡日不存在或已被删除')
}
