/*
 * Gives the detail page's address for the open sample essay homework, with its class and zwType.
 */
import { sampleEssayHomework } from '@service/areas/essays/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  {
    path: '/pages/homework/detail/index',
    query(server) {
      const { id, classId } = sampleEssayHomework(server).open
      return { homeworkId: id, zwType: 'Chinese', classId }
    },
  },
] satisfies PageAddress[]
