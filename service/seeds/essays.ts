import type { EssayQuestion } from '../../src/api/questions'
import type { Clock } from '../clock'
import { finish } from '../essays/grading'
import { pageFrom } from '../essays/pages'
import { addBatch } from '../essays/records'
import type { Standard } from '../essays/standard'
import { pictures } from '../pictures/background'
import { officialQuestions } from '../questions/officialQuestions'
import { ownQuestions } from '../questions/questions'
import type { State, Teacher } from '../state'
import { newKey } from '../storage'
import { goodPlaces, seasons, unforgettable, type SampleEssay } from './essayTexts'

const day = 24 * 3600_000

/** Batches that were graded on earlier days. Their pages are drawn when somebody looks at them. */
export function fillEssays(state: State, clock: Clock, teacher: Teacher) {
  const question = (title: string) =>
    [...ownQuestions({ state, teacher }), ...officialQuestions()].find(
      ({ name }) => name === title,
    )!
  const batches: Array<{ daysAgo: number; essays: SampleEssay[]; standard: Standard }> = [
    { daysAgo: 6, essays: unforgettable, standard: { grade: 'GRADE_4', score: 100 } },
    { daysAgo: 3, essays: goodPlaces, standard: standardOf(question('推荐一个好地方')) },
    { daysAgo: 1, essays: seasons, standard: standardOf(question('My Favourite Season')) },
  ]
  for (const { daysAgo, essays, standard } of batches) {
    const subject = standard.question?.subject ?? 'Chinese'
    const handedIn = essays.map(({ name, pages }) => ({
      name,
      userImgAnswerList: pages.map((text) => keepPage(state, text)),
    }))
    const batch = { teacherId: teacher.id, subject, standard, fingerprint: '' }
    const records = addBatch({ state }, clock.now() - daysAgo * day, batch, handedIn)
    for (const essay of records) finish(essay, standard)
    records[0].status = 'Checked'
  }
}

const standardOf = (question: EssayQuestion): Standard => ({
  question,
  grade: question.grade ?? '',
  score: question.score,
})

function keepPage(state: State, text: string) {
  const key = newKey('jpg')
  state.storage.files.set(key, { bytes: () => pictures.drawEssay(text, true) })
  return pageFrom(state, key)
}
