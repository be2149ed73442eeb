/*
 * Lists the score wizard twice, without a query as new and with the midterm's sheet id as edit.
 */
import { sampleScoreSheets } from '@service/areas/scoreSheets/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  { path: '/pages/private-score/createWizard/index', variant: 'new' },
  {
    path: '/pages/private-score/createWizard/index',
    variant: 'edit',
    query: (server) => ({ sheetId: sampleScoreSheets(server).midterm.id }),
  },
] satisfies PageAddress[]
