/*
 * Gives the three seeded classes their tasks, with times counted back or forward from the clock,
 * and adds graded pages to four of them. The classes must already be in the state. A task is added
 * before the pages handed in for it, because they carry its id as homeworkId. Some counts are
 * derived from the class lists; others are written out and have to agree with the class sizes.
 */
import type { SchoolClass } from '@service/school/classes'
import { localTime, type Clock } from '@service/core/clock'
import type { State } from '@service/state'
import { addTask, rateOf, type ClassTaskKind, type NewTask } from '@service/areas/tasks/classTasks'
import { addSmart, addWords, smartExercises, wordExercises } from './exercises'

const day = 24 * 3600_000

/** What classes were given and told, in every state that a card can show. */
export function fillClassTasks(state: State, clock: Clock) {
  // Relies on the insertion order of the Map: the classes of 42, 38 and 33 pupils, as fillClasses
  // adds them. In another order the numbers written out below would no longer fit.
  const [sunflowers, poplars, fifthGrade] = [...state.classes.values()]
  // Counts the other way from daysAgo: at(2) lies two days ahead, at(-13) thirteen days back.
  const at = (days: number) => localTime(clock.now() + days * day)
  const date = (days: number) => at(days).slice(0, 10)
  // Kind is inferred from the argument, so the record is checked against the fields of that one
  // kind.
  const add = <Kind extends ClassTaskKind>(
    daysAgo: number,
    schoolClass: SchoolClass,
    kind: Kind,
    record: NewTask<Kind>,
  ) => addTask(state, schoolClass, clock.now() - daysAgo * day, kind, record)
  /** By the first pupils of the list. */
  const handedIn = ({ creatorId, pupils }: SchoolClass, daysAgo: number, count: number) => ({
    teacherId: creatorId,
    time: clock.now() - daysAgo * day,
    names: pupils.slice(0, count).map(({ name }) => name),
  })

  const dictation = { correctType: 'Dictation', correctTypeStr: '词语听写', type: 1 }
  const unit3 = add(2.2, sunflowers, 2, {
    ...{ ...dictation, name: '第三单元词语听写', published: true, deadline: at(2) },
    totalNum: sunflowers.pupils.length,
  })
  addWords(state, wordExercises.dictation, handedIn(sunflowers, 2, 12), { homeworkId: unit3.id })
  const unit1 = add(15, fifthGrade, 2, {
    ...{ ...dictation, name: '第一单元词语听写', published: true, deadline: at(-13) },
    totalNum: fifthGrade.pupils.length,
  })
  addWords(state, wordExercises.dictation, handedIn(fifthGrade, 14, 31), { homeworkId: unit1.id })

  // viewed and unviewed have to add up to the class: 3 + 39 = 42.
  add(4.4, sunflowers, 3, {
    ...{ name: '期中考试成绩', correctType: 'PrivateScore' },
    ...{ viewed: 3, unviewed: 39, viewedRate: rateOf(3, 42) },
  })
  add(11, sunflowers, 4, {
    ...{ theme: '期中评语：看见每个孩子的进步', correctType: 'Comment' },
    ...{ viewed: 31, totalNum: 42, viewedRate: rateOf(31, 42) },
  })

  const common = { correctType: 'NormalHomework', publishStatus: 'Published' } as const
  add(0.3, poplars, 5, {
    ...{ ...common, name: '给家里的长辈讲一个成语故事', deadline: at(1) },
    ...submitted(9, poplars),
  })
  // publishStatus stands after the spread of common and so replaces 'Published'.
  add(0.6, poplars, 5, {
    ...{ ...common, name: '预习《爬山虎的脚》', publishStatus: 'Un_Publish', deadline: at(4) },
    ...submitted(0, poplars),
  })
  add(3.6, sunflowers, 5, {
    ...{ ...common, name: '朗读《走月亮》并录音', deadline: at(3) },
    ...submitted(42, sunflowers),
  })
  add(9.5, fifthGrade, 5, {
    ...{ ...common, name: '整理一张家乡名胜的资料卡', deadline: at(-6) },
    ...submitted(28, fifthGrade),
  })

  const smart = { correctType: 'SmartHomework', publishStatus: 'Published' } as const
  const reading = add(1.5, sunflowers, 6, {
    ...{ ...smart, name: '《观潮》阅读练习', totalNum: sunflowers.pupils.length },
    ...{ questionId: state.newId(), analysisStatus: 'Analysis' },
  })
  // The analysis is under way for 30 seconds after seeding. A clock may also run the job at once,
  // as the one in thousandWorks.ts does, so reading must be assigned before this call.
  clock.after(30_000, () => {
    reading.item.smartHomeworkInfo!.analysisStatus = 'Finished'
  })
  addSmart(state, smartExercises.reading, handedIn(sunflowers, 1, 9), { homeworkId: reading.id })
  add(0.7, fifthGrade, 6, {
    ...{ ...smart, name: '《落花生》课后练习', publishStatus: 'Un_Publish', deadline: at(5) },
    totalNum: fifthGrade.pupils.length,
  })
  const poems = add(12.5, poplars, 6, {
    ...{ ...smart, name: '古诗默写：第一、二单元', deadline: at(-10) },
    totalNum: poplars.pupils.length,
  })
  addSmart(state, smartExercises.poems, handedIn(poplars, 11, 36), { homeworkId: poems.id })

  add(0.8, poplars, 8, {
    ...{ title: '每天一个好句子', status: 'NOT_STARTED', publishTime: at(-0.8) },
    ...{ openedDays: 0, scheduledDays: 14, startDate: date(3), endDate: date(16) },
  })
  // Both dates count: from two days ago to 18 days ahead makes 21 days, and today is the third,
  // hence openedDays 3.
  add(2.6, sunflowers, 8, {
    ...{ title: '21天晨读打卡', status: 'IN_PROGRESS', publishTime: at(-2.6) },
    ...{ openedDays: 3, scheduledDays: 21, startDate: date(-2), endDate: date(18) },
    ...{ latestDayTotal: 42, latestDaySubmitted: 35, latestDayRate: rateOf(35, 42) },
  })
  add(40, fifthGrade, 8, {
    ...{ title: '一周阅读打卡', status: 'FINISHED', publishTime: at(-40) },
    ...{ openedDays: 7, scheduledDays: 7, startDate: date(-39), endDate: date(-33) },
    ...{ latestDayTotal: 33, latestDaySubmitted: 33, latestDayRate: rateOf(33, 33) },
  })

  add(3.2, sunflowers, 9, {
    ...{ title: '生字抄写本（第三单元）', submittedCount: 38, correctedNum: 38 },
    ...submitted(38, sunflowers),
  })
  // submittedCount repeats the number passed to submitted. With 17 of 20 corrected, three still
  // wait.
  add(6.5, poplars, 9, {
    ...{ title: '课堂作业本第12页', submittedCount: 20, correctedNum: 17 },
    ...submitted(20, poplars),
  })
}

/**
 * Takes the total from the class, so the counts agree: 9 of 38 leaves 29. A submitNum above the
 * class size would make unSubmitNum negative.
 */
const submitted = (submitNum: number, { pupils: { length: totalNum } }: SchoolClass) => ({
  submitNum,
  unSubmitNum: totalNum - submitNum,
  totalNum,
  submitRate: rateOf(submitNum, totalNum),
})
