/*
 * Writes reports about many works and turns them into files. The three report functions differ in
 * what they show of a work, but all hand their works to bind, which gives each its own chapter and
 * joins the chapters in order. The result is a plain Report, and makeFile alone decides whether it
 * becomes a PDF or a Word document.
 */
import { pdfDocument, wordDocument, type Report, type ReportPart } from '@service/core/documents'
import type { PolishKind } from '@service/areas/essays/polishKinds'
import type { StoredEssay } from '@service/areas/essays/records'
import { essayReport } from '@service/areas/essays/exports/report'
import { sentEssay } from '@service/areas/essays/replies'
import { cutIntoSheets } from '@service/school/works/sheets'
import type { Call } from '@service/core/http/router'
import { pictures } from '@service/core/pictures/background'
import { readStored } from '@service/core/storage'
import type { SmartWork, WordWork } from '@service/school/works/exercises'

/**
 * Only what the reports need of a call, so that they can also be written without a request, as
 * samples.ts does.
 */
type Asked = Pick<Call, 'state' | 'origin'>

export type Format = 'docx' | 'pdf'

/** One file about many works, ready to be printed. */
export const makeFile = async (report: Report, suffix: Format) => ({
  bytes: await (suffix === 'pdf' ? pdfDocument : wordDocument)(report),
  suffix,
})

export const essayReports = (call: Asked, title: string, essays: StoredEssay[]) =>
  bind(title, essays, async (essay) => {
    // The title of the single report is dropped, because the bound document has one of its own.
    const { parts } = await essayReport(call.state, sentEssay(call, essay))
    return parts
  })

/** One polished version of each essay, written on squared paper. */
export const polishedSheets = (title: string, essays: StoredEssay[], { field }: PolishKind) =>
  bind(title, essays, ({ answer, correctResult }) =>
    Promise.all(
      cutIntoSheets(correctResult![field] ?? '', answer.zwType).map(async (sheet) => ({
        picture: await pictures.drawEssay(sheet),
      })),
    ),
  )

/** Who handed in what and, where there are scores, with which. */
export async function exerciseReports(
  { state }: Asked,
  title: string,
  works: Array<WordWork | SmartWork>,
): Promise<Report> {
  // Only smart works have a subject. Word works get undefined, which keeps this list in step with
  // works.
  const scores = works.map((work) =>
    'subject' in work ? work.correctResult?.scoring_summary?.score : undefined,
  )
  // One score is enough for the column. The comparison is with undefined, so a score of 0 counts
  // too.
  const isScored = scores.some((score) => score !== undefined)
  const rows = works.map(({ name, createTime }, index) =>
    isScored ? [name, createTime, scores[index]] : [name, createTime],
  )
  // Must have as many columns as the rows above.
  const head = isScored ? ['姓名', '提交时间', '得分'] : ['姓名', '提交时间']
  const { parts } = await bind(title, works, async ({ userImgAnswerList }) => {
    const pages = userImgAnswerList.map(({ imgUrl }) => readStored(state, imgUrl))
    // A picture that is no longer stored is skipped, and the others keep their order.
    return (await Promise.all(pages)).flatMap((page) => (page ? [{ picture: page.bytes }] : []))
  })
  // bind leaves out the page break before its first chapter, so one is added here to keep the
  // table on a page of its own.
  return { title, parts: [{ table: [head, ...rows] }, { newPage: true }, ...parts] }
}

/** Every pupil gets sheets of their own. */
async function bind<Item extends { name: string }>(
  title: string,
  works: Item[],
  partsOf: (work: Item) => Promise<ReportPart[]>,
): Promise<Report> {
  // The chapters are made at the same time, yet Promise.all returns them in the order of works.
  const chapters = works.map(async (work): Promise<ReportPart[]> => [
    { newPage: true },
    { heading: work.name || '未备注姓名' },
    ...(await partsOf(work)),
  ])
  // Each chapter begins with a page break, and slice(1) removes the very first one, which would
  // leave an empty page at the front.
  return { title, parts: (await Promise.all(chapters)).flat().slice(1) }
}
