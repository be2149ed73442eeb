import type { Clock } from '../clock'
import type { State } from '../state'
import { fillDefault } from './default'

/** Named sets of data that a service can start with. */
export const seeds: Record<string, (state: State, clock: Clock) => void> = {
  default: fillDefault,
  /** Nobody has signed in yet. */
  empty: () => {},
}
