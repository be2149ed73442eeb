import type { AttachFile } from '@/api/smartGrading/referenceAnswers'
import { sampleAttachments } from '@service/areas/smartHomework/sampleAttachments'
import { day, localDate } from '@service/core/clock'
import { daysAgo, defineSample } from '@service/core/samples'
import type { Context } from '@service/core/service'
import type { SchoolClass } from '@service/school/classes'
import { givenTo, handedIn, sampleClasses } from '@service/school/samples'
import { addCheckin, checkinWorks, newSubmission, type Checkin, type StoredDay } from './homework'

interface SampleCheckin {
  name: string
  /** Days since it was created. */
  age: number
  /** In days from now. */
  start: number
  days: number
  /** How many pupils checked in on the latest day that has opened. */
  submitted?: number
  publicationId?: string
}

export const sampleCheckins = defineSample((context) => {
  const { state } = context
  const { sunflowers, poplars, fifthGrade } = sampleClasses(context)
  const attachments = sampleAttachments(state, '晨读\n今天我读了《观潮》，读得又响亮又流利。')

  function add(schoolClass: SchoolClass, sample: SampleCheckin) {
    const { name, age, start, days, submitted = 0, publicationId } = sample
    const dates = Array.from({ length: days }, (_, index) =>
      localDate(context.clock.now() + (start + index) * day),
    )
    const checkin = addCheckin(daysAgo(context, age), {
      ...givenTo(schoolClass),
      name,
      dates,
      description: '大声朗读课文十分钟，把最喜欢的一段录下来。',
      attachments: attachments.slice(0, 2),
      ...(publicationId && { publicationId }),
    })
    const latest = Math.min(days - 1, -start)
    checkin.details.days.slice(0, Math.max(0, latest + 1)).forEach((scheduled, index) => {
      // Some more pupils took part in the beginning.
      const count = Math.min(submitted + latest - index, submitted + 3)
      checkIn(daysAgo(context, -(start + index)), checkin, scheduled, count, attachments)
    })
    return checkin
  }

  const publicationId = state.newId()
  const reading = { name: '21天晨读打卡', age: 2.6, start: -2, days: 21, publicationId }
  return {
    notStarted: add(poplars, { name: '每天一个好句子', age: 0.8, start: 3, days: 14 }),
    running: add(sunflowers, { ...reading, submitted: 35 }),
    /** Was published together with `running`. */
    runningElsewhere: add(poplars, { ...reading, submitted: 20 }),
    finished: add(fifthGrade, {
      name: '一周阅读打卡',
      age: 40,
      start: -39,
      days: 7,
      submitted: 33,
    }),
  }
})

const texts = ['今天读了《观潮》第二段。', '我读了十五分钟，爸爸听了。', '']

/** The first pupils check in, each in another way; some of them late, some with a comment. */
function checkIn(
  context: Context,
  checkin: Checkin,
  scheduled: StoredDay,
  count: number,
  [picture, voice, video, document]: AttachFile[],
) {
  const handIns: AttachFile[][] = [
    [picture],
    [voice],
    [picture, picture, voice],
    [],
    [video],
    [document],
  ]
  handedIn(context, checkin, count).forEach((place, index) => {
    checkinWorks(context.state).add({
      ...newSubmission(place, scheduled),
      content: texts[index % texts.length] || (index % handIns.length === 3 ? '已完成' : ''),
      attachments: handIns[index % handIns.length],
    })
  })
}
