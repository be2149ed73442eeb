/*
 * Fills the service with four homeworks at different stages: open, scheduled, complete and closed.
 * For each, add creates the homework on a clock set back by its age, spreads the works over the
 * time since then and has review mark the earliest ones. A work's position decides its marks,
 * shape and attachments by remainder, so the samples come out the same each time and mix the
 * variants.
 */
import { daysAgo, defineSample } from '@service/core/samples'
import { localTime, minute } from '@service/core/clock'
import type { NewHomework } from '@service/school/homework/kinds'
import { givenTo, handedIn, inDays, sampleClasses } from '@service/school/samples'
import { answerTo, sampleFile } from '@service/school/simulatedPupils'
import { awaitHandIns } from './handIns'
import { commonHomework, noDetails, type CommonDetails } from './homework'
import { commonWorks, workComments, type CommonWork } from './records'

type SampleHomework = Omit<NewHomework<CommonDetails>, 'details'> & {
  details?: Partial<CommonDetails>
  /** Days until its deadline; below 0 once that has passed. */
  dueIn: number
}

/** What the teacher has said of a work; the marks are of every kind. */
const reviews: Array<Pick<CommonWork, 'score' | 'scoreMode' | 'isExcellent'> & { text: string }> = [
  { scoreMode: 'AB_SCORE', score: 'A+', isExcellent: true, text: '故事讲得绘声绘色，真棒！' },
  { scoreMode: 'QUALITY_SCORE', score: '良好', text: '内容完整，声音可以再大一些。' },
  { scoreMode: 'NUMERIC_SCORE', score: '95', isExcellent: true, text: '资料很丰富，排版也清楚。' },
  { scoreMode: 'AB_SCORE', score: '已阅', text: '请把故事的结尾补充完整。' },
]

/**
 * The undefined entry is the current shape. Positions 0, 1 and 2 give current, flat and text, then
 * it starts again; against the four reviews, the pairs repeat only after 12 works.
 */
const shapes = [undefined, 'flat', 'text'] as const

export const sampleCommonHomework = defineSample((context) => {
  const { sunflowers, poplars, fifthGrade } = sampleClasses(context)
  const { state } = context

  // Takes the age in days, then how many pupils have handed in and how many of those works are
  // reviewed. Reviewed works are the first positions, which are also the oldest.
  function add(age: number, sample: SampleHomework, submitted = 0, reviewed = 0) {
    const { details, dueIn, ...fields } = sample
    const homework = commonHomework.add(daysAgo(context, age), {
      ...fields,
      deadline: inDays(context, dueIn),
      details: { ...noDetails(), ...details },
    })
    const daysSinceDeadline = Math.max(0, -dueIn)
    handedIn(context, homework, submitted).forEach((place, position) => {
      // The last three works come after the deadline, if it has passed.
      const isLate = daysSinceDeadline > 0 && position >= submitted - 3
      // The share falls from just under 1 to just above 0, so no work is as old as the homework or
      // as new as this moment. For the closed sample (28 works, age 9.5, deadline 6 days ago),
      // position 0 has 28/29 and is about 9.4 days old. Position 25 is late, has 3/29 of the 6
      // days and is about 0.6 days old.
      const share = (submitted - position) / (submitted + 1)
      const daysSince = isLate
        ? daysSinceDeadline * share
        : daysSinceDeadline + (age - daysSinceDeadline) * share
      const work = commonWorks(state).add({
        ...place,
        createTime: localTime(daysAgo(context, daysSince).clock.now()),
        status: 'Submitted',
        ...answerTo(state, homework.details.submitType, position),
        shape: shapes[position % shapes.length],
      })
      if (position < reviewed) review(work, position)
    })
    return homework
  }

  function review(work: CommonWork, position: number) {
    const { text, ...marks } = reviews[position % reviews.length]
    Object.assign(work, marks, { status: 'Commented' })
    // The comment is made in the name of the work's userId, which toWorkRecord later looks up
    // among the teachers. Every third position, from 0 on, also gets a recording.
    workComments(state).add({
      workId: work.id,
      teacherId: work.userId,
      content: text,
      attachFiles: position % 3 ? [] : [sampleFile(state, 'AUDIO', 1)],
      createTime: localTime(context.clock.now()),
    })
  }

  const withLateOnes = { settings: { enableHomeworkReward: true, allowResubmit: true } }

  const open = add(
    0.3,
    {
      ...givenTo(poplars),
      dueIn: 1,
      ...withLateOnes,
      name: '给家里的长辈讲一个成语故事',
      details: {
        description: '选一个成语故事，讲给家里的长辈听。\n可以录音、拍照，也可以把故事写下来。',
        attachFiles: [
          { type: 'IMAGE', url: sampleFile(state, 'IMAGE', 3).url, name: '故事示例.jpg' },
          { type: 'AUDIO', url: sampleFile(state, 'AUDIO', 1).url, name: '讲故事示范' },
        ],
      },
    },
    9,
    4,
  )
  // Only this sample gets further hand-ins, and they are set up after its nine stored works are in
  // place.
  awaitHandIns(context, open, 3 * minute)

  return {
    open,
    scheduled: add(0.6, {
      ...givenTo(poplars),
      dueIn: 4,
      name: '预习《爬山虎的脚》',
      publishTime: inDays(context, 1),
      // The app also gets a type as its number or in Chinese.
      details: { submitType: '1' },
    }),
    complete: add(
      3.6,
      {
        ...givenTo(sunflowers),
        dueIn: 3,
        name: '朗读《走月亮》并录音',
        details: { submitType: 'AUDIO' },
      },
      42,
      20,
    ),
    closed: add(
      9.5,
      {
        ...givenTo(fifthGrade),
        dueIn: -6,
        ...withLateOnes,
        name: '整理一张家乡名胜的资料卡',
        details: { submitType: 'IMAGE' },
      },
      28,
      28,
    ),
  }
})
