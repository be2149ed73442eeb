/*
 * Lists the pages of scan homework, from the form and its rules to the details, the pupils' codes,
 * the scanning and the statistics. Queries are functions because the ids exist only once a server
 * is there.
 */
import type { PageAddress } from '@e2e/support/everyPage/addresses'
import { sampleScanHomework } from '@service/areas/scanHomework/samples'

export default [
  { path: '/pages/index/chooseAnswerSheet/index' },
  { path: '/pages/homework/scan/new' },
  {
    path: '/pages/homework/scan/new',
    variant: 'editing',
    query: (server) => ({ homeworkId: sampleScanHomework(server).copybook.id }),
  },
  { path: '/pages/homework/scan/ruleSetting', sheets: ['新增规则'] },
  {
    path: '/pages/homework/scan/detail',
    query: (server) => ({ homeworkId: sampleScanHomework(server).copybook.id }),
  },
  {
    path: '/pages/homework/scan/studentQr',
    // This page goes by class and not by homework, so it gets the class of the copybook.
    query: (server) => ({
      classId: sampleScanHomework(server).copybook.classId,
      className: '向日葵中队',
    }),
  },
  {
    path: '/pages/homework/scan/scanPage',
    // The homework's id is called id here, but homeworkId on the detail page.
    query: (server) => ({ id: sampleScanHomework(server).copybook.id, title: '生字抄写本' }),
  },
  {
    path: '/pages/agent/hw-stats/scan',
    query: (server) => ({ id: sampleScanHomework(server).workbook.id }),
  },
] satisfies PageAddress[]
