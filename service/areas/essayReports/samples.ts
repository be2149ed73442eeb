/*
 * Builds the sample homework that the reports are shown with. The first sample mixes original and
 * partly copied texts, hands them in, grades them and extracts their good sentences, in that
 * order, because each step reads what the one before has stored. The second takes a closed
 * homework from the essay samples and gives it a finished report.
 */
import { gradeEssay } from '@service/areas/essays/grading'
import { essayHomework } from '@service/areas/essays/homework'
import { standardOfHomework } from '@service/areas/essays/intake'
import { essays, newEssay } from '@service/areas/essays/records'
import { writings } from '@service/areas/essays/sampleTexts'
import { sampleEssayHomework } from '@service/areas/essays/samples'
import { versionOf, type Writing } from '@service/areas/essays/writing'
import { officialQuestions } from '@service/areas/questions/officialQuestions'
import { daysAgo, defineSample } from '@service/core/samples'
import { handwrittenPages } from '@service/school/paper/sheets'
import { givenTo, handedIn, sampleClasses } from '@service/school/samples'
import { finishReport } from './classReport'
import { extractSentences } from './sentences'

/** A text whose last paragraphs are another's. */
function copied(text: Writing, from: Writing, kept: number): Writing {
  // Paragraphs are swapped by position: with 4 kept of 6, the fifth and sixth come from the other
  // text. All but the text, such as the language, stays the writer's own.
  const [own, other] = [text, from].map((writing) => writing.text.trim().split('\n'))
  return { ...text, text: [...own.slice(0, kept), ...other.slice(kept, own.length)].join('\n') }
}

/** An essay homework some time ago, in which a few pupils have copied from each other. */
export const sampleCopiedHomework = defineSample((context) => {
  const { state } = context
  const { oldBookshop, grandmasGarden, schoolObservatory, morningMarket } = writings
  // Found by its exact name, so the official questions have to include it.
  const question = officialQuestions().find(({ name }) => name === '推荐一个好地方')!
  const homework = essayHomework.add(daysAgo(context, 20), {
    ...givenTo(sampleClasses(context).fifthGrade),
    name: question.name,
    details: { subject: question.subject, questionInfo: question },
  })
  // One text for each pupil who hands in, in this order; the copies stand in one list with their
  // sources so that the check can pair them.
  const texts = [
    oldBookshop,
    grandmasGarden,
    copied(oldBookshop, grandmasGarden, 4),
    schoolObservatory,
    morningMarket,
    copied(morningMarket, schoolObservatory, 3),
    copied(oldBookshop, morningMarket, 4),
  ]
  const standard = standardOfHomework(state, homework)
  // Handed in a day after the homework was given.
  handedIn(daysAgo(context, 19), homework, texts.length).forEach((place, index) => {
    const writing = texts[index]
    const pages = handwrittenPages(state, versionOf(writing, 'pupil'), writing.language)
    const essay = essays(state).add({ ...newEssay(place, writing.language, pages), writing })
    gradeEssay(state, essay, standard, index)
  })
  // Has to follow the grading, as it refuses a homework without graded essays.
  extractSentences(state, homework)
  return homework
})

/** A homework whose report can be read. */
export const sampleReportedHomework = defineSample((context) => {
  const homework = sampleEssayHomework(context).closed
  // Writes the report directly, without the waiting time that the route has.
  finishReport(context.state, homework)
  return homework
})
