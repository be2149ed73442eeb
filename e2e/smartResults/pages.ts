/*
 * Lists the pages that show graded works, with ids from the samples of the running server. The
 * result page comes twice, since a work is reached through a homework or through a batch, and
 * `variant` tells the two apart.
 */
import { smartWorks } from '@service/areas/smartHomework/records'
import { sampleSmartBatches, sampleSmartHomework } from '@service/areas/smartHomework/samples'
import { worksIn } from '@service/school/works/works'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  {
    path: '/pages/homework/smart/correctResult/index',
    variant: 'homework',
    sheets: ['编辑点评'],
    query: (server) => {
      const { id: homeworkId } = sampleSmartHomework(server).open
      // Opens the first work of the homework, so the sample must have at least one.
      return { homeworkId, answerId: worksIn(server.state, smartWorks, { homeworkId })[0].id }
    },
  },
  {
    path: '/pages/homework/smart/correctResult/index',
    variant: 'batch',
    query: (server) => {
      const { id: batchId, works } = sampleSmartBatches(server).unscored
      return { batchId, answerId: works[0].id }
    },
  },
  {
    path: '/pages/homework/common/result',
    // This address gets the answer's id alone, without its batch.
    query: (server) => ({ answerId: sampleSmartBatches(server).unscored.works[0].id }),
  },
  {
    path: '/pages/homework/smart/ExcellentHomework/index',
    query: (server) => ({ homeworkId: sampleSmartHomework(server).open.id }),
  },
] satisfies PageAddress[]
