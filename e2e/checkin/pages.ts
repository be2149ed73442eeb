/*
 * Describes how to open a check-in task's detail page and the comment page for one piece of work,
 * both from the running sample task.
 */
import { checkinWorks } from '@service/areas/checkin/homework'
import { sampleCheckins } from '@service/areas/checkin/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  {
    path: '/pages/homework/clock/detail/index',
    query: (server) => ({ checkInId: sampleCheckins(server).running.id }),
  },
  {
    path: '/pages/homework/clock/comment/index',
    query: (server) => {
      // The three ids must belong together, so day and submission are taken from a work found
      // under this task.
      const { id } = sampleCheckins(server).running
      const work = checkinWorks(server.state).find(({ homeworkId }) => homeworkId === id)!
      return { checkInId: id, checkInDayId: work.dayId, checkInSubmissionId: work.id }
    },
  },
] satisfies PageAddress[]
