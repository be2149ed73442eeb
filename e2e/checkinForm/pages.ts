/*
 * Lists the check-in form blank, the same form editing the running sample task, and the page for
 * its times.
 */
import type { PageAddress } from '@e2e/support/everyPage/addresses'
import { sampleCheckins } from '@service/areas/checkin/samples'

export default [
  { path: '/pages/homework/clock/index' },
  {
    path: '/pages/homework/clock/index',
    variant: 'editing',
    query: (server) => ({ checkInId: sampleCheckins(server).running.id }),
  },
  { path: '/pages/homework/clock/time/index', mayLose: 'a number of days' },
] satisfies PageAddress[]
