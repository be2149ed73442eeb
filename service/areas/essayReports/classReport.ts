/*
 * Generates one analysis report for each essay homework and hands it out as a status, a PDF and a
 * web page. A request to generate stores a row without content and sets a timer; when it fires,
 * finishReport puts the written report into that row. The status, the PDF and the page all read
 * the same row, so whether it has content decides what each of them answers. The teacher's routes
 * look up the homework first, while the page needs only the id.
 */
import { essays } from '@service/areas/essays/records'
import { pdfDocument, type Report } from '@service/core/documents'
import { Refusal } from '@service/core/http/refusal'
import type { State } from '@service/core/state'
import { defineTable } from '@service/core/tables'
import { reportHtml, type WebPage } from '@service/core/webPages'
import { classes, labelOfClass } from '@service/school/classes'
import { allHomework } from '@service/school/homework/homework'
import { submissionCounts } from '@service/school/homework/cards'
import { route } from '@service/school/route'
import { sampleNote } from '@service/school/works/workExports'
import { findEssayHomework, gradedPupils, scoreLevels, type EssayHomework } from './graded'

const status = { none: 0, generating: 1, ready: 2 }

interface ClassReport {
  homeworkId: string
  /** None while it is being generated. */
  content?: Report
}

/** One for each homework, by its id. */
const classReports = defineTable<ClassReport>({ belongsTo: { homeworkId: allHomework } })

const path = '/user/homework/manage'

export const reportRoutes = [
  route('GET', `${path}/report/status/:homeworkId`, (call) => {
    const report = classReports(call.state).get(findEssayHomework(call, call.params.homeworkId).id)
    if (!report) return status.none
    return report.content ? status.ready : status.generating
  }),

  route('GET', `${path}/report/generate/:homeworkId`, (call) => {
    const { state, clock } = call
    const homework = findEssayHomework(call, call.params.homeworkId)
    // The row exists from the moment generation begins, so a second request is refused while the
    // first is still waiting as well as afterwards.
    if (classReports(state).has(homework.id)) throw new Refusal(400, '该作业已生成过分析报告')
    if (!gradedPupils(state, homework).length) throw new Refusal(1002, '没有批改完成的作文')
    // Stored before the timer is set, so that the status turns to "generating" at once.
    classReports(state).set(homework.id, { homeworkId: homework.id })
    // The report is written when the timer fires, so it covers the essays that are graded by then,
    // not those at the time of the request.
    clock.after(8000, () => finishReport(state, homework))
  }),

  route('POST', `${path}/renderReport/base64/:homeworkId`, async (call) => {
    const { id } = findEssayHomework(call, call.params.homeworkId)
    const content = classReports(call.state).get(id)?.content
    if (!content) throw new Refusal(1002, '分析报告还没有生成')
    return (await pdfDocument(content)).toString('base64')
  }),
]

/** The report as a web page. Anybody with its address may read it. */
export const reportPage: WebPage = {
  path: '/homework/report/:id',
  title: '班级作文分析报告',
  write: ({ state }, id) => {
    const content = classReports(state).get(id)?.content
    // Undefined both without a row and while the report is being generated.
    return content && reportHtml(content)
  },
}

/**
 * Replaces the waiting row, or creates one if there is none, so it can also be called without a
 * request to generate.
 */
export function finishReport(state: State, homework: EssayHomework) {
  const content = writeReport(state, homework)
  classReports(state).set(homework.id, { homeworkId: homework.id, content })
}

function writeReport(state: State, homework: EssayHomework): Report {
  const members = gradedPupils(state, homework)
  const results = members.map(({ essay }) => essay.correctResult!)
  // A score of 0 stays in; only essays without a score are left out, so they don't lower the
  // average.
  const scores = results.flatMap(({ userScore }) => (userScore === null ? [] : [userScore]))
  const sum = scores.reduce((total, score) => total + score, 0)
  const { submitNum, totalNum } = submissionCounts(state, homework, essays)
  const levels = scoreLevels(state, homework)
  // Keyed by title, so a problem that several essays share fills one row, with the correction that
  // was read last.
  const errors = new Map(
    results
      .flatMap(({ commentV2 }) => commentV2?.correctError ?? [])
      .map(({ title, content }) => [title, content]),
  )
  // The average has one decimal: 80, 85 and 88 give 253 / 3 = 84.33, shown as 84.3. Without any
  // score, the score line and the level table are both left out, since there would be a division
  // by zero and no highest or lowest score. The table of problems is likewise left out when it
  // would have only its head.
  return {
    title: `${homework.name}：班级作文分析报告`,
    note: sampleNote,
    parts: [
      { label: '班级', text: labelOfClass(classes(state).get(homework.classId)!) },
      { label: '提交', text: `${submitNum}/${totalNum}人，已批改${members.length}篇` },
      ...(scores.length
        ? [
            {
              label: '得分',
              text: `平均${Math.round((sum / scores.length) * 10) / 10}分，最高${Math.max(...scores)}分，最低${Math.min(...scores)}分`,
            },
            { heading: '成绩等级' },
            {
              table: [
                ['等级', '人数', '占比', '学生'],
                ...levels.map(({ name, members, percentage }) => [
                  name,
                  members.length,
                  `${percentage}%`,
                  members.map(({ pupil }) => pupil.name).join('、'),
                ]),
              ],
            },
          ]
        : []),
      ...(errors.size
        ? [{ heading: '常见问题' }, { table: [['原文问题', '改正建议'], ...errors] }]
        : []),
    ],
  }
}
