/*
 * Serves the class report, its score list, its renewal and a spreadsheet of scores. Reading goes
 * through `reportOf`, which returns the stored report and makes one only if there is none;
 * refreshing calls `makeReport`, which always computes anew. Both return undefined when there is
 * nothing to report, and each route turns that into its own reply.
 */
import { Refusal } from '@service/core/http/refusal'
import { route } from '@service/school/route'
import { tableInBase64 } from '@service/school/works/workExports'
import { makeReport, reportOf } from './classReport'
import { smartHomework } from './homework'
import { scoreRows } from './resultTable'

const report = '/user/smartGrading/aggregation/homework/:homeworkId'

export const classReportRoutes = [
  route('GET', report, (call) => {
    const made = reportOf(call, smartHomework.find(call, call.params.homeworkId))
    if (!made) return { reportStatus: 'NOT_GENERATED' }
    const { body, pictures, isOutdated, generatedAt, isScored } = made
    const questions = body.questions.map((question, index) => {
      // There can be fewer pictures than questions, or none; a question without one gets null
      // instead of a list.
      const picture = pictures[index] && call.urlOf(pictures[index])
      // Both forms occur.
      const entry = index % 2 ? { imgUrl: picture } : picture
      return { ...question, questionImages: picture ? [entry] : null }
    })
    return {
      reportStatus: isOutdated ? 'OUTDATED' : 'READY',
      generatedAt: generatedAt.replace(' ', 'T'),
      isScored,
      report: { ...body, questions },
    }
  }),

  route('GET', `${report}/scores`, (call) => {
    // These are the scores stored with the report, so they stay as they were until a refresh.
    const made = reportOf(call, smartHomework.find(call, call.params.homeworkId))
    return made ? made.scores : { rows: [] }
  }),

  route('POST', `${report}/refresh`, (call) => {
    const made = makeReport(call, smartHomework.find(call, call.params.homeworkId))
    if (!made) throw new Refusal(1002, '暂无批改完成的作业')
  }),

  /** Like the other spreadsheet, it has the scores of now, not those of the report. */
  route(
    'POST',
    '/user/smartGrading/export/homework/:homeworkId/scoreList/excel/base64',
    async (call) => {
      const homework = smartHomework.find(call, call.params.homeworkId)
      const rows = scoreRows(call.state, homework)
      // Called only to learn whether there is a report, but it also makes and stores the first
      // one.
      if (!reportOf(call, homework)) throw new Refusal(1002, '没有可导出的批改记录')
      // The file name starts with the second cell of the second row, so it depends on the layout
      // that `scoreRows` returns.
      return {
        base64: await tableInBase64('学生成绩', rows),
        fileName: `${rows[1][1]}_${homework.name}_学生成绩.xlsx`,
      }
    },
  ),
]
