/*
 * Fills the service with sample essays: graded batches of earlier days, a batch still in progress,
 * homework with essays handed in, model essays and two demo essays. Each essay starts as a text
 * from writings, is drawn as handwritten pages by handwritten and stored, and only then graded,
 * either directly by gradeEssay or over time by startGrading. Samples that need others call them
 * with the same context, as the model essays do with the open homework.
 */
import type { EssayQuestion } from '@/api/questions/questions'
import { officialQuestions } from '@service/areas/questions/officialQuestions'
import { sampleQuestions } from '@service/areas/questions/samples'
import { minute } from '@service/core/clock'
import { daysAgo, defineSample, earlier } from '@service/core/samples'
import type { Context } from '@service/core/service'
import type { State } from '@service/core/state'
import type { NewHomework } from '@service/school/homework/kinds'
import { handwrittenPages } from '@service/school/paper/sheets'
import {
  givenTo,
  handedIn,
  inDays,
  sampleAccounts,
  sampleClasses,
  slowGrading,
} from '@service/school/samples'
import type { Teacher } from '@service/school/teachers'
import { inBatch, worksIn, type WorkPlace } from '@service/school/works/works'
import { gradeEssay, startGrading } from './grading'
import { essayHomework } from './homework'
import { standardOfHomework } from './intake'
import { demoIds, essayBatches, essays, newEssay, type StoredEssay } from './records'
import { writings } from './sampleTexts'
import type { Standard } from './standard'
import { versionOf } from './writing'

/** Graded essays of earlier days, by the names of their texts. The first of a batch is reviewed. */
export const sampleEssays = defineSample((context) => {
  const { teacher } = sampleAccounts(context)

  // Returns the essays by text name, so that the calls below can be spread into one flat record. A
  // text name may therefore occur only once among them, as a later batch would replace the earlier
  // entry.
  function add<Name extends string>(age: number, standard: Standard, names: Name[]) {
    const batch = addBatch(daysAgo(context, age), teacher, standard, names)
    batch.forEach((essay, position) => gradeEssay(context.state, essay, standard, position))
    // Set after the grading, so that the review has the last word on the status.
    batch[0].status = 'Checked'
    const byName = Object.fromEntries(names.map((name, index) => [name, batch[index]]))
    return byName as Record<Name, StoredEssay>
  }
  const official = (name: string) => standardOf(officialQuestion(name)!)

  return {
    // Older than half a year, so it can't be polished again.
    ...add(200, official('少丢一个塑料瓶'), ['bottleProposal']),
    ...add(12, { grade: 'SENIOR_2', score: 100 }, ['lastFerry']),
    ...add(10, official('做一个会听的人'), ['listeningSpeech']),
    ...add(9, official('毕业典礼上的发言'), ['graduationSpeech']),
    ...add(6, { grade: 'GRADE_4', score: 100 }, ['busRide', 'thirstyPlant']),
    ...add(5, official('想对您说'), ['letterToDad']),
    ...add(3, official('推荐一个好地方'), [
      'oldBookshop',
      'grandmasGarden',
      'schoolObservatory',
      'morningMarket',
    ]),
    ...add(2, official('An Invitation Letter'), ['invitationLetter']),
    ...add(1, standardOf(sampleQuestions(context).favouriteSeason), [
      'autumnCakes',
      'snowmanHat',
      'yellowTulip',
    ]),
  }
})

/** A batch that is being graded when the service starts. */
export const sampleRunningBatch = defineSample((context) => {
  const { teacher } = sampleAccounts(context)
  const standard = { grade: 'GRADE_7', score: 50 }
  const names = ['lastFerry', 'uselessThings', 'oddDeskmate']
  // The first of the three names is marked as failed by hand and kept out of the run. It keeps
  // that status while the other two are graded at the pace of slowGrading.
  const [failed, ...waiting] = addBatch(earlier(context, 3 * minute), teacher, standard, names)
  failed.status = 'CorrectFailed'
  startGrading(context, waiting, standard, slowGrading)
  return { id: failed.batchId, failed, waiting }
})

export const sampleEssayHomework = defineSample((context) => {
  const { sunflowers, poplars, fifthGrade } = sampleClasses(context)

  /** Named after its question. With any other name it has the general standard, without a score. */
  function add(age: number, fields: Omit<NewHomework<null>, 'details'>, texts: string[] = []) {
    // The homework's name doubles as the key to its question. Without a match, the subject falls
    // back to Chinese.
    const questionInfo = officialQuestion(fields.name) ?? null
    const details = { subject: questionInfo?.subject ?? 'Chinese', questionInfo }
    const homework = essayHomework.add(daysAgo(context, age), { ...fields, details })
    // Essays come in one day after the homework was set: with age 4, they are 3 days old. For the
    // scheduled homework, age 0.5 would give a time half a day ahead, but it has no texts and so
    // no essays.
    handedIn(daysAgo(context, age - 1), homework, texts.length).forEach((place, position) => {
      const essay = essays(context.state).add(handwritten(context.state, place, texts[position]))
      gradeEssay(context.state, essay, standardOfHomework(context.state, homework), position)
    })
    return homework
  }

  // The open homework needs both of its essays, since sampleModelEssays takes one to comment on
  // and one to leave plain.
  return {
    open: add(4, { ...givenTo(sunflowers), name: '一件难忘的事' }, ['busRide', 'thirstyPlant']),
    closed: add(14, { ...givenTo(fifthGrade), name: '想对您说', deadline: inDays(context, -7) }, [
      'letterToDad',
    ]),
    withoutQuestion: add(9, { ...givenTo(poplars), name: '周末随笔' }, ['thirstyPlant']),
    scheduled: add(0.5, {
      ...givenTo(poplars),
      name: '我的动物朋友',
      publishTime: inDays(context, 1),
      deadline: inDays(context, 8),
    }),
  }
})

/** The essays of the open homework. Only the first has a comment. */
export const sampleModelEssays = defineSample((context) => {
  const { id: homeworkId } = sampleEssayHomework(context).open
  const [commented, plain] = worksIn(context.state, essays, { homeworkId })
  const modelComment =
    '事情写得清楚，心情的变化藏在动作里。读一读车门关上的那几句，想想你会怎样写自己着急的时候。'
  Object.assign(commented, { isModel: true, modelComment })
  plain.isModel = true
  return { commented, plain }
})

/** The service's own essays, which belong to no teacher and to no stored batch. */
export const demoEssays = defineSample((context) => {
  const { state } = context
  function add(name: keyof typeof demoIds) {
    // The name is a key of both demoIds and writings, so a new demo essay needs an entry in each.
    const id = demoIds[name]
    const place = {
      userId: 'service',
      batchId: state.newId(),
      name: writings[name].pupil,
      createTime: inDays(context, -30),
    }
    // Stored with set under a fixed id, where the other samples use add. The id comes after the
    // spread so that it wins over anything handwritten returns.
    const essay = essays(state).set(id, { ...handwritten(state, place, name), id })
    gradeEssay(state, essay, { grade: 'GRADE_7', score: 50 }, 0)
    return essay
  }
  return { oddDeskmate: add('oddDeskmate'), missedTrain: add('missedTrain') }
})

/**
 * Matches the whole name and gives undefined when there is none. The homework sample turns that
 * into the general standard, but the graded batches rely on a match, as standardOf reads the
 * question's fields.
 */
const officialQuestion = (name: string) => officialQuestions().find((entry) => entry.name === name)

const standardOf = (question: EssayQuestion): Standard => ({
  question,
  grade: question.grade ?? '',
  score: question.score ?? null,
})

function addBatch(context: Context, teacher: Teacher, standard: Standard, names: string[]) {
  const { state } = context
  // The first text decides the subject of the batch, so names must not be empty and its texts
  // should share one language. Each essay still takes the language of its own text.
  const subject = writings[names[0]].language
  const batch = essayBatches.add(context, teacher.id, { subject, standard })
  return names.map((name) =>
    essays(state).add(handwritten(state, inBatch(batch, writings[name].pupil), name)),
  )
}

function handwritten(state: State, place: WorkPlace, textName: string) {
  // textName is a file name of sampleTexts without its ending; an unknown one fails when the
  // language is read. The pages are drawn from the same writing that is kept on the essay, so the
  // two agree.
  const writing = writings[textName]
  const pages = handwrittenPages(state, versionOf(writing, 'pupil'), writing.language)
  return { ...newEssay(place, writing.language, pages), writing }
}
