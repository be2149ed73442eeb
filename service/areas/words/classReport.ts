/*
 * Works out the class report of a word homework from the graded works of its pupils.
 * `rankedPupils` pairs each graded pupil with a result and a rank, and the averages,
 * distributions, rows and word statistics are all computed from that one list. Pupils without a
 * work are listed apart. Nothing is stored, so each call reflects the works as they are at that
 * moment.
 */
import type { WordReport } from '@/api/words/wordReport'
import { localTime } from '@service/core/clock'
import type { Context } from '@service/core/service'
import { classes, labelOfClass, type Pupil } from '@service/school/classes'
import type { Homework } from '@service/school/homework/homework'
import { worksByPupil } from '@service/school/works/intake'
import { isGraded } from '@service/school/works/works'
import { wordHomeworkFields, type WordDetails } from './homework'
import { wordWorks, type WordWork } from './records'
import { levelNames, levelOf, resultOf, wrongWords } from './verdicts'

/** The graded pupils of a homework, the best first; equal scores share a rank. */
export function rankedPupils({ state }: Context, homework: Homework) {
  // Pupils without a work and those whose work is not graded yet are left out here, so every entry
  // after this has a work with a result.
  const graded = worksByPupil(state, homework, wordWorks)
    .flatMap(({ pupil, work }) => (work && isGraded(work) ? [{ pupil, work }] : []))
    .map((entry) => ({ ...entry, result: resultOf(entry.work) }))
    .sort((a, b) => b.result.score - a.result.score)
  // The rank is the position of the first entry with the same score, which relies on the sorting
  // above. Scores of 95, 90, 90 and 80 get ranks 1, 2, 2 and 4.
  return graded.map((entry) => ({
    ...entry,
    rank: graded.findIndex(({ result }) => result.score === entry.result.score) + 1,
  }))
}

type Ranked = ReturnType<typeof rankedPupils>[number]

/**
 * Homework of generation 1 gets a report without figures, so callers have to look at
 * `legacyResult` before they read the rest.
 */
export function reportOf(context: Context, homework: Homework<WordDetails>): WordReport {
  const { state, clock } = context
  const { questionInfo } = wordHomeworkFields(state, homework)
  const head = {
    questionType: questionInfo.type,
    questionTypeStr: questionInfo.typeStr,
    homeworkName: homework.name,
    className: labelOfClass(classes(state).get(homework.classId)!),
  }
  if (homework.details.generation === 1) return { ...head, legacyResult: true }

  const pupils = worksByPupil(state, homework, wordWorks)
  // Work that was handed in but is not graded counts neither here nor as corrected. Of 40 pupils,
  // 30 may be graded and 4 missing while 6 still wait, so the counts need not add up.
  const missing = pupils.filter(({ work }) => !work)
  const graded = rankedPupils(context, homework)
  // Null when nobody is graded, which avoids a division by zero and keeps "no average" apart from
  // an average of 0.
  const average = (value: (entry: Ranked) => number) =>
    graded.length ? graded.reduce((sum, entry) => sum + value(entry), 0) / graded.length : null
  // Kept unrounded here and rounded to one decimal in the overview, so 86.66 becomes 86.7. Null
  // and 0 both pass through the `&&` there unchanged.
  const averageScore = average(({ result }) => result.score)

  return {
    ...head,
    legacyResult: false,
    generatedAt: localTime(clock.now()),
    overview: {
      assignedCount: pupils.length,
      correctedCount: graded.length,
      unsubmittedCount: missing.length,
      totalScore: 100,
      averageScore: averageScore && Math.round(averageScore * 10) / 10,
      averageCorrectRate: average(({ result }) => result.correctRate),
      allCorrectCount: graded.filter(({ result }) => !result.wrongNum).length,
      wordCount: graded[0]?.work.words.length ?? 0,
    },
    errorCountDist: bands(graded, errorBands, ({ result }) => result.wrongNum).map(
      ({ name, ...band }) => ({ label: name, ...band }),
    ),
    levelDist: bands(graded, levelBands, ({ result }) => result.score).map(({ name, ...band }) => ({
      level: name,
      ...band,
    })),
    studentRows: graded.map(({ pupil, work, result, rank }) => ({
      answerId: work.id,
      studentName: pupil.name,
      correctNum: result.correctNum,
      wrongNum: result.wrongNum,
      correctRate: result.correctRate,
      score: result.score,
      classRank: rank,
    })),
    wordStats: wordStats(graded),
    unsubmittedStudents: missing.map(({ pupil }) => toPupil(pupil)),
  }
}

const toPupil = ({ id, name, studentNo }: Pupil) => ({
  studentId: id,
  studentName: name,
  studentNo,
})

/**
 * A named range of values, given as a test.
 */
type Band = [name: string, holds: (value: number) => boolean]

/**
 * The ranges neither overlap nor leave a gap between whole numbers, so each graded pupil falls
 * into exactly one.
 */
const errorBands: Band[] = [
  ['全对', (wrong) => wrong === 0],
  ['错1-2个', (wrong) => wrong >= 1 && wrong <= 2],
  ['错3-5个', (wrong) => wrong >= 3 && wrong <= 5],
  ['错6个及以上', (wrong) => wrong >= 6],
]
/**
 * Asks `levelOf` instead of repeating its limits, so the bands follow any change there.
 */
const levelBands: Band[] = levelNames.map((level) => [level, (score) => levelOf(score) === level])

const bands = (graded: Ranked[], all: Band[], valueOf: (entry: Ranked) => number) =>
  all.map(([name, holds]) => {
    // Bands without pupils stay in the result with a count of 0. The percentage is a fraction: 3
    // of 12 graded pupils give 0.25.
    const inBand = graded.filter((entry) => holds(valueOf(entry)))
    return {
      name,
      count: inBand.length,
      percentage: graded.length ? inBand.length / graded.length : 0,
      students: inBand.map((entry) => ({ ...toPupil(entry.pupil), value: valueOf(entry) })),
    }
  })

/**
 * Expects the entries of `rankedPupils`, since only these carry the pupil beside the work.
 */
export function wordStats(graded: Ranked[]) {
  // `wrongWords` sees only works and not their pupils, so each sheet is traced back to its pupil
  // by the id of the work. The lookup relies on the sheets being among the works passed in.
  const pupilOf = ({ id }: WordWork) => graded.find(({ work }) => work.id === id)!.pupil
  return wrongWords(graded.map(({ work }) => work)).map(({ word, sheets, rate }) => ({
    word,
    wrongCount: sheets.length,
    errorRate: rate,
    students: sheets.map((sheet) => toPupil(pupilOf(sheet))),
  }))
}
