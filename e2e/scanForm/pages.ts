/*
 * Lists the form for scan homework, empty and with an existing homework, along with the pages for
 * its rules and for choosing an answer sheet.
 */
import type { PageAddress } from '@e2e/support/everyPage/addresses'
import { sampleScanHomework } from '@service/areas/scanHomework/samples'

export default [
  { path: '/pages/homework/scan/new' },
  {
    path: '/pages/homework/scan/new',
    variant: 'editing',
    query: (server) => ({ homeworkId: sampleScanHomework(server).copybook.id }),
  },
  { path: '/pages/homework/scan/ruleSetting' },
  { path: '/pages/index/chooseAnswerSheet/index' },
] satisfies PageAddress[]
