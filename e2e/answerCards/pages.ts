/*
 * Describes how to open the answer sheet page, with the sample unit test's id.
 */
import { sampleSheetExams } from '@service/areas/answerCards/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  {
    path: '/pages/agent/answer-sheet/index',
    query: (server) => ({ id: sampleSheetExams(server).unitTest.id }),
  },
] satisfies PageAddress[]
