/*
 * Adds two graded batches of essays for one teacher, dated six days and one day back. A writing is
 * spread over sheets, whose pictures are handed over as functions that draw them, and the records
 * made from it are then graded. A batch takes its subject from its first essay, so its essays have
 * to share a language.
 */
import type { EssayQuestion } from '../../src/api/questions'
import type { Clock } from '../clock'
import { finish } from '../essays/grading'
import { keepPicture, pageFrom } from '../essays/pages'
import { addBatch } from '../essays/records'
import type { Standard } from '../essays/standard'
import { versionOf, type Writing } from '../essays/writing'
import { autumnCakes } from '../essays/written/autumnCakes'
import { busRide } from '../essays/written/busRide'
import { pictures } from '../pictures/background'
import { officialQuestions } from '../questions/officialQuestions'
import { ownQuestions } from '../questions/questions'
import type { State, Teacher } from '../state'

const day = 24 * 3600_000

/** Batches that were graded on earlier days. Their pages are drawn when somebody looks at them. */
export function fillEssays(state: State, clock: Clock, teacher: Teacher) {
  // The teacher's own questions come first and win over an official one of the same name. The
  // title has to be in one of the lists, since standardOf reads the result unchecked.
  const question = (title: string) =>
    [...ownQuestions({ state, teacher }), ...officialQuestions()].find(
      ({ name }) => name === title,
    )!
  const batches: Array<{ daysAgo: number; essays: Writing[]; standard: Standard }> = [
    { daysAgo: 6, essays: [busRide], standard: { grade: 'GRADE_4', score: 100 } },
    { daysAgo: 1, essays: [autumnCakes], standard: standardOf(question('My Favourite Season')) },
  ]
  for (const { daysAgo, essays, standard } of batches) {
    const subject = essays[0].language
    const handedIn = essays.map((writing) => ({
      name: writing.pupil,
      userImgAnswerList: drawPages(state, writing),
      writing,
    }))
    const batch = { teacherId: teacher.id, subject, standard, fingerprint: '' }
    const records = addBatch({ state }, clock.now() - daysAgo * day, batch, handedIn)
    records.forEach((essay, index) => finish(state, essay, standard, index))
    // Set after the grading, so that a status given by finish doesn't replace it.
    records[0].status = 'Checked'
  }
}

const standardOf = (question: EssayQuestion): Standard => ({
  question,
  grade: question.grade ?? '',
  score: question.score,
})

/** Characters that fit on a sheet, with the ends of paragraphs. */
const sheetLength = 400

function drawPages(state: State, writing: Writing) {
  const sheets: string[] = ['']
  for (const paragraph of versionOf(writing, 'pupil').split('\n')) {
    // Paragraphs stay whole: with 350 characters on the sheet, one of 60 makes 410 and opens the
    // next. English text stays on one sheet, whatever its length.
    const isFull =
      writing.language === 'Chinese' && sheets.at(-1)!.length + paragraph.length > sheetLength
    if (isFull) sheets.push('')
    sheets[sheets.length - 1] += `${paragraph}\n`
  }
  return sheets.map((text) =>
    pageFrom(
      state,
      keepPicture(state, 'jpg', () => pictures.drawEssay(text, true)),
    ),
  )
}
