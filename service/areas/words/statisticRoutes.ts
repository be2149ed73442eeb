/*
 * Answers a teacher's questions about graded word sheets: frequent errors, score levels, pupils by
 * level, pass rates of a class's homework, and a table to download. No figure is stored; each
 * request computes it anew from the verdicts on the sheets, so a changed verdict shows in the next
 * answer. Most handlers first get their sheets from gradedSheets, which takes either a batch or a
 * homework, and pass them to the functions of verdicts. The two that deal only with homework go
 * through rankedPupils instead.
 */
import type { ExportTarget } from '@/api/exports/batchExports'
import type { FrequentError, HomeworkOrder, ZcHomeworkStat } from '@/api/words/wordStatistics'
import type { Fields } from '@service/core/http/declaredCalls'
import { text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import { latestFirst } from '@service/core/paging'
import { findClass } from '@service/school/classes'
import { route, type TeacherCall } from '@service/school/route'
import { tableInBase64 } from '@service/school/works/workExports'
import { isGraded, worksIn } from '@service/school/works/works'
import { rankedPupils } from './classReport'
import { wordHomework, wordHomeworkFields } from './homework'
import { wordBatches, wordWorks, type WordWork } from './records'
import { levelNames, levelOf, resultOf, wrongWords } from './verdicts'

/** The service imports no values from the app; the type keeps both equal. */
const homeworkOrder: typeof HomeworkOrder = { passRate: 1, time: 2 }

const path = '/user/zc/statistic'

/**
 * Both kinds give the same answer. The ids are just positions in the list, counted from 1 with the
 * highest rate first, so they can change with the verdicts. Rates are percentages with one
 * decimal: 2 of 3 sheets gives 66.7.
 */
export const statisticRoutes = [
  ...(['wrongWord', 'writingErrors'] as const).map((kind) =>
    route('POST', `${path}/${kind}`, (call) =>
      wrongWords(gradedSheets(call, call.body)).map(({ word, rate }, index): FrequentError => ({
        id: String(index + 1),
        word,
        errorRate: Math.round(rate * 1000) / 10,
      })),
    ),
  ),

  route('POST', `${path}/scoreLevel`, (call) => {
    const levels = gradedSheets(call, call.body).map(levelOfSheet)
    // Without this, the percentages would be 0 / 0, which is NaN.
    if (!levels.length) return []
    // Levels that no sheet reached are listed too, with a count of 0, in the order of levelNames.
    return levelNames.map((level) => {
      const count = levels.filter((other) => other === level).length
      return { level, count, percentage: (count / levels.length) * 100 }
    })
  }),

  route('POST', `${path}/studentScoresByLevel`, (call) => {
    const homework = wordHomework.find(call, text(call.body.homeworkId))
    const rows = rankedPupils(call, homework).map(({ pupil, work, result }) => ({
      answerId: work.id,
      studentName: pupil.name,
      userScore: result.score,
      level: levelOf(result.score),
    }))
    // '全部' lets every row through. Any other value has to equal a level's name, so an unknown or
    // missing one gives an empty list.
    return rows.filter(({ level }) => call.body.level === '全部' || call.body.level === level)
  }),

  route('POST', `${path}/homeworkByClass/:classId`, (call) => {
    const { id } = findClass(call, call.params.classId)
    // Oldest first, which is already the ascending order by time. The filter makes a new array, so
    // sorting leaves the one from visibleTo as it was.
    const stats = wordHomework
      .visibleTo(call)
      .filter(({ classId }) => classId === id)
      .sort(latestFirst)
      .reverse()
      .map((homework): ZcHomeworkStat => {
        const { questionInfo, zcQuestionId } = wordHomeworkFields(call.state, homework)
        const passRate = passRateOf(rankedPupils(call, homework).map(({ work }) => work))
        return {
          homeworkId: homework.id,
          name: homework.name,
          questionType: questionInfo.type,
          questionTypeStr: questionInfo.typeStr,
          zcQuestionId,
          passRate,
          rateColor: passRate < 70 ? '#cf2222' : '#15803d',
          createTime: homework.createTime,
        }
      })
    // The sort is stable: homework with equal pass rates stays oldest first, or newest first once
    // reversed.
    if (Number(call.body.sortBy) === homeworkOrder.passRate) {
      stats.sort((a, b) => a.passRate - b.passRate)
    }
    // Only an explicit false turns the order round; a missing isAsc means ascending.
    return call.body.isAsc === false ? stats.reverse() : stats
  }),

  route('POST', '/user/zc/export/statistic/excel/base64', (call) => {
    const sheets = gradedSheets(call, call.body)
    if (!sheets.length) throw new Refusal(1002, '没有可导出的批改记录')
    const rows = sheets.map((sheet) => {
      const { correctNum, wrongNum, score } = resultOf(sheet)
      return [sheet.name, correctNum, wrongNum, score, levelOf(score)]
    })
    return tableInBase64('成绩', [['姓名', '对', '错', '得分', '等级'], ...rows])
  }),
]

/**
 * Declared after the routes that use it, which works because handlers run only once the module has
 * loaded.
 */
const levelOfSheet = (sheet: WordWork) => levelOf(resultOf(sheet).score)

/**
 * A whole percentage: 2 passed of 3 gives 67. No sheets gives 0, not NaN.
 */
function passRateOf(sheets: WordWork[]) {
  // The name must match the lowest level in verdicts. Scores are rounded before they are compared,
  // so 25 right of 42 words, 59.5 percent, becomes 60 and passes.
  const passed = sheets.filter((sheet) => levelOfSheet(sheet) !== '不及格')
  return sheets.length ? Math.round((passed.length / sheets.length) * 100) : 0
}

/** Those of the batch or the homework that a request names. */
function gradedSheets(call: TeacherCall, target: Fields<ExportTarget>): WordWork[] {
  // If a request names both, the batch wins. An empty batchId counts as none.
  const { batchId, homeworkId } = target as { batchId?: unknown; homeworkId?: unknown }
  if (!batchId) {
    return rankedPupils(call, wordHomework.find(call, text(homeworkId))).map(({ work }) => work)
  }
  // Looked up through the call first, so that a batch the teacher may not see is refused before
  // any sheet is read.
  const batch = { batchId: wordBatches.find(call, text(batchId)).id }
  return worksIn(call.state, wordWorks, batch).filter(isGraded)
}
