/*
 * Builds four sample check-in tasks for three classes and fills their opened days with pupils'
 * work. A task is created on a clock set back by its age, while its dates are counted from the
 * present clock. Each opened day goes through `fillDay`, which hands work in through `checkIn` on
 * clocks fixed at past times, and `review` then writes marks and comments straight into some of
 * that work.
 */
import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import { day, localDate, localTime, minute } from '@service/core/clock'
import { daysAgo, defineSample } from '@service/core/samples'
import type { Context } from '@service/core/service'
import { pupilsOf, type SchoolClass } from '@service/school/classes'
import { givenTo, sampleClasses } from '@service/school/samples'
import { answerTo, sampleFile } from '@service/school/simulatedPupils'
import { checkIn } from './handIns'
import {
  addCheckin,
  openedDaysOf,
  type Checkin,
  type CheckinWork,
  type StoredDay,
} from './homework'
import { dateAfter } from './schedule'

interface SampleCheckin {
  name: string
  description: string
  /** Days since it was created. */
  age: number
  /** In days from now. */
  start: number
  days: number
  /** How many pupils check in on each day. */
  submitted?: number
  /**
   * Tasks that share this id are listed as each other's class tabs.
   */
  publicationId?: string
}

export const sampleCheckins = defineSample((context) => {
  const { state } = context
  const { sunflowers, poplars, fifthGrade } = sampleClasses(context)
  const attachments: AttachFile[] = [
    { type: 'IMAGE', url: sampleFile(state, 'IMAGE', 1).url, name: '朗读短文.jpg' },
    { type: 'AUDIO', url: sampleFile(state, 'AUDIO').url, name: '示范朗读' },
  ]

  function add(schoolClass: SchoolClass, sample: SampleCheckin) {
    const { age, start, days, submitted = 0, ...fields } = sample
    // The dates are consecutive: `start` -2 with `days` 21 runs from two days ago to 18 days
    // ahead.
    const checkin = addCheckin(daysAgo(context, age), {
      ...givenTo(schoolClass),
      ...fields,
      attachments,
      dates: Array.from({ length: days }, (_, index) =>
        localDate(context.clock.now() + (start + index) * day),
      ),
    })
    const opened = openedDaysOf(context, checkin)
    // The last argument counts down to 0 for the latest opened day, so three opened days get 2, 1
    // and 0.
    opened.forEach((scheduled, index) =>
      fillDay(context, checkin, scheduled, submitted, opened.length - 1 - index),
    )
    return checkin
  }

  // Spread into two tasks, so `newId` runs once and both carry the same publication id.
  const reading = {
    name: '21天晨读打卡',
    description: '每天早上大声朗读十分钟，或者给家人讲一个成语故事。',
    age: 2.6,
    start: -2,
    days: 21,
    publicationId: state.newId(),
  }
  const running = add(sunflowers, { ...reading, submitted: 35 })
  // The task was changed after its first day had opened.
  running.details.days[0].requirement = {
    ...running.details,
    description: '朗读《观潮》第一段。',
    attachments: [attachments[0]],
  }

  return {
    notStarted: add(poplars, {
      name: '每天一个好句子',
      description: '摘抄一个好句子，写一写好在哪里。',
      age: 0.8,
      start: 3,
      days: 14,
    }),
    running,
    /** Was published together with `running`. */
    runningElsewhere: add(poplars, { ...reading, submitted: 20 }),
    finished: add(fifthGrade, {
      name: '一周阅读打卡',
      description: '读课外书二十分钟，说说读到了什么。',
      age: 40,
      start: -39,
      days: 7,
      submitted: 33,
    }),
  }
})

/** On each day others are missing; on all but the latest, one pupil was late. */
function fillDay(
  context: Context,
  checkin: Checkin,
  scheduled: StoredDay,
  submitted: number,
  daysBefore: number,
) {
  const { state, clock } = context
  const now = localTime(clock.now())
  // The clock stands still at the given time, or at the present if that time is still to come. The
  // state is shared, so work handed in through this context lands in the same data.
  const at = (time: string): Context => {
    const past = new Date(time > now ? now : time).getTime()
    return { state, clock: { ...clock, now: () => past } }
  }
  const roster = pupilsOf(state, checkin.classId)
  // Shifts the roster by five pupils for each day back, which changes who falls beyond
  // `submitted`. With 42 pupils and 35 submitting, indexes 35 to 41 are missing on the latest day,
  // and 3 to 9 two days earlier.
  const pupils = roster.map((_, index) => roster[(index + daysBefore * 5) % roster.length])

  pupils.slice(0, submitted).forEach((pupil, position) => {
    // With 35 submitting, the first did so 35 minutes ago and the last one minute ago.
    const justNow = localTime(clock.now() - (submitted - position) * minute)
    // The position becomes the minute, so `submitted` must not exceed 60.
    const evening = `${scheduled.date} 19:${String(position).padStart(2, '0')}:00`
    const time = daysBefore ? evening : justNow
    const answer = answerTo(state, checkin.details.submitType, position)
    // Shortly after midnight, `justNow` can fall on the day before; the opening time is then used
    // instead.
    const handedIn = at(time > scheduled.openTime ? time : scheduled.openTime)
    const work = checkIn(handedIn, checkin, scheduled, pupil, answer)
    const nextMorning = at(`${dateAfter(scheduled.date)} 08:00:00`)
    if (position < (daysBefore ? 20 : 6)) review(nextMorning, work, position)
  })
  // The first pupil after those who submitted; undefined if the whole roster did, and then nobody
  // is late.
  const late = pupils.at(submitted)
  if (daysBefore && late) {
    const answer = answerTo(state, 'AUDIO', 0)
    checkIn(at(`${dateAfter(scheduled.date)} 07:30:00`), checkin, scheduled, late, answer)
  }
}

const reviews = [
  { score: 'A+', isExcellent: true, text: '读得响亮又流利，真棒！' },
  { score: 'A', text: '' },
  { score: '', text: '坚持得很好，注意停顿。' },
  { score: 'B', text: '声音可以再大一些。' },
]

/** The teacher has marked and commented on it; some comments have a picture, one that alone. */
function review({ state, clock }: Context, work: CheckinWork, position: number) {
  const { text, ...marks } = reviews[position % reviews.length]
  Object.assign(work, marks)
  if (position % 8 === 0) work.markedFiles = [sampleFile(state, 'IMAGE', position + 1)]
  // Position 1 has no text but still gets a comment, holding just a picture; positions 5, 9, 13
  // and 17 keep their score without a comment.
  if (!text && position > 4) return
  const { url } = sampleFile(state, 'IMAGE', 2)
  work.comments.push({
    id: state.newId(),
    createTime: localTime(clock.now()),
    content: { content: text, attachFiles: position % 2 ? [{ type: 'IMAGE', url }] : [] },
  })
}
