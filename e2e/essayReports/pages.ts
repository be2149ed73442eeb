/*
 * Gives the pages about a class's essays their homework: the copied sample through the shared
 * `query`, and the reported sample for the two entries that show a report.
 */
import { sampleCopiedHomework, sampleReportedHomework } from '@service/areas/essayReports/samples'
import { essays } from '@service/areas/essays/records'
import { worksIn } from '@service/school/works/works'
import type { PageAddress } from '@e2e/support/everyPage/addresses'
import type { LocalServer } from '@service/server'

const query = (server: LocalServer) => ({ homeworkId: sampleCopiedHomework(server).id })

export default [
  { path: '/pages/homework/dupCheck/index', query },
  {
    path: '/pages/homework/dupCheck/compare',
    query: (server) => {
      const { homeworkId } = query(server)
      // Compares the first and the third essay; the empty slot skips the second. Fewer than three
      // essays would leave `b` undefined and fail at `b.id`.
      const [a, , b] = worksIn(server.state, essays, { homeworkId })
      return { homeworkId, answerIdA: a.id, answerIdB: b.id }
    },
  },
  { path: '/pages/homework/goodSentence/index', sheets: ['编辑'], query },
  { path: '/pages/homework/statistic/index', query },
  {
    path: '/pages/homework/statistic/index',
    variant: 'with a report',
    query: (server) => ({ homeworkId: sampleReportedHomework(server).id }),
  },
  {
    path: '/pages/homework/statistic/report',
    query: (server) => ({ homeworkId: sampleReportedHomework(server).id }),
  },
] satisfies PageAddress[]
