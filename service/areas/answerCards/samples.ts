/*
 * Creates two answer sheet exams for the sample classes and stores results for one of them. The
 * results follow from the exam itself: its stored key gives the pupils' answers, and the shared
 * scoring turns these into points, so a change to the blocks carries through to the scores.
 */
import { daysAgo, defineSample } from '@service/core/samples'
import { localTime } from '@service/core/clock'
import { pupilsOf } from '@service/school/classes'
import { sampleAccounts, sampleClasses } from '@service/school/samples'
import { addSheetExam } from './exams'
import { sheetResults, type SheetExam } from './records'
import { score } from './scoring'

export const sampleSheetExams = defineSample((context) => {
  const { state } = context
  const { sunflowers, poplars } = sampleClasses(context)
  const teacherId = sampleAccounts(context).teacher.id
  const add = (title: string, classIds: string[], blocks: SheetExam['blocks']) =>
    addSheetExam(state, { teacherId, title, classIds, blocks })

  /** Names of the fields differ from exam to exam, as they do in the service's own records. */
  const unitTest = add(
    '四年级语文第三单元测验',
    [sunflowers.id],
    [
      { id: 'single', type: 'single', count: 10, options: 4, score_per_question: 6 },
      { type: 'multiple', count: 4, options: 4, score_per_question: 5, partial_score: 2 },
      { type: 'judgment', count: 10, options: 2, score_per_question: 2 },
    ],
  )
  const jointTest = add(
    '四年级阅读联考',
    [sunflowers.id, poplars.id],
    [{ type: 'single', count: 20, startNo: 1, optionsCount: 4, score_per_question: 5 }],
  )

  // 0.02 of a day is about 29 minutes, so the scans look recent. All the results share this time.
  const now = localTime(daysAgo(context, 0.02).clock.now())
  for (const [index, pupil] of pupilsOf(state, sunflowers.id).slice(0, 6).entries()) {
    // A question stays blank where its number plus the pupil's index is divisible by 4 plus that
    // index. The first pupil skips 4, 8, 12 and so on, the second 4, 9, 14. With a key for all 24
    // questions the first pupil loses 23 of 100 points.
    const answers = Object.fromEntries(
      Object.entries(unitTest.key).map(([number, right]) => [
        number,
        (Number(number) + index) % (4 + index) ? right : '',
      ]),
    )
    sheetResults(state).add({
      examId: unitTest.id,
      studentNo: pupil.studentNo,
      studentName: pupil.name,
      classId: sunflowers.id,
      studentId: pupil.id,
      answers,
      score: score(unitTest.blocks, unitTest.key, answers).score,
      imageUrl: '',
      originalImageUrl: '',
      scanTime: now,
    })
  }
  return { unitTest, jointTest }
})
