/*
 * Selects essays and passes them to exportWorks, along with a callback that builds the document
 * from a title and a list of works. Six routes go through exportReports and differ just in the
 * selection, by chosenWorks or groupedWorks, and in the format. The pupils' collection and the
 * polished versions call exportWorks themselves, as they need their own order or their own pages.
 */
import type { EssayExportConfig } from '@/api/preferences/exportConfigs'
import { findPolishKind, polishCodes } from '@service/areas/essays/polishKinds'
import { essays, type StoredEssay } from '@service/areas/essays/records'
import { listOf, text } from '@service/core/http/fields'
import { route, type TeacherCall } from '@service/school/route'
import type { Arrangement } from '@service/school/works/arrangement'
import {
  chosenWorks,
  exportWorks,
  groupedWorks,
  type ExportFormat,
} from '@service/school/works/workExports'
import { essayReports, polishedSheets } from './batchReports'
import { essayExportPreferences } from './preferences'

const path = '/user/record/export'

/** Many essays in one file, which is made in the background. */
export const essayBatchExportRoutes = [
  route('POST', `${path}/batch/exec/v2`, (call) =>
    exportReports(call, chosenWorks(call, essays, call.body), 'docx'),
  ),

  route('POST', `${path}/batch/pdf`, (call) =>
    exportReports(call, chosenWorks(call, essays, call.body), 'pdf'),
  ),

  route('GET', `${path}/batch/v2/:batchId`, (call) =>
    exportReports(call, groupedWorks(call, essays, call.params), 'docx'),
  ),

  route('GET', `${path}/pdfByBatchId/:batchId`, (call) =>
    exportReports(call, groupedWorks(call, essays, call.params), 'pdf'),
  ),

  route('GET', `${path}/export/v2/:homeworkId`, (call) =>
    exportReports(call, groupedWorks(call, essays, call.params), 'docx'),
  ),

  route('GET', `${path}/pdfByHomeworkId/:homeworkId`, (call) =>
    exportReports(call, groupedWorks(call, essays, call.params), 'pdf'),
  ),

  /** A collection: all the essays of one pupil, then those of the next. */
  route('POST', `${path}/exportStudentReport/v2`, (call) => {
    // Gathers the essays of all homeworks first; the filter below then goes pupil by pupil.
    // Homeworks [1, 2] and pupils [B, A] give B1, B2, A1, A2, so both lists of the request set the
    // order.
    const works = listOf(call.body.homeworkIds).flatMap((homeworkId) =>
      groupedWorks(call, essays, { homeworkId }),
    )
    // Read once before the export, so that all its reports share the same settings.
    const config = configOf(call)
    exportWorks(call, {
      title: '作文集',
      format: 'docx',
      works: listOf(call.body.studentIds).flatMap((id) =>
        works.filter(({ pupilId }) => pupilId === text(id)),
      ),
      report: (title, graded) => essayReports(call, config, title, graded),
    })
  }),

  route('POST', `${path}/batch/polish`, (call) => {
    const kind = findPolishKind(polishCodes, call.body.type)
    // Without `ids` the whole group is exported, while an empty list selects nothing. The ids are
    // compared strictly, so they must be sent as text, just as they are stored.
    const { ids } = call.body
    const works = groupedWorks(call, essays, call.body)
    exportWorks(call, {
      title: kind.name,
      format: 'docx',
      works: ids === undefined ? works : works.filter(({ id }) => listOf(ids).includes(id)),
      // polishedSheets reads correctResult without a check, so this callback must be given graded
      // essays only.
      report: (title, graded) => polishedSheets(title, graded, kind),
      arrangement: arrangementOf(configOf(call)),
    })
  }),
]

/**
 * Looked up for each request, so changed preferences apply from the next export on.
 */
const configOf = ({ state, teacher }: TeacherCall) => essayExportPreferences.of(state, teacher.id)

const arrangementOf = (config: EssayExportConfig): Arrangement<StoredEssay> => ({
  config,
  // An essay without a result has no topic and gives undefined here.
  topicOf: ({ correctResult }) => correctResult?.require.name,
})

/**
 * The same config shapes the reports and their arrangement, so the two can't disagree within a
 * file.
 */
function exportReports(call: TeacherCall, works: StoredEssay[], format: ExportFormat) {
  const config = configOf(call)
  exportWorks(call, {
    title: '作文批改报告',
    format,
    works,
    // Uses the title and the works that exportWorks passes in, not the full list given above.
    report: (title, graded) => essayReports(call, config, title, graded),
    arrangement: arrangementOf(config),
  })
}
