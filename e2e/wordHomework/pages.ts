/*
 * Lists the addresses of the word homework pages, with queries built from the sample homework that
 * is still open. They are functions of the server, because the ids come from its data.
 */
import { sampleWordHomework } from '@service/areas/words/samples'
import { pupilsOf } from '@service/school/classes'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  {
    path: '/pages/zc/homework/index',
    query: (server) => ({ homeworkId: sampleWordHomework(server).open.id }),
  },
  {
    path: '/pages/zc/homework/analysisReport/index',
    query: (server) => ({ homeworkId: sampleWordHomework(server).open.id }),
  },
  {
    path: '/pages/zc/homework/upload',
    // The pupil is looked up through the homework's own class, so that the two ids in the query
    // belong together.
    query(server) {
      const { id, classId } = sampleWordHomework(server).open
      const studentId = pupilsOf(server.state, classId).at(-1)!.id
      return { homeworkId: id, studentId, questionType: 'Dictation' }
    },
  },
  {
    path: '/pages/zc/homework/gridPaper',
    query: (server) => ({ homeworkId: sampleWordHomework(server).open.id }),
  },
] satisfies PageAddress[]
