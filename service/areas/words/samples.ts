/*
 * Builds the sample data for word exercises: homework in two states, batches in several stages,
 * data of the first generation and a finished audio export. The sheets come from `addGraded`,
 * which gives verdicts and then makes a photo to match them. Homework takes its words from sample
 * questions through `dictationOf`, while `addBatch` adds a batch with one sheet for each name.
 * Ages are counted back from the context's clock, so the samples stay recent whenever they are
 * made.
 */
import { readFile } from 'node:fs/promises'
import type { WordQuestion } from '@service/areas/wordQuestions/records'
import { sampleWordQuestions } from '@service/areas/wordQuestions/samples'
import { minute } from '@service/core/clock'
import { daysAgo, defineSample, earlier } from '@service/core/samples'
import type { Context } from '@service/core/service'
import type { State } from '@service/core/state'
import { addExport, finishExport } from '@service/school/exportJobs'
import {
  givenTo,
  handedIn,
  inDays,
  sampleAccounts,
  sampleClasses,
  slowGrading,
} from '@service/school/samples'
import type { Exercise } from '@service/school/works/exercises'
import { gradeOneByOne } from '@service/school/works/grading'
import { addLazyPicture, pageFrom } from '@service/school/works/pages'
import { inBatch, type WorkPlace } from '@service/school/works/works'
import { wordDrawing } from './drawing'
import { wordHomework, type WordDetails } from './homework'
import {
  wordBatches,
  wordGrader,
  wordWorks,
  type Generation,
  type WordBatchDetails,
  type WordWork,
} from './records'
import { asked, giveVerdicts, wordsOf, type AskedWord } from './verdicts'

/** With the heading of the pupils' pages and, below it, the words. */
type SampleExercise = Exercise & { text: string }

/**
 * Used as it stands for the running batch, and as the base on which `dictationOf` puts a
 * question's name and words.
 */
const dictation: SampleExercise = {
  correctType: 'Dictation',
  correctTypeStr: '词语听写',
  questionName: '第三单元词语听写',
  subject: 'Chinese',
  text: '第三单元听写\n凌晨 愿意 笼罩 若隐若现 鼎沸 霎时 余波 风平浪静\n竹竿 缝隙 照耀 柔和 均匀 重叠 触动 痕迹',
}

const pinyin: SampleExercise = {
  correctType: 'PyToWord',
  correctTypeStr: '看拼音写词语',
  questionName: '第五课 看拼音写词语',
  subject: 'Chinese',
  text: '第五课\n茎叶 牢固 叶柄 空隙 漾起 波纹 蜗牛 触角\n舒适 慎重 住宅 隐蔽 倾斜 平整',
}

/**
 * The double spaces are harmless, because `addGraded` splits at any run of white space: this gives
 * eight words.
 */
const english: SampleExercise = {
  correctType: 'EnDictation',
  correctTypeStr: '单词听写',
  questionName: 'Unit 3 单词听写',
  subject: 'English',
  text: 'Unit 3\nbreakfast  favourite  weather  umbrella\ntomorrow  vegetable  kitchen  together',
}

const addGraded = ({ state }: Context, exercise: SampleExercise, places: WorkPlace[]) =>
  places.map((place, position) => {
    // The first line is the heading and the rest are words, so a text needs a line break before
    // its first word.
    const [heading, ...lines] = exercise.text.split('\n')
    // The sheet starts without pages, because its photo can be made only once the verdicts are
    // known.
    const sheet: Omit<WordWork, 'id'> = {
      ...place,
      status: 'Corrected',
      quesType: exercise.correctType,
      userImgAnswerList: [],
      words: asked(lines.join(' ').split(/\s+/)),
    }
    // Fills in the verdicts on the sheet itself. It has to come before `photoOf`, which reads them
    // to decide what the pupil wrote.
    giveVerdicts(sheet, position)
    sheet.userImgAnswerList = [photoOf(state, heading, sheet.words)]
    return wordWorks(state).add(sheet)
  })

/** A photo on which the pupil got the words wrong that are marked so. */
function photoOf(state: State, heading: string, words: AskedWord[]) {
  // Verdict 1 is written in full and 2 loses its last character, so "kitchen" becomes "kitche";
  // any other verdict leaves a blank.
  const asWritten = words.map(({ word, verdict }) =>
    verdict === 1 ? word : verdict === 2 ? word.slice(0, -1) : '',
  )
  // Drawing is passed on as a function and not run here, so adding many sheets doesn't wait for
  // their pictures.
  const draw = () =>
    wordDrawing.drawSheet(
      heading,
      words.map(({ word }) => word),
      asWritten,
    )
  return pageFrom(state, addLazyPicture(state, 'jpg', draw))
}

/** Homework that is a dictation of the question's words. */
function dictationOf(question: WordQuestion, generation: Generation = 2) {
  // The words are joined with spaces below the question's name, the form that `addGraded` takes
  // apart again.
  const exercise = {
    ...dictation,
    questionName: question.name,
    text: `${question.name}\n${wordsOf(question).join(' ')}`,
  }
  const details: WordDetails = {
    generation,
    questionId: question.id,
    questionType: question.type,
    correctType: 'DictationV2',
    correctTypeStr: dictation.correctTypeStr,
  }
  return { exercise, name: question.name, details }
}

export const sampleWordHomework = defineSample((context) => {
  const { sunflowers, fifthGrade } = sampleClasses(context)
  const questions = sampleWordQuestions(context)
  const third = dictationOf(questions.seaside)
  const first = dictationOf(questions.meadow)

  // Still open: given 2.2 days ago, handed in 2 days ago and due in 2 days. The extra 0.2 puts the
  // homework before its sheets.
  const open = wordHomework.add(daysAgo(context, 2.2), {
    ...givenTo(sunflowers),
    name: third.name,
    deadline: inDays(context, 2),
    details: third.details,
  })
  addGraded(context, third.exercise, handedIn(daysAgo(context, 2), open, 12))

  // Already closed: given 15 days ago, handed in 14 days ago and due 13 days ago.
  const closed = wordHomework.add(daysAgo(context, 15), {
    ...givenTo(fifthGrade),
    name: first.name,
    deadline: inDays(context, -13),
    details: first.details,
  })
  addGraded(context, first.exercise, handedIn(daysAgo(context, 14), closed, 31))

  return { open, closed }
})

function addBatch(
  then: Context,
  exercise: SampleExercise,
  names: string,
  { questionId, generation }: Partial<WordDetails> = {},
) {
  const { correctType, correctTypeStr, questionName, subject } = exercise
  // Without details the batch has an empty `questionId`, meaning the default standard, and is of
  // generation 2.
  const details: WordBatchDetails = {
    correctType,
    correctTypeStr,
    questionName,
    subject,
    questionId: questionId ?? '',
    generation: generation ?? 2,
  }
  // The batch is stored first, because `inBatch` needs it to place the sheets.
  const batch = wordBatches.add(then, sampleAccounts(then).teacher.id, details)
  const places = names.split(' ').map((name) => inBatch(batch, name))
  return { ...batch, works: addGraded(then, exercise, places) }
}

export const sampleWordBatches = defineSample((context) => {
  const graded = addBatch(daysAgo(context, 8), english, '孙依诺 罗亦凡 冯小满')

  const withFailure = addBatch(daysAgo(context, 4), pinyin, '黄泽洋 胡心悦 谢景行 彭安然')
  // The gap skips the second sheet, which stays corrected like the fourth; the first becomes
  // checked and the third failed.
  const [checked, , unreadable] = withFailure.works
  checked.status = 'Checked'
  unreadable.status = 'CorrectFailed'

  const running = addBatch(
    earlier(context, 20 * minute),
    dictation,
    '马嘉豪 郑乐瑶 邓睿 李静雯 周书瑶',
  )
  // The first two of five sheets keep their verdicts and the other three are graded again slowly,
  // which leaves the batch partly done.
  gradeOneByOne(context, running.works.slice(2), wordGrader, slowGrading)

  return { graded, withFailure, running }
})

/** Graded the first way: a homework, and batches of its question. */
export const sampleFirstGeneration = defineSample((context) => {
  const { poplars } = sampleClasses(context)
  // The 1 goes into `details`, and from there into both the homework and the batches, so all these
  // sheets open the first generation's result page.
  const { exercise, name, details } = dictationOf(sampleWordQuestions(context).stars, 1)

  const homework = wordHomework.add(daysAgo(context, 21), {
    ...givenTo(poplars),
    name,
    deadline: inDays(context, -19),
    details,
  })
  const sheets = addGraded(context, exercise, handedIn(daysAgo(context, 20), homework, 6))

  // Passing `details` ties each batch to the question, so that `batchesOf` finds it.
  const add = (age: number, names: string) =>
    addBatch(daysAgo(context, age), exercise, names, details)
  // At 18 days this batch is younger than the six below, so it is the one that the call for the
  // latest batch answers with.
  const batch = add(18, '何佳怡 罗明哲 冯芷晴')
  // With the latest one, more than a page of the question's batches.
  const [earlier] = [25, 32, 39, 46, 53, 60].map((age) =>
    add(age, '王梓涵 李一诺 张浩宇 欧阳子轩轩然'),
  )
  // Only the first of the six is kept, the one 25 days old. Inside this function its name hides
  // the imported helper `earlier`.
  earlier.works[1].status = 'Checked'
  earlier.works[2].status = 'CorrectFailed'

  return { homework, sheets, batch, earlier }
})

export const sampleDictationExport = defineSample((context) => {
  const { teacher } = sampleAccounts(context)
  const job = addExport(daysAgo(context, 21), teacher, { name: '词语听写', totalNum: 4 })
  // Reads the recording from beside this module, so the file has to move along with it.
  const read = () => readFile(new URL('./dictation.mp3', import.meta.url))
  return finishExport(context.state, job, read, 'mp3')
})
