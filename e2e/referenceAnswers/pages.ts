/*
 * Lists the upload page for a reference answer, in edit mode, and the page that regrades a batch,
 * each with the id of a sample.
 */
import { sampleReferenceAnswers, sampleSmartBatches } from '@service/areas/smartHomework/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  {
    path: '/pages/homework/smart/uploadAnswer/index',
    query: (server) => ({ questionId: sampleReferenceAnswers(server).unread.id, editMode: '1' }),
  },
  {
    path: '/pages/homework/smart/fastUpload/regrade',
    query: (server) => ({ batchId: sampleSmartBatches(server).withFailures.id }),
  },
] satisfies PageAddress[]
