/*
 * Lists the detail page of a homework, opened on a sample from the running server.
 */
import { sampleSmartHomework } from '@service/areas/smartHomework/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  {
    path: '/pages/homework/smart/detail/index',
    query: (server) => ({ homeworkId: sampleSmartHomework(server).open.id }),
  },
] satisfies PageAddress[]
