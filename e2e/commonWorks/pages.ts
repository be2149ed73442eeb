/*
 * Supplies queries for pages about works, with ids looked up in the server's state when a query is
 * asked for. Uploading uses the open homework, while the excellent works and the teacher's result
 * use the closed one.
 */
import { checkinWorks } from '@service/areas/checkin/homework'
import { sampleCheckins } from '@service/areas/checkin/samples'
import { commonWorks } from '@service/areas/commonHomework/records'
import { sampleCommonHomework } from '@service/areas/commonHomework/samples'
import { pupilsOf } from '@service/school/classes'
import { worksIn } from '@service/school/works/works'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  {
    path: '/pages/homework/common/upload',
    query: (server) => {
      const { id: homeworkId, classId } = sampleCommonHomework(server).open
      // The last pupil of the homework's class; an empty class would fail here, when `id` is read
      // from undefined.
      const { id: studentId, name: studentName } = pupilsOf(server.state, classId).at(-1)!
      return { homeworkId, studentId, studentName, subject: '语文', submitType: 'UNLIMITED' }
    },
  },
  {
    path: '/pages/homework/common/ExcellentHomework/index',
    query: (server) => ({ homeworkId: sampleCommonHomework(server).closed.id }),
  },
  {
    path: '/pages/homework/common/result',
    variant: 'read by the teacher',
    query: (server) => {
      const { id: homeworkId } = sampleCommonHomework(server).closed
      // Takes the first stored work, so the closed sample needs at least one.
      return { answerId: worksIn(server.state, commonWorks, { homeworkId })[0].id }
    },
  },
  {
    path: '/pages/homework/clock/comment/result',
    query: (server) => {
      const { id: homeworkId } = sampleCheckins(server).running
      return { answerId: worksIn(server.state, checkinWorks, { homeworkId })[0].id }
    },
  },
] satisfies PageAddress[]
