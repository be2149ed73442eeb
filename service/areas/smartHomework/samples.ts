/*
 * Fills the service with sample data for AI-graded homework: a teacher's reference answers,
 * homework given to classes, and free batches that belong to no class homework. Each sample shifts
 * the context into the past and creates its records there, so that their dates fit together. Works
 * of both sorts go through addGraded, which stores and grades them at once; failed or still
 * running ones are made from graded works afterwards. The batches also call the sample of
 * reference answers, because one of them refers to an answer by its id.
 */
import type { ReferenceAnswer } from '@/api/smartGrading/referenceAnswers'
import type { ScoreSetting } from '@/api/smartGrading/smartHomework'
import { localTime, minute } from '@service/core/clock'
import { daysAgo, defineSample, earlier } from '@service/core/samples'
import type { Context } from '@service/core/service'
import { handwrittenPages } from '@service/school/paper/sheets'
import {
  givenTo,
  handedIn,
  inDays,
  sampleAccounts,
  sampleClasses,
  slowGrading,
} from '@service/school/samples'
import { gradeOneByOne } from '@service/school/works/grading'
import { inBatch, type WorkPlace } from '@service/school/works/works'
import { noDetails, smartHomework } from './homework'
import { gradeWaiting } from './intake'
import { smartBatches, smartGrader, smartWorks } from './records'
import { referenceAnswers } from './referenceAnswers'
import { sampleAttachments } from './sampleAttachments'

interface SampleExercise {
  name: string
  /** On the pupils' pages. */
  text: string
  /**
   * Neither exercise below sets it, so addGraded falls back to HUNDRED_SCORE; only the unscored
   * batch overrides it.
   */
  scoreSetting?: ScoreSetting
}

const reading: SampleExercise = {
  name: '《观潮》阅读练习',
  text: '《观潮》阅读练习\n一、潮来之前，江面很平静，越往东越宽。\n二、作者按潮来前、潮来时、潮头过后的顺序来写。\n三、“人声鼎沸”说明观潮的人很多，也很激动。\n四、我最喜欢“犹如千万匹白色战马齐头并进”这一句。',
}

const poems: SampleExercise = {
  name: '古诗默写：第一、二单元',
  text: '古诗默写\n不识庐山真面目，只缘身在此山中。\n一道残阳铺水中，半江瑟瑟半江红。\n梅须逊雪三分白，雪却输梅一段香。',
}

/**
 * Stores one work for each place, then lets the grader fill it in. The works come back in the
 * order of the places, which sampleSmartBatches relies on when it picks two of them by position.
 */
const addGraded = ({ state }: Context, exercise: SampleExercise, places: WorkPlace[]) =>
  places.map((place, position) => {
    const work = smartWorks(state).add({
      ...place,
      status: 'Corrected',
      subject: 'Chinese',
      scoreSetting: exercise.scoreSetting ?? 'HUNDRED_SCORE',
      isExcellentWhenFull: Boolean(place.homeworkId),
      userImgAnswerList: handwrittenPages(state, exercise.text, 'Chinese'),
    })
    smartGrader.grade(work, position)
    return work
  })

/** The teacher's saved reference answers; the service could not read one of them. */
export const sampleReferenceAnswers = defineSample((context) => {
  const { teacher } = sampleAccounts(context)
  const pagesOf = (text: string) => handwrittenPages(context.state, text, 'Chinese')

  // The order of the spread matters: fields may replace the defaults before it, as the unread
  // answer does with its settings and status, but createTime comes last and is set by days alone.
  function add(days: number, fields: ReferenceAnswer) {
    const createTime = localTime(daysAgo(context, days).clock.now())
    return referenceAnswers(context.state).add({
      userId: teacher.id,
      subject: '语文',
      settings: { publishAfterAICorrect: true, answerDisplayTime: 2 },
      analysisStatus: 'Finished',
      ...fields,
      createTime,
    })
  }

  // Type 1 has two lists of pages, homeworkFiles and answerFiles, where type 0 has the single list
  // mergeFiles.
  const words = add(9, {
    type: 1,
    name: '第三单元词语盘点',
    contentJson: {
      source: {
        homeworkFiles: pagesOf('看拼音写词语\nháo jiào　　hùn hé\nzhú yè　　zhuāng jiā'),
        answerFiles: pagesOf('看拼音写词语\n嚎叫　　混合\n竹叶　　庄稼'),
      },
    },
  })
  const recital = add(7, {
    type: 0,
    name: poems.name,
    contentJson: { source: { mergeFiles: pagesOf(poems.text), attachFiles: [] } },
  })
  // Its content is JSON text, while the two answers above hold a record, so both forms occur in
  // one list.
  const unread = add(2, {
    // Without a type: the answers are on the homework's pages.
    name: '《爬山虎的脚》课后练习',
    settings: null,
    contentJson: JSON.stringify({
      source: { mergeFiles: pagesOf('《爬山虎的脚》\n一、嫩红　嫩绿　均匀　重叠　空隙') },
    }),
    analysisStatus: 'Fail',
    remark: '图片模糊，请重新上传参考答案',
  })
  return { words, recital, unread }
})

export const sampleSmartHomework = defineSample((context) => {
  const { sunflowers, poplars, fifthGrade } = sampleClasses(context)

  // Starts in 'Analysis' and is finished by the timer below. The open homework refers to it
  // through details.questionId.
  const answer = referenceAnswers(context.state).add({
    userId: sunflowers.creatorId,
    type: 0,
    name: reading.name,
    subject: '语文',
    // As text here, as a record elsewhere: the app has to accept both.
    contentJson: JSON.stringify({
      source: { mergeFiles: handwrittenPages(context.state, reading.text, 'Chinese') },
    }),
    analysisStatus: 'Analysis',
    createTime: localTime(context.clock.now()),
  })
  // Runs 30 seconds later on the service's clock. The status has to change before gradeWaiting, so
  // that the works are graded against an answer that is already finished.
  context.clock.after(30_000, () => {
    answer.analysisStatus = 'Finished'
    gradeWaiting(context, answer.id)
  })
  const open = smartHomework.add(daysAgo(context, 1.5), {
    ...givenTo(sunflowers),
    name: reading.name,
    publishTime: inDays(context, -1.5),
    settings: { enableHomeworkReward: true, allowResubmit: false, checkMode: true },
    details: {
      ...noDetails(),
      description: '认真审题，书写工整。',
      attachFiles: sampleAttachments(context.state, reading.text),
      questionId: answer.id,
    },
  })
  // These works are graded immediately by addGraded and don't wait for the answer's analysis.
  addGraded(context, reading, handedIn(daysAgo(context, 1), open, 9))

  // Created 0.7 days ago but published a day from now, so it is still unpublished; the deadline
  // falls four days after that.
  const scheduled = smartHomework.add(daysAgo(context, 0.7), {
    ...givenTo(fifthGrade),
    name: '《落花生》课后练习',
    publishTime: inDays(context, 1),
    deadline: inDays(context, 5),
    details: noDetails(),
  })

  const closed = smartHomework.add(daysAgo(context, 12.5), {
    ...givenTo(poplars),
    name: poems.name,
    deadline: inDays(context, -10),
    details: noDetails(),
  })
  // Handed in 11 days ago, which lies between the creation 12.5 days ago and the deadline 10 days
  // ago.
  addGraded(context, poems, handedIn(daysAgo(context, 11), closed, 36))

  return { open, scheduled, closed }
})

export const sampleSmartBatches = defineSample((context) => {
  const { teacher } = sampleAccounts(context)

  // Creates a batch at the time of the given context, with one work for each name in the
  // space-separated list. The result is a shallow copy of the batch plus its works: changing a
  // field of the copy leaves the stored batch as it is.
  function add(then: Context, exercise: SampleExercise, names: string, questionId?: string) {
    const batch = smartBatches.add(then, teacher.id, {
      correctType: 'SmartHomework',
      correctTypeStr: 'AI批改作业',
      questionName: exercise.name,
      subject: 'Chinese',
      questionId,
    })
    const places = names.split(' ').map((name) => inBatch(batch, name))
    const works = addGraded(then, exercise, places)
    // addGraded knows nothing of reference answers, so the works get the id of their batch's
    // answer here.
    for (const work of works) work.questionId = questionId
    return { ...batch, works }
  }

  const unscored = add(
    daysAgo(context, 7),
    { ...poems, scoreSetting: 'NO_SCORE' },
    '宋语彤 曾奕辰 陈晨曦',
    sampleReferenceAnswers(context).recital.id,
  )

  const withFailures = add(daysAgo(context, 1), reading, '朱沐辰 梁思远 董宇航 赵佳怡 郭明哲')
  // Skips two works and takes the third and fourth, 董宇航 and 赵佳怡. All five were graded by add, so
  // these are turned into failures afterwards.
  const [, , essay, blurred] = withFailures.works
  essay.status = blurred.status = 'CorrectFailed'
  // On exactly this message the app offers to grade the pages as an essay.
  essay.correctResult = {
    failure_reason: { teacher_message: '检测到这是作文，请使用作文批改功能' },
  }
  // The grader's type lets fail be absent, hence the assertion. The essay's failure is written by
  // hand above because its exact text matters.
  smartGrader.fail!(blurred)

  const running = add(earlier(context, 12 * minute), reading, '林子墨 许星辰 田婉清 刘博文')
  // The first work stays graded and the other three are graded again, slowly. It takes the present
  // context, not the one from 12 minutes ago, so the grading goes on from now.
  gradeOneByOne(context, running.works.slice(1), smartGrader, slowGrading)

  return { unscored, withFailures, running }
})
