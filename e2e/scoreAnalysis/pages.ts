import { sampleScoreSheets } from '@service/areas/scoreSheets/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  {
    path: '/pages/private-score/gradeAnalysis/index',
    query: (server) => {
      const { id, classId } = sampleScoreSheets(server).midterm
      return { sheetId: id, classId }
    },
  },
] satisfies PageAddress[]
