import { day, localDate } from '@service/core/clock'
import { daysAgo, defineSample } from '@service/core/samples'
import type { SchoolClass } from '@service/school/classes'
import { givenTo, handedIn, sampleClasses } from '@service/school/samples'
import { checkins, checkinWorks } from './homework'

interface SampleCheckin {
  name: string
  /** Days since it was created. */
  age: number
  /** In days from now. */
  start: number
  days: number
  /** How many pupils checked in on the latest day that has opened. */
  submitted?: number
}

export const sampleCheckins = defineSample((context) => {
  const { sunflowers, poplars, fifthGrade } = sampleClasses(context)

  function add(schoolClass: SchoolClass, { name, age, start, days, submitted = 0 }: SampleCheckin) {
    const dateIn = (offset: number) => localDate(context.clock.now() + offset * day)
    const dates = Array.from({ length: days }, (_, index) => dateIn(start + index))
    const fields = { ...givenTo(schoolClass), name, details: { dates } }
    const checkin = checkins.add(daysAgo(context, age), fields)
    const latestDay = Math.min(0, start + days - 1)
    for (const place of handedIn(daysAgo(context, -latestDay), checkin, submitted)) {
      checkinWorks(context.state).add({ ...place, status: 'Submitted', date: dateIn(latestDay) })
    }
    return checkin
  }

  return {
    notStarted: add(poplars, { name: '每天一个好句子', age: 0.8, start: 3, days: 14 }),
    running: add(sunflowers, {
      name: '21天晨读打卡',
      age: 2.6,
      start: -2,
      days: 21,
      submitted: 35,
    }),
    finished: add(fifthGrade, {
      name: '一周阅读打卡',
      age: 40,
      start: -39,
      days: 7,
      submitted: 33,
    }),
  }
})
