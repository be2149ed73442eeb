/*
 * Sets up two exams of the sample teacher with cards in different stages. The midterm is
 * unpublished and has a card for review, one with a layout problem, one without a pupil and one
 * still being graded. The reading test is already published to its class. Both exams are returned,
 * so that other code can find them by name.
 */
import { minute } from '@service/core/clock'
import { defineSample, earlier } from '@service/core/samples'
import { addFile } from '@service/core/storage'
import { pupilsOf, type Pupil } from '@service/school/classes'
import { sampleAccounts, sampleClasses, slowGrading } from '@service/school/samples'
import { fullScore } from '@service/areas/answerCards/scoring'
import { addCardExam } from './exams'
import { finish } from './grading'
import { standardView } from './publishing'
import { cardSubmissions, publications, type CardExam, type CardSubmission } from './records'
import { drawPage } from './testCards'

export const sampleCardExams = defineSample((context) => {
  const { state, clock } = context
  const { sunflowers, poplars } = sampleClasses(context)
  const teacherId = sampleAccounts(context).teacher.id

  const addExam = (title: string, classIds: string[], counts: number[]) =>
    addCardExam(state, { teacherId, title, classIds }, counts)
  const midterm = addExam('四年级语文期中考试', [sunflowers.id, poplars.id], [12, 8])
  const reading = addExam('阅读能力测评', [sunflowers.id], [10, 6, 4])

  function addCard(exam: CardExam, pupil: Partial<Pupil>, fields: Partial<CardSubmission> = {}) {
    const pages = exam.pages.map((_, index) =>
      addFile(state, { bytes: () => drawPage(exam, index + 1, pupil) }, 'png'),
    )
    // A pupil with number 9 loses 5 * (9 % 7) = 10 points and has 90 of 100 in the midterm.
    // `fields` comes last to override any of these values.
    return cardSubmissions(state).add({
      examId: exam.id,
      status: 'success',
      classId: pupil.classId ?? null,
      studentId: pupil.id ?? null,
      studentNo: pupil.studentNo ?? '',
      studentName: pupil.name ?? '',
      score: fullScore(exam.pages.flat()) - 5 * (Number(pupil.studentNo ?? 0) % 7),
      photos: pages,
      alignedPages: pages,
      needsReview: false,
      ...fields,
    })
  }

  const [first, second, third, fourth, fifth, sixth] = pupilsOf(state, sunflowers.id)
  for (const pupil of [first, second, third]) addCard(midterm, pupil)
  addCard(midterm, fourth, { needsReview: true })
  // publishStateOf counts this status as 'failed'.
  addCard(midterm, fifth, { status: 'layout_pending', photos: [], alignedPages: [] })
  // Its number is on no roster.
  addCard(midterm, { studentNo: '88', name: '' })
  const late = addCard(midterm, sixth, { status: 'ai_running' })
  // Goes through the same finish as a real card, so it is sent if the class has been published by
  // then.
  clock.after(slowGrading, () => finish(context, late))

  // More than a minute ago, so the cards with even student numbers already show as viewed.
  const sentAt = earlier(context, 5 * minute).clock.now()
  for (const pupil of [first, second, third, fourth]) addCard(reading, pupil, { sentAt })
  publications(state).set(`${reading.id} ${sunflowers.id}`, {
    examId: reading.id,
    classId: sunflowers.id,
    isPublished: true,
    visibleConfig: { ...standardView, comments: false },
  })
  return { midterm, reading }
})
