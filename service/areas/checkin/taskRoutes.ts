/*
 * Serves the routes with which teachers read, preview, create and change check-in tasks. Request
 * bodies pass through `readTask` and `readSchedule`, which refuse bad input before anything is
 * stored, and `arrange` turns the schedule into dated days. Preview and update share `arrange`, so
 * both place the days by the same rules. A change must leave opened days as they were: their old
 * requirement is copied onto them before the task's details are overwritten.
 */
import type { CheckinDay } from '@/api/checkin/checkinRecords'
import type {
  CheckinScheduleRequest,
  CheckinSubmitType,
  CheckinTask,
  CheckinTaskBody,
} from '@/api/checkin/checkinTasks'
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import { localTime } from '@service/core/clock'
import type { Fields } from '@service/core/http/declaredCalls'
import { listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import type { Context, Service } from '@service/core/service'
import { classes, labelOfClass, pupilsOf } from '@service/school/classes'
import { readClasses, readPublishParams } from '@service/school/homework/publishing'
import { route, type TeacherCall } from '@service/school/route'
import { attachmentsWithHost } from '@service/school/works/attachments'
import { awaitCheckins } from './handIns'
import {
  addCheckin,
  checkins,
  openedDaysOf,
  requirementOn,
  summaryOf,
  worksOn,
  type Checkin,
  type StoredDay,
} from './homework'
import {
  dateAfter,
  deadlineOf,
  lateDeadlineOf,
  mostDays,
  scheduleDates,
  stateOfDay,
  type ScheduledDate,
} from './schedule'

const path = '/user/checkin/task'

export const taskRoutes = [
  route('GET', `${path}/detail/:checkInId`, (call) =>
    toTask(call, checkins.find(call, call.params.checkInId)),
  ),

  route('GET', `${path}/day/list/:checkInId`, (call) => {
    const checkin = checkins.find(call, call.params.checkInId)
    return checkin.details.days.map((day) => toDay(call, checkin, day))
  }),

  route('POST', `${path}/schedule/preview`, (call) => {
    // Without an id this previews a new task, and the answer is just its end date.
    const id = text(call.body.checkInId)
    const checkin = id ? checkins.find(call, id) : undefined
    const schedule = readSchedule(call.body)
    const days = arrange(call, schedule, checkin)
    // There is a last day, because `readSchedule` insists on at least one target day.
    const endDate = days.at(-1)!.date
    if (!checkin) return { endDate }
    // The preview does not refuse a target below the opened days, as the update does. With three
    // opened and a target of two, the remaining days are held at 0 and the end date is that of the
    // last opened day.
    const openedDays = openedDaysOf(call, checkin).length
    const { targetDays } = schedule
    return {
      endDate,
      targetDays,
      openedDays,
      remainingDays: Math.max(0, targetDays - openedDays),
      oldEndDate: checkin.details.days.at(-1)!.date,
    }
  }),

  /** Creates one task for each class. */
  route('POST', `${path}/create`, (call) => {
    const chosen = readClasses(call, call.body.classIds)
    const { schedule, title: name, ...rules } = readTask(call.body)
    const publishTime = schedule.publishTime ?? localTime(call.clock.now())
    // Worked out once for all chosen classes, so their tasks get the same dates and the same
    // publication id, by which `toTask` finds them again.
    const shared = {
      ...rules,
      name,
      publishTime,
      creatorId: call.teacher.id,
      publicationId: call.state.newId(),
      weekdays: schedule.weekdays,
      dates: arrange(call, schedule),
    }
    return chosen.map(({ id: classId }) => {
      const checkin = addCheckin(call, { ...shared, classId })
      awaitCheckins(call, checkin)
      return { checkInId: checkin.id }
    })
  }),

  /** The days that have opened keep their dates and their requirement. */
  route('PUT', `${path}/update/:checkInId`, (call) => {
    const checkin = checkins.find(call, call.params.checkInId)
    const { details } = checkin
    // Guards against two editors overwriting each other. A missing version counts as null, and
    // each update turns null into 1, 1 into 2 and so on, so whoever still holds the earlier
    // version gets a 409.
    if ((call.body.version ?? null) !== details.version) {
      throw new Refusal(409, '打卡任务已被修改，请返回后重新编辑')
    }
    const { schedule, title, ...rules } = readTask(call.body)
    const opened = openedDaysOf(call, checkin)
    // The target includes the days that have already opened.
    if (schedule.targetDays < opened.length) {
      throw new Refusal(400, `打卡次数不能少于已开放的 ${opened.length} 次`)
    }
    const days = arrange(call, schedule, checkin)
    // These are still the old values; they must be read before `Object.assign` replaces them
    // below.
    const { description, submitType, attachments, allowLateSubmit, enablePetReward } = details
    for (const day of opened) {
      // A day that kept a requirement from an earlier change retains it. The others get the rules
      // that applied until now, since without a copy they would follow the changed task.
      day.requirement ??= {
        description,
        submitType,
        attachments,
        allowLateSubmit,
        enablePetReward,
      }
    }
    checkin.name = title
    // Once a day has opened, the publish time stays as it is.
    if (!opened.length) checkin.publishTime = schedule.publishTime ?? localTime(call.clock.now())
    // Relies on `arrange` listing the opened days first, in order. With three opened, indexes 0 to
    // 2 reuse the stored days with their ids and requirements, and later ones become new days with
    // new ids, even where the date is unchanged.
    Object.assign(details, rules, {
      version: (details.version ?? 0) + 1,
      weekdays: schedule.weekdays,
      days: days.map((day, index) => opened[index] ?? { ...day, id: call.state.newId() }),
    })
  }),
]

function toTask(call: TeacherCall, checkin: Checkin): CheckinTask {
  // Takes `publicationId` and `days` out of the spread below, so neither reaches the answer.
  const { publicationId, days, attachments, ...details } = checkin.details
  const nameOf = ({ classId }: Checkin) => labelOfClass(classes(call.state).get(classId)!)
  // Limited to tasks this teacher may see, so a class published at the same time can be absent
  // from the tabs.
  const publishedTogether = checkins
    .visibleTo(call)
    .filter((other) => other.details.publicationId === publicationId)
  return {
    ...details,
    ...summaryOf(call, checkin),
    id: checkin.id,
    targetDays: days.length,
    attachments: attachmentsWithHost(call, attachments),
    className: nameOf(checkin),
    classTabs: publishedTogether.map((other) => ({
      checkInId: other.id,
      className: nameOf(other),
    })),
  }
}

export function toDay(
  call: Context & Pick<Service, 'urlOf'>,
  checkin: Checkin,
  day: StoredDay,
): CheckinDay {
  const { description, submitType, allowLateSubmit } = requirementOn(checkin, day)
  const works = worksOn(call.state, day)
  const roster = pupilsOf(call.state, checkin.classId)
  // Counts pupils of the present roster, not works. A pupil who has left is not counted, and the
  // two counts add up to the roster's size.
  const submittedCount = roster.filter(({ id }) => works.some((work) => work.pupilId === id)).length
  return {
    id: day.id,
    checkinDate: day.date,
    openTime: day.openTime,
    deadlineTime: deadlineOf(day.date),
    lateDeadlineTime: allowLateSubmit ? lateDeadlineOf(day.date) : null,
    description,
    attachments: attachmentsWithHost(call, day.requirement?.attachments ?? []),
    submitType,
    submitAction: stateOfDay(day, allowLateSubmit, localTime(call.clock.now())),
    dayIndex: checkin.details.days.indexOf(day) + 1,
    submittedCount,
    notSubmittedCount: roster.length - submittedCount,
  }
}

type Schedule = ReturnType<typeof readSchedule>

function readSchedule(body: Fields<Omit<CheckinScheduleRequest, 'checkInId'>>) {
  const targetDays = Number(body.targetDays)
  // A missing or non-numeric value becomes NaN and is refused here too.
  if (!Number.isInteger(targetDays) || targetDays < 1) throw new Refusal(400, '请设置打卡天数')
  if (targetDays > mostDays) throw new Refusal(400, `打卡天数最多${mostDays}天`)
  const weekdays = listOf(body.weekdays).map(Number)
  // `scheduleDates` steps forward until it has enough days. With no valid weekday it would never
  // find one and never return.
  if (!weekdays.length || weekdays.some((weekday) => ![1, 2, 3, 4, 5, 6, 7].includes(weekday))) {
    throw new Refusal(400, '请至少选择一个打卡的星期')
  }
  // Only the publish time matters here; the reader's other parameters are passed as null.
  const { publishTime } = readPublishParams({
    publishTime: body.publishTime,
    deadline: null,
    remindTime: null,
    settings: null,
  })
  return { targetDays, weekdays, publishTime }
}

/** The days of a new task, or those that a changed one will have: the opened days stay. */
function arrange(
  call: TeacherCall,
  { targetDays, weekdays, publishTime }: Schedule,
  checkin?: Checkin,
): ScheduledDate[] {
  const opened = checkin ? openedDaysOf(call, checkin) : []
  const now = localTime(call.clock.now())
  // Once days have opened, the publish time no longer counts and planning resumes the day after
  // the last of them. If that was 2026-03-04, it resumes at 2026-03-05 00:00:00, so no date occurs
  // twice.
  const earliest = opened.length ? `${dateAfter(opened.at(-1)!.date)} 00:00:00` : publishTime
  // A publish time that is missing or already past gives way to the present.
  const start = earliest && earliest > now ? earliest : now
  // With 21 target days and three opened, 18 are added; if none remain, the opened days are
  // returned alone.
  return [...opened, ...scheduleDates(start, weekdays, targetDays - opened.length)]
}

/**
 * Typed as a record so that the compiler demands an entry for each submit type, which keeps the
 * check at run time in step with the type.
 */
const submitTypes: Record<CheckinSubmitType, true> = {
  IMAGE: true,
  VIDEO: true,
  AUDIO: true,
  ELECTRONIC_FILE: true,
  SIGNATURE: true,
  UNLIMITED: true,
}

function readTask(body: Fields<CheckinTaskBody>) {
  const title = text(body.title).trim()
  if (!title) throw new Refusal(400, '请输入打卡名称')
  const submitType = text(body.submitType)
  // `hasOwn` ignores inherited names, so a value such as "toString" is refused.
  if (!Object.hasOwn(submitTypes, submitType)) throw new Refusal(400, '请选择打卡方式')
  const reminderTime = text(body.reminderTime) || null
  if (reminderTime && !/^\d\d:\d\d$/.test(reminderTime)) throw new Refusal(400, '时间格式不正确')
  return {
    schedule: readSchedule(body),
    title,
    description: text(body.description),
    submitType: submitType as CheckinSubmitType,
    attachments: listOf(body.attachments) as AttachFile[],
    allowLateSubmit: body.allowLateSubmit === true,
    enablePetReward: body.enablePetReward === true,
    enableRank: body.enableRank === true,
    reminderTime,
  }
}
