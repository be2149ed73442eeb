/*
 * Gives the detail page's address for the open sample common homework, and names its 点评 sheet.
 */
import { sampleCommonHomework } from '@service/areas/commonHomework/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  {
    path: '/pages/homework/common/detail',
    sheets: ['点评'],
    query: (server) => ({ homeworkId: sampleCommonHomework(server).open.id }),
  },
] satisfies PageAddress[]
