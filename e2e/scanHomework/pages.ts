import type { PageAddress } from '@e2e/support/everyPage/addresses'
import { sampleScanHomework } from '@service/areas/scanHomework/samples'

export default [
  {
    path: '/pages/homework/scan/scanPage',
    query: (server) => ({ id: sampleScanHomework(server).copybook.id, title: '生字抄写本' }),
  },
  {
    path: '/pages/agent/hw-stats/scan',
    query: (server) => ({ id: sampleScanHomework(server).workbook.id }),
  },
] satisfies PageAddress[]
