import type { Route } from '@service/core/http/router'
import type { SocketRoute } from '@service/core/http/socketRouter'
import type { Seeds } from '@service/core/samples'
import type { WebPage } from '@service/core/webPages'
import type { HomeworkKind } from './homework/kinds'
import type { BatchKind } from './works/batches'

/** What the `index.ts` of a folder in service/areas/ exports as its default. */
export interface Area {
  routes?: Route[]
  /** Calls of the answer-card service, which has a host of its own: see `cardRoute`. */
  answerCardRoutes?: Route[]
  sockets?: SocketRoute[]
  /** They appear in the task list and its filter, and can be deleted. */
  homeworkKinds?: HomeworkKind[]
  batchKinds?: BatchKind[]
  /** Usually `{ default: [...] }`. A new name makes a new seed for `startServer({ seed })`. */
  samples?: Seeds
  /** Pages for web views, served under /h5 and /website. */
  webPages?: WebPage[]
}

export const defineArea = (area: Area) => area
