import { sampleCheckins } from '@service/areas/checkin/samples'
import type { PageAddress } from '@e2e/support/everyPage/addresses'

export default [
  {
    path: '/pages/homework/clock/detail/index',
    query: (server) => ({ checkInId: sampleCheckins(server).running.id }),
  },
] satisfies PageAddress[]
