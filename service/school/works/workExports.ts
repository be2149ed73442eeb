import type { ExportChoice } from '@/api/exports/batchExports'
import { day, localDate } from '@service/core/clock'
import {
  archive,
  pdfDocument,
  spreadsheet,
  wordDocument,
  type Cell,
  type Report,
  type ReportPart,
} from '@service/core/documents'
import type { Fields } from '@service/core/http/declaredCalls'
import { listOf, text } from '@service/core/http/fields'
import { Refusal } from '@service/core/http/refusal'
import type { Context, JobContext } from '@service/core/service'
import type { State } from '@service/core/state'
import type { Table } from '@service/core/tables'
import { classes, labelOfClass } from '@service/school/classes'
import { startExport } from '@service/school/exportJobs'
import { allHomework } from '@service/school/homework/homework'
import type { TeacherContext } from '@service/school/teachers'
import { fileNameOf, inPreferredOrder, type Arrangement } from './arrangement'
import { findWork, isGraded, maySeeWork, worksIn, type Work } from './works'

export type ExportFormat = 'docx' | 'pdf'

/** All works of a day, free or of a class, or those that the teacher picked. */
export function chosenWorks<Item extends Work>(
  call: TeacherContext & Context,
  table: Table<Item>,
  { duration, ids }: Fields<ExportChoice>,
): Item[] {
  if (duration === 'Custom') return listOf(ids).map((id) => findWork(call, table, text(id)))
  const date = localDate(call.clock.now() - (duration === 'Yesterday' ? day : 0))
  return table(call.state).filter(
    (work) => work.createTime.startsWith(date) && maySeeWork(call, work),
  )
}

/** The works of the batch or the homework that a request names. */
export function groupedWorks<Item extends Work>(
  call: TeacherContext,
  table: Table<Item>,
  { batchId, homeworkId }: { batchId?: unknown; homeworkId?: unknown },
): Item[] {
  const group = batchId ? { batchId: text(batchId) } : { homeworkId: text(homeworkId) }
  return worksIn(call.state, table, group).filter((work) => maySeeWork(call, work))
}

interface WorksExport<Item> {
  title: string
  format: ExportFormat
  works: Item[]
  report(title: string, graded: Item[]): Promise<Report>
  /** None: one file, in the order of `works`. */
  arrangement?: Arrangement<Item>
}

/** Starts an export job with the graded ones among the works. */
export function exportWorks<Item extends Work>(
  call: TeacherContext & JobContext,
  { title, format, works, report, arrangement }: WorksExport<Item>,
) {
  const graded = works.filter(isGraded)
  if (!graded.length) throw new Refusal(1002, '没有可导出的批改记录')
  const write = async (some: Item[]) =>
    (format === 'pdf' ? pdfDocument : wordDocument)(await report(title, some))

  async function make() {
    if (!arrangement) return { bytes: await write(graded), suffix: format }
    const sorted = inPreferredOrder(call.state, graded, arrangement.config)
    if (arrangement.config.exportFileStyle !== 0) {
      return { bytes: await write(sorted), suffix: format }
    }
    const files = sorted.map(async (work) => ({
      name: `${fileNameOf(call.state, work, arrangement)}.${format}`,
      bytes: await write([work]),
    }))
    return { bytes: await archive(await Promise.all(files)), suffix: 'zip' }
  }

  const name = [...groupOf(call.state, graded), title].join('_')
  startExport(call, call.teacher, { name, totalNum: graded.length, make })
}

/** The homework and the class, where all works belong to the same. */
function groupOf(state: State, works: Work[]): string[] {
  const homework = works.flatMap(({ homeworkId }) => allHomework(state).get(homeworkId) ?? [])
  if (homework.length < works.length) return []
  const names = [
    homework.map(({ name }) => name),
    homework.map(({ classId }) => labelOfClass(classes(state).get(classId)!)),
  ]
  return names.filter((all) => new Set(all).size === 1).map(([name]) => name)
}

/** Every report of this service carries it, so that nobody takes it for a real one. */
export const sampleNote = '示例：本地服务不会真的批改，分数和评语都是样例'

/** A spreadsheet for a reply in JSON. */
export const tableInBase64 = async (name: string, rows: Cell[][]) =>
  (await spreadsheet([{ name, rows, note: sampleNote }])).toString('base64')

/** Each pupil gets a report of their own, to be handed out. */
export async function reportPerPupil<Item extends { name: string }>(
  title: string,
  works: Item[],
  partsOf: (work: Item) => Promise<ReportPart[]>,
): Promise<Report> {
  const chapters = works.map(async (work): Promise<ReportPart[]> => [
    { chapter: work.name || '未备注姓名' },
    ...(await partsOf(work)),
  ])
  return { title, note: sampleNote, parts: (await Promise.all(chapters)).flat() }
}
