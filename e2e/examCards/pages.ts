/*
 * Gives the addresses of the answer card pages, with ids from the sample exams of the server being
 * visited. The publish page comes twice, with different exams, so its second entry needs a
 * variant.
 */
import { sampleCardExams } from '@service/areas/examCards/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  {
    path: '/pages/agent/answer-sheet-exam/index',
    query: (server) => ({ id: sampleCardExams(server).midterm.id }),
  },
  {
    path: '/pages/agent/answer-sheet-exam/publish',
    query(server) {
      const { id, classIds } = sampleCardExams(server).midterm
      return { examConfigId: id, classId: classIds[0], className: '向日葵中队' }
    },
  },
  {
    path: '/pages/agent/answer-sheet-exam/publish',
    variant: 'published',
    query(server) {
      const { id, classIds } = sampleCardExams(server).reading
      return { examConfigId: id, classId: classIds[0], className: '' }
    },
  },
] satisfies PageAddress[]
