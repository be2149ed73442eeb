import type { Clock } from '@service/core/clock'
import type { State } from '@service/state'
import { fillDefault } from './default'
import { fillSamples } from '@service/areas/essays/samples'
import { fillThousandWorks } from './thousandWorks'

/** Named sets of data that a service can start with. */
export const seeds: Record<string, (state: State, clock: Clock) => void> = {
  default(state, clock) {
    fillSamples(state, clock)
    fillDefault(state, clock)
  },
  /** Nobody has signed in yet. */
  empty: fillSamples,
  /** For measurements. */
  thousandWorks(state, clock) {
    fillSamples(state, clock)
    fillThousandWorks(state, clock)
  },
}
