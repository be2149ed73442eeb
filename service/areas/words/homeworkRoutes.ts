/*
 * Declares the teacher's calls for word homework: creating and updating it, listing and taking in
 * the pupils' sheets, and exporting results. Creating and updating share `readForm`, which checks
 * the form and derives the details from the question. Calls on an existing homework look it up for
 * the calling teacher and then pass it to the shared intake, works and report helpers. Both Excel
 * exports start from `gradedOf`, so they refuse alike when there is nothing to export.
 */
import type { WordHomeworkForm } from '@/api/homework/wordHomework'
import type { QuestionZcType } from '@/api/words/zcType'
import { findWordQuestion, readableQuestion } from '@service/areas/wordQuestions/records'
import type { Fields, WithBody } from '@service/core/http/declaredCalls'
import { fieldsOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { readClasses, readPublishParams } from '@service/school/homework/publishing'
import { route, type TeacherCall } from '@service/school/route'
import { readHandIn, submitInfoOf, takeIn } from '@service/school/works/intake'
import { tableInBase64 } from '@service/school/works/workExports'
import { deleteWork, findWork, isGraded, worksIn } from '@service/school/works/works'
import { wordHomework, type WordDetails } from './homework'
import { exerciseName } from './exerciseNames'
import { wordIntake } from './intake'
import { wordWorks } from './records'
import { rankedPupils, reportOf, wordStats } from './classReport'
import { levelOf, scoreOf } from './verdicts'

const manage = '/user/homework/manage'

export const wordHomeworkRoutes = [
  /** Creates one homework for each class and returns the first. */
  route('POST', `${manage}/create/zc/v4`, (call) => {
    const chosen = readClasses(call, call.body.classIds)
    const fields = readForm(call, call.body)
    // Each class gets its own clone of the fields. The update call assigns into
    // `homework.settings`, so with one shared object an edit for one class could reach the others.
    // The answer reads `first`, so at least one class is needed.
    const [first] = chosen.map(({ id: classId }) =>
      wordHomework.add(call, { ...structuredClone(fields), classId, creatorId: call.teacher.id }),
    )
    return { homeworkId: first.id, classId: first.classId }
  }),

  /** What the app doesn't know of the settings stays. */
  route('POST', `${manage}/update/zc/:homeworkId`, (call) => {
    const homework = wordHomework.find(call, call.params.homeworkId)
    // `settings` and `details` are split off because `Object.assign` would replace them whole;
    // they are merged separately below.
    const { settings, details, ...fields } = readForm(call, call.body, readableQuestion)
    Object.assign(homework, fields)
    Object.assign(homework.settings, settings)
    // `readForm` answers generation 2 for whatever it reads. Keeping the stored one matters
    // because `wordGrader` picks the result page of a homework's sheets by it: a homework of
    // generation 1 would otherwise send its old sheets to the other page.
    homework.details = { ...details, generation: homework.details.generation }
  }),

  route(
    'POST',
    `${manage}/zcSubmitInfo/:homeworkId`,
    (call) => submitInfo(call, call.params.homeworkId, call.body).students,
  ),

  route('POST', `${manage}/zcSubmitInfoV2/:homeworkId`, (call) => {
    const { homeworkId } = call.params
    // The older call answers the bare list of students; this one keeps the counts beside it and
    // puts the homework's id on each pupil.
    const { students, ...counts } = submitInfo(call, homeworkId, call.body)
    return { ...counts, students: students.map((pupil) => ({ ...pupil, homeworkId })) }
  }),

  route('POST', '/user/zc/v2/submit/byHomework', (call) => {
    const homework = wordHomework.find(call, text(call.body.homeworkId))
    takeIn(call, wordIntake, homework, [readHandIn(call, homework, call.body)])
  }),

  route('DELETE', '/user/zc/record/delete/:id', (call) => {
    deleteWork(call, wordWorks, findWork(call, wordWorks, call.params.id))
  }),

  route('GET', '/user/zc/v2/statistic/hasCorrected/:homeworkId', (call) => {
    const { id: homeworkId } = wordHomework.find(call, call.params.homeworkId)
    // One graded sheet is enough for true; a homework without sheets answers false.
    return worksIn(call.state, wordWorks, { homeworkId }).some(isGraded)
  }),

  route('POST', '/user/zc/v2/statistic/report', (call) =>
    reportOf(call, wordHomework.find(call, text(call.body.homeworkId))),
  ),

  route('POST', '/user/zc/v2/export/statistic/excel/base64', (call) => {
    // The cells stand in the order of the headings below, so a column has to be added in both
    // places.
    const rows = gradedOf(call).map(({ pupil, result, rank }) => [
      pupil.studentNo,
      pupil.name,
      result.correctNum,
      result.wrongNum,
      result.score,
      levelOf(result.score),
      rank,
    ])
    return tableInBase64('成绩', [['学号', '姓名', '对', '错', '得分', '等级', '班次'], ...rows])
  }),

  route('POST', '/user/zc/v2/export/wrongWord/excel/base64', (call) => {
    // `errorRate` is a fraction: 0.333 is written as 33%.
    const rows = wordStats(gradedOf(call)).map(({ word, wrongCount, errorRate, students }) => [
      word,
      wrongCount,
      `${Math.round(errorRate * 100)}%`,
      students.map(({ studentName }) => studentName).join('、'),
    ])
    return tableInBase64('高频易错', [['词语', '写错人数', '错误率', '学生'], ...rows])
  }),

  route('GET', '/user/record/info/zcScoreStatus/:answerId', (call) => {
    const sheet = findWork(call, wordWorks, call.params.answerId)
    return { status: sheet.status, userScore: scoreOf(sheet) }
  }),
]

/**
 * Refuses an empty ranking, so that an export doesn't come out as a table of headings alone.
 */
function gradedOf(call: TeacherCall & WithBody<{ homeworkId: string }>) {
  const graded = rankedPupils(call, wordHomework.find(call, text(call.body.homeworkId)))
  if (!graded.length) throw new Refusal(1002, '没有可导出的批改记录')
  return graded
}

/**
 * Passes `scoreOf` along because the shared helper has no score rule for words. The type of
 * `search` is taken from that helper's fourth parameter and follows it when it changes.
 */
const submitInfo = (
  call: TeacherCall,
  homeworkId: string,
  search: Parameters<typeof submitInfoOf>[3],
) => submitInfoOf(call.state, wordHomework.find(call, homeworkId), wordWorks, search, scoreOf)

/** A co-teacher who edits a homework leaves it the owner's question, which `find` has to admit. */
function readForm(call: TeacherCall, body: Fields<WordHomeworkForm>, find = findWordQuestion) {
  const name = text(body.name).trim()
  // The name is trimmed first, so one of spaces alone is refused too.
  if (!name) throw new Refusal(400, '请输入作业名称')
  const questionId = text(body.zcQuestionId)
  const questionType = text(body.questionType) as QuestionZcType
  // The type of a chosen question wins over the type in the form; the form's own type counts only
  // without a question.
  const type = questionId ? find(call, questionId).type : questionType
  // An empty `correctType` falls back to the type settled above.
  const correctType = text(body.correctType) || type
  const details: WordDetails = {
    generation: 2,
    questionId,
    questionType: type,
    correctType,
    correctTypeStr: exerciseName(type, correctType),
  }
  // `name` and `details` come after the spread, so they win over publish parameters of the same
  // name.
  return { ...readPublishParams(fieldsOf(body)), name, details }
}
