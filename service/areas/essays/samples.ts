import type { Clock } from '@service/core/clock'
import { finish } from './grading'
import { addBatch, sampleIds, type StoredEssay } from './records'
import { handwrittenPages } from '@service/school/works/sheets'
import type { Standard } from './standard'
import { versionOf } from './writing'
import { writings } from './sampleTexts'
import { officialQuestions } from '@service/areas/questions/officialQuestions'
import { ownQuestions } from '@service/areas/questions/records'
import type { State, Teacher } from '@service/state'

const day = 24 * 3600_000

/** What was handed in on earlier days, by the names of the writings. */
const batches: Array<{ daysAgo: number; names: string[]; question?: string; standard?: Standard }> =
  [
    // Half a year later an essay can't be polished again.
    { daysAgo: 200, names: ['bottleProposal'], question: '少丢一个塑料瓶' },
    { daysAgo: 12, names: ['lastFerry'], standard: { grade: 'SENIOR_2', score: 100 } },
    { daysAgo: 10, names: ['listeningSpeech'], question: '做一个会听的人' },
    { daysAgo: 9, names: ['graduationSpeech'], question: '毕业典礼上的发言' },
    {
      daysAgo: 6,
      names: ['busRide', 'thirstyPlant'],
      standard: { grade: 'GRADE_4', score: 100 },
    },
    { daysAgo: 5, names: ['letterToDad'], question: '想对您说' },
    {
      daysAgo: 3,
      names: ['oldBookshop', 'grandmasGarden', 'schoolObservatory', 'morningMarket'],
      question: '推荐一个好地方',
    },
    { daysAgo: 2, names: ['invitationLetter'], question: 'An Invitation Letter' },
    {
      daysAgo: 1,
      names: ['autumnCakes', 'snowmanHat', 'yellowTulip'],
      question: 'My Favourite Season',
    },
  ]

export function fillEssays(state: State, clock: Clock, teacher: Teacher) {
  const questions = [...ownQuestions({ state, teacher }), ...officialQuestions()]
  for (const { daysAgo, names, question: title, standard } of batches) {
    const question = questions.find(({ name }) => name === title)
    const time = clock.now() - daysAgo * day
    const graded = addGraded(state, time, teacher.id, names, {
      grade: question?.grade ?? '',
      score: question?.score ?? null,
      question,
      ...standard,
    })
    graded[0].status = 'Checked'
  }
}

/** Essays of the service itself, for every teacher to look at. */
export function fillSamples(state: State, clock: Clock) {
  const time = clock.now() - 30 * day
  const standard = { grade: 'GRADE_7', score: 50 }
  const samples = ['oddDeskmate', 'missedTrain'].flatMap((name) =>
    addGraded(state, time, 'service', [name], standard),
  )
  samples.forEach((essay, index) => {
    state.essays.batches.delete(essay.batchId)
    state.essays.records.delete(essay.id)
    essay.id = sampleIds[index]
    state.essays.records.set(essay.id, essay)
  })
}

function addGraded(
  state: State,
  time: number,
  teacherId: string,
  names: string[],
  standard: Standard,
): StoredEssay[] {
  const essays = newEssays(state, names)
  const subject = essays[0].writing.language
  const graded = addBatch(
    { state },
    time,
    { teacherId, subject, standard, fingerprint: '' },
    essays,
  )
  graded.forEach((essay, index) => finish(state, essay, standard, index))
  return graded
}

/** Writings as their pupils handed them in. */
export const newEssays = (state: State, names: string[]) =>
  names.map((name) => {
    const writing = writings[name]
    const text = versionOf(writing, 'pupil')
    const userImgAnswerList = handwrittenPages(state, text, writing.language)
    return { name: writing.pupil, userImgAnswerList, writing }
  })
