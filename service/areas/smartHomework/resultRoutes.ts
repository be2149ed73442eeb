/*
 * Serves one pupil's result, takes the teacher's changes to it and writes it as a document. Most
 * handlers get their work through a chain of checks: `findWork` looks it up for the teacher,
 * `requireGraded` refuses one that isn't graded, and `findOwn` also refuses a colleague's. The
 * teacher's changes go into `correctResult`, where `scoreOf` and `toRecord` read them; `questions`
 * and their verdicts stay as graded.
 */
import type { CommonWorkRecord } from '@/api/smartGrading/commonWorks'
import type { QuestionVerdict } from '@/api/smartGrading/smartResults'
import type { OverallFeedback } from '@/api/smartGrading/smartWorks'
import { pdfDocument, wordDocument, type Report } from '@service/core/documents'
import { contentType } from '@service/core/http/contentTypes'
import { fieldsOf, listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { downloadReply } from '@service/core/http/reply'
import type { Call } from '@service/core/http/router'
import { pupils } from '@service/school/classes'
import { openRoute, route, type TeacherCall } from '@service/school/route'
import { withHost } from '@service/school/works/pages'
import { findWork, isGraded } from '@service/school/works/works'
import { answerOf, smartHomework } from './homework'
import { pointsOf, writtenAnswer, type GradedQuestion } from './questions'
import { smartWorks, type SmartWork } from './records'
import { referenceAnswers, withAnswerHost } from './referenceAnswers'
import { scoreOf, smartReport } from './report'
import { toRecord } from './routes'
import { picturesOf } from './sheetPictures'

const record = '/user/smartGrading/record'

/** One pupil's result, and what the teacher changes in it. */
export const resultRoutes = [
  route('GET', `${record}/detail/:answerId`, (call) => {
    // Uses `findWork` rather than `findGraded`, because a work that is still waiting has a detail
    // page too.
    const work = findWork(call, smartWorks, call.params.answerId)
    // A free work has no homework, so its reference answer comes from its own `questionId`
    // instead.
    const given = work.homeworkId && smartHomework.find(call, work.homeworkId)
    const answer = given
      ? answerOf(call.state, given)
      : referenceAnswers(call.state).get(work.questionId)
    return { ...toRecord(call, work), questionVO: answer && withAnswerHost(call, answer) }
  }),

  route('GET', '/user/smartGrading/aggregation/answer/:answerId', (call) => {
    const work = findGraded(call, call.params.answerId)
    // The pictures are matched to the questions by index, so `answers` must have the same order
    // and length as `work.questions`.
    const { answers } = picturesOf(call.state, work)
    return {
      answerId: work.id,
      questions: (work.questions ?? []).map((question, index) => ({
        ...toVerdict(work, question),
        answerImages: [call.urlOf(answers[index])],
      })),
    }
  }),

  route('GET', '/user/smartGrading/aggregation/homework/:homeworkId/student/:studentId', (call) => {
    const { classId } = smartHomework.find(call, call.params.homeworkId)
    const pupil = pupils(call.state).get(call.params.studentId)
    // An unknown pupil gives undefined, which differs from the class id, so this one test refuses
    // both a missing pupil and one of another class.
    if (pupil?.classId !== classId) throw new Refusal(1002, '学生不存在或已被删除')
    return { studentName: pupil.name }
  }),

  route('PUT', `${record}/updateScore/:answerId`, (call) => {
    const work = findOwn(call, call.params.answerId)
    const summary = work.correctResult?.scoring_summary
    // `Number('')` is 0, so without `|| NaN` a blank field would be stored as a score of zero. The
    // text '0' is not empty and still counts as 0.
    const score = Number(text(call.body.score).trim() || NaN)
    // NaN fails both comparisons. Works graded under `NO_SCORE` have no `max_score`, so there only
    // the lower bound applies.
    const isValid = score >= 0 && score <= (summary?.max_score ?? Infinity)
    if (!isValid) throw new Refusal(400, '请输入正确的分数')
    // The spreads keep `max_score` and the feedback. Grading the work again replaces the whole
    // `correctResult`, and the teacher's score with it.
    work.correctResult = { ...work.correctResult, scoring_summary: { ...summary, score } }
  }),

  route('PUT', `${record}/updateOverallFeedback/:answerId`, (call) => {
    const work = findOwn(call, call.params.answerId)
    const { content, weaknesses, suggestion } = fieldsOf<OverallFeedback>(call.body.overallFeedback)
    // Built field by field, so that other keys in the request are not stored.
    const feedback: OverallFeedback = {
      content: text(content),
      weaknesses: listOf(weaknesses).map((weakness) => {
        const { title, description } = fieldsOf<OverallFeedback['weaknesses'][number]>(weakness)
        return { title: text(title), description: text(description) }
      }),
      suggestion: text(suggestion),
    }
    // Stored as JSON text, the form in which `smartGrader` writes it too.
    work.correctResult = { ...work.correctResult, overall_feedback: JSON.stringify(feedback) }
  }),

  /** Checks only: this service keeps no book of wrong questions. */
  route('POST', '/user/wrong/question/import/answer/:answerId', (call) => {
    const { questions = [] } = findGraded(call, call.params.answerId)
    // Partial and unanswered questions count as wrong here. `every` is true for an empty list, so
    // a work without questions is refused as well.
    if (questions.every(isRight)) throw new Refusal(1002, '本篇作答没有错题')
  }),

  /* A phone's own downloader sends no session; the work's random id protects it. */
  openRoute('GET', '/user/smartGrading/export/word/:answerId', (call) =>
    sendReport(call, call.params.answerId, 'docx', wordDocument),
  ),

  openRoute('GET', '/user/smartGrading/export/pdf/:answerId', (call) =>
    sendReport(call, call.params.answerId, 'pdf', pdfDocument),
  ),
]

/** An entry in the list of excellent works. */
export function toExcellentRecord(call: TeacherCall, work: SmartWork): CommonWorkRecord {
  // `isExcellent` is set without a look at the work, so the caller must pass excellent works only.
  return {
    id: work.id,
    answerId: work.id,
    studentId: work.pupilId,
    studentName: work.name,
    createTime: work.createTime.replace(' ', 'T'),
    isExcellent: true,
    score: scoreOf(work),
    // Like the real service, it sends this one as text.
    answer: JSON.stringify({ userImgAnswerList: withHost(call, work.userImgAnswerList) }),
  }
}

const isRight = ({ verdict }: GradedQuestion) => verdict === 'correct'

function requireGraded(work?: SmartWork): SmartWork {
  // Takes undefined as well, because `sendReport` passes the bare result of a table lookup.
  if (!work || !isGraded(work)) throw new Refusal(1002, '作业不存在或还没有批改完成')
  return work
}

const findGraded = (call: TeacherCall, id: string) => requireGraded(findWork(call, smartWorks, id))

/** Only the teacher who gave the homework may change what is said about it. */
function findOwn(call: TeacherCall, id: string): SmartWork {
  const work = findGraded(call, id)
  // Missing and ungraded works have been refused with 1002 by now, so 400 means a graded work of
  // another teacher.
  if (work.userId !== call.teacher.id) throw new Refusal(400, '不能修改他人的批改结果')
  return work
}

function toVerdict({ id, scoreSetting }: SmartWork, question: GradedQuestion): QuestionVerdict {
  // `number` counts from 1 and `questionIndex` from 0: question 3 of work `w` gets the unit id
  // `w-3` and the index 2. Under `NO_SCORE`, `pointsOf` gives undefined, and spreading that adds
  // no score fields. A partial question worth 12 under `REFERENCE_SCORE` gets 6 of 12.
  const { number, type, verdict } = question
  return {
    unitId: `${id}-${number}`,
    questionIndex: number - 1,
    displayQuestionNo: String(number),
    questionText: `第${number}题`,
    questionType: type,
    // Both spellings occur.
    verdict: verdict === 'partial' ? 'Partially_Correct' : verdict,
    ...pointsOf(question, scoreSetting),
    studentAnswer: writtenAnswer(question),
  }
}

async function sendReport(
  { state }: Call,
  answerId: string,
  suffix: 'docx' | 'pdf',
  write: (report: Report) => Promise<Buffer>,
) {
  // Reads the table directly: an open route has no teacher for `findWork` to check against.
  const work = requireGraded(smartWorks(state).get(answerId))
  const report = await smartReport(state, '作业批改报告', [work])
  return downloadReply(await write(report), contentType(`.${suffix}`), `${work.name}.${suffix}`)
}
