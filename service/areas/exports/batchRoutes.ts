/*
 * Turns requests for many works into export jobs. Each route first chooses works, either those
 * picked by day or id or those handed in together, then keeps the graded ones and passes them to
 * start with a function that writes the report. Choosing and refusing happen while the request is
 * answered, and the report is written only when the job calls make. The teacher's works are thus
 * fixed before the job begins.
 */
import { localTime } from '@service/core/clock'
import type { Report } from '@service/core/documents'
import { polishKinds } from '@service/areas/essays/polishKinds'
import { listOf, text } from '@service/core/http/fields'
import { Refusal, route, type TeacherCall } from '@service/core/http/router'
import { essayReports, exerciseReports, makeFile, polishedSheets, type Format } from './reports'
import {
  findOwnWork,
  freeWorks,
  isGraded,
  worksIn,
  type Work,
  type WorkBatch,
  type WorkGroup,
  type Works,
} from '@service/school/works/works'
import { startExport } from './routes'

const essays = '/user/record/export'
const smart = '/user/smartGrading/export'

/** Many works in one file, which is made in the background. */
export const batchExportRoutes = [
  route('POST', `${essays}/batch/exec/v2`, (call) => exportEssays(call, chosen, 'docx')),
  route('POST', `${essays}/batch/pdf`, (call) => exportEssays(call, chosen, 'pdf')),
  route('GET', `${essays}/batch/v2/:batchId`, (call) => exportEssays(call, together, 'docx')),
  route('GET', `${essays}/pdfByBatchId/:batchId`, (call) => exportEssays(call, together, 'pdf')),
  route('GET', `${essays}/export/v2/:homeworkId`, (call) => exportEssays(call, together, 'docx')),
  route('GET', `${essays}/pdfByHomeworkId/:homeworkId`, (call) =>
    exportEssays(call, together, 'pdf'),
  ),

  route('POST', `${essays}/batch/polish`, (call) => {
    // Types are counted from 3, so type 5 takes polishKinds[2]. A smaller number, one beyond the
    // list or something that is no number finds nothing and is refused.
    const kind = polishKinds[Number(call.body.type) - 3]
    if (!kind) throw new Refusal(400, '润色类型不正确')
    const works = graded(together(call, call.state.essays))
    start(
      call,
      `${kind.name}（稿纸）`,
      works,
      (title) => polishedSheets(title, works, kind),
      'docx',
    )
  }),

  route('POST', '/user/zc/v2/export/batchByIds', (call) => exportWords(call, chosen)),
  route('GET', '/user/zc/v2/export/batch/:batchId', (call) => exportWords(call, together)),
  route('GET', '/user/zc/export/class/:homeworkId', (call) => exportWords(call, together)),

  route('POST', `${smart}/word/batch`, (call) => exportSmart(call, 'docx')),
  route('POST', `${smart}/pdf/batch`, (call) => exportSmart(call, 'pdf')),
]

/**
 * Generic in the work, so that the same two choosers serve essays, word exercises and smart
 * homework, and each caller gets back its own type.
 */
type Choose = <Item extends Work>(call: TeacherCall, works: Works<WorkBatch, Item>) => Item[]

/** Those of a day, or those that the teacher picked. */
const chosen: Choose = (call, works) => {
  const { duration, ids } = call.body
  // Picked ids are looked up one by one, in the order in which the teacher sent them, and their
  // dates play no part.
  if (duration === 'Custom') return listOf(ids).map((id) => findOwnWork(works, call, text(id)))
  // Whatever is neither Custom nor Yesterday counts as today.
  const daysAgo = duration === 'Yesterday' ? 1 : 0
  // The first ten characters of the local time are its date. They are compared as text with the
  // start of createTime, so both must be written in the same format.
  const day = localTime(call.clock.now() - daysAgo * 24 * 3600_000).slice(0, 10)
  return freeWorks(works, call).filter(({ createTime }) => createTime.startsWith(day))
}

/** What was handed in together, named by the path or by the body. */
const together: Choose = (call, works) => {
  // The path is spread last and wins over a body that has the same field.
  const { batchId, homeworkId } = { ...call.body, ...call.params } as Record<string, unknown>
  // A batch goes before a homework if both are named. A request that names neither looks for the
  // homework 'none', so it doesn't search with an empty id.
  const group: WorkGroup = batchId
    ? { batchId: text(batchId) }
    : { homeworkId: text(homeworkId) || 'none' }
  // Ids can be those of a colleague, so the group is narrowed to the caller's own works.
  return worksIn(works, group).filter(({ userId }) => userId === call.teacher.id)
}

function graded<Item extends Work>(works: Item[]): Item[] {
  const found = works.filter(isGraded)
  // Ungraded works are left out silently as long as one graded work remains. With three works of
  // which one is graded, the export has one.
  if (!found.length) throw new Refusal(1002, '没有可导出的批改记录')
  return found
}

function exportEssays(call: TeacherCall, choose: Choose, format: Format) {
  const works = graded(choose(call, call.state.essays))
  start(call, '作文批改报告', works, (title) => essayReports(call, title, works), format)
}

function exportWords(call: TeacherCall, choose: Choose) {
  const works = graded(choose(call, call.state.wordWorks))
  start(call, '字词批改报告', works, (title) => exerciseReports(call, title, works), 'pdf')
}

function exportSmart(call: TeacherCall, format: Format) {
  // Smart homework is exported by group only, whatever duration or ids the body has.
  const works = graded(together(call, call.state.smartWorks))
  start(call, '作业批改报告', works, (title) => exerciseReports(call, title, works), format)
}

function start(
  call: TeacherCall,
  name: string,
  works: Work[],
  report: (title: string) => Promise<Report>,
  format: Format,
) {
  // The name of the job is also the title of the report. Nothing is drawn before make is called.
  const make = async () => makeFile(await report(name), format)
  startExport(call, call.teacher, { name, totalNum: works.length, make })
}
