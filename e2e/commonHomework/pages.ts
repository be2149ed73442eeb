/*
 * Names addresses for the homework pages; the variant for editing takes its homework id from the
 * server's open sample.
 */
import type { PageAddress } from '@e2e/support/everyPage/addresses'
import { sampleCommonHomework } from '@service/areas/commonHomework/samples'

export default [
  { path: '/pages/homework/common/index' },
  {
    path: '/pages/homework/common/index',
    variant: 'editing',
    query: (server) => ({ homeworkId: sampleCommonHomework(server).open.id }),
  },
  { path: '/pages/homework/common/studentPreview/index' },
] satisfies PageAddress[]
