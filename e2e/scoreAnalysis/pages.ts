/*
 * Lists the pages that analyse one exam and compare several, both with the same query of the
 * midterm's sheet id and class id.
 */
import { sampleScoreSheets } from '@service/areas/scoreSheets/samples'
import type { LocalServer } from '@service/server'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

const midterm = (server: LocalServer) => {
  const { id, classId } = sampleScoreSheets(server).midterm
  return { sheetId: id, classId }
}

export default [
  { path: '/pages/private-score/gradeAnalysis/index', query: midterm },
  { path: '/pages/private-score/compareAnalysis/index', query: midterm },
] satisfies PageAddress[]
