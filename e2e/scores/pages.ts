/*
 * Lists the addresses of the score pages with the query that each needs, taking the ids from the
 * samples of the running server.
 */
import { sampleScoreSheets } from '@service/areas/scoreSheets/samples'
import { recordsOf } from '@service/areas/scoreSheets/sheets'
import type { LocalServer } from '@service/server'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

/**
 * Needs a sheet with at least one record, as `[0].id` throws on an empty list.
 */
const firstRecord = (server: LocalServer, sheetId: string) => ({
  sheetId,
  recordId: recordsOf(server.state, sheetId)[0].id,
})

export default [
  { path: '/pages/private-score/index' },
  {
    path: '/pages/private-score/gradeDetails/index',
    query: (server) => ({ examId: sampleScoreSheets(server).midterm.id }),
  },
  {
    path: '/pages/private-score/studentReportCard/index',
    sheets: ['修改分数'],
    query: (server) => firstRecord(server, sampleScoreSheets(server).midterm.id),
  },
  {
    path: '/pages/private-score/studentPreview/index',
    // The preview uses the unit sheet, and the role is passed along with the ids.
    query: (server) => ({
      ...firstRecord(server, sampleScoreSheets(server).unit.id),
      previewRole: 'student',
    }),
  },
] satisfies PageAddress[]
