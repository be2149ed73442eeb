/*
 * Adds sample exports of one teacher: four finished ones of different ages and kinds, and one that
 * finishes a minute later. All of them cover the essays in the batch of one sample essay. The
 * contents are handed over as functions, so that no document has to be made while the samples are
 * set up.
 */
import { essays } from '@service/areas/essays/records'
import { sampleEssays } from '@service/areas/essays/samples'
import { minute } from '@service/core/clock'
import { archive, pdfDocument, spreadsheet, wordDocument } from '@service/core/documents'
import { daysAgo, defineSample } from '@service/core/samples'
import { addExport, finishExport } from '@service/school/exportJobs'
import { sampleAccounts } from '@service/school/samples'
import { sampleNote } from '@service/school/works/workExports'
import { worksIn } from '@service/school/works/works'
import { essayReports } from './batchReports'
import { essayExportPreferences } from './preferences'

/** Exports of earlier days, whose files are made at the first download, and one that is running. */
export const sampleEssayExports = defineSample((context) => {
  const { state, clock } = context
  const { teacher } = sampleAccounts(context)
  // Asking for the sample essays here also gives the batch id, so the exports cover essays that
  // exist.
  const works = worksIn(state, essays, { batchId: sampleEssays(context).oldBookshop.batchId })

  // The age is in days before now. Each job counts all the works, even where the file is a single
  // table.
  const add = (age: number, name: string) =>
    addExport(daysAgo(context, age), teacher, { name, totalNum: works.length })
  const config = essayExportPreferences.of(state, teacher.id)
  // Leaving out the arguments gives the whole batch under the usual title; the zip passes one
  // essay at a time instead.
  const report = (chosen = works, title = '作文批改报告') =>
    essayReports({ state, urlOf: (path) => path }, config, title, chosen)

  const makeWord = async (chosen = works) => wordDocument(await report(chosen))
  const makePdf = async (title?: string) => pdfDocument(await report(works, title))
  const makeZip = async () => {
    // Each essay gets its own Word file, named by pupil and title. The name reads the result
    // without a check, so the works must be graded.
    const files = works.map(async (essay) => ({
      name: `${essay.name}_《${essay.correctResult!.require.name}》.docx`,
      bytes: await makeWord([essay]),
    }))
    return archive(await Promise.all(files))
  }
  // An ungraded essay keeps its row with empty cells. The time is cut to minutes: '2030-01-02
  // 22:00:00' becomes '2030-01-02 22:00'.
  const rows = [
    ['学生', '题目', '得分', '总分', '提交时间'],
    ...works.map(({ name, createTime, correctResult }) => [
      name,
      correctResult?.require.name,
      correctResult?.userScore,
      correctResult?.score,
      createTime.slice(0, 16),
    ]),
  ]
  const makeScores = () => spreadsheet([{ name: '成绩', rows, note: sampleNote }])

  // This job is only added now; finishExport is called from the timer, so until then it remains
  // unfinished.
  const running = add(0, '本周作文批改报告')
  // Long enough to see it running after the service has started.
  clock.after(minute, () => finishExport(state, running, () => makePdf(running.name), 'pdf'))

  return {
    running,
    word: finishExport(state, add(2, '作文批改报告'), makeWord, 'docx'),
    pdf: finishExport(state, add(5, '作文批改报告（打印）'), makePdf, 'pdf'),
    scores: finishExport(state, add(9, '作文成绩表'), makeScores, 'xlsx'),
    zip: finishExport(state, add(14, '作文批改报告（每人一份）'), makeZip, 'zip'),
  }
})
