import type { Clock } from './clock'
import type { PushMessage } from './push'
import type { State } from './state'

/** The data and the clock of one running service. A call or a test's server can be passed as it. */
export interface Context {
  state: State
  clock: Clock
}

/** What every handler may use. */
export interface Service extends Context {
  /** The full address of one of its own paths, such as '/cdn/…'. */
  urlOf(path: string): string
  push(cid: string, message: PushMessage): void
  /** Prints an SMS code for the developer, since no SMS is sent. */
  announceCode(phone: string, code: string): void
}

/** For background jobs. Sample data starts them without `push`, so their end is not announced. */
export type JobContext = Context & Partial<Pick<Service, 'push'>>
