import type { WebSocket } from 'ws'
import type { Context } from '@service/core/service'
import type { SocketAnswer } from '@service/core/sockets'

/** A socket of the API, which anyone may open who knows the id. */
export interface SocketRoute {
  /** Such as '/model/:id'. */
  path: `/${string}/:id`
  connect(context: Context, id: string, socket: WebSocket): void
}

/** Finds what an area does with a socket at this path of the API. */
export const createSocketRouter =
  (routes: SocketRoute[], context: Context) =>
  (path: string): SocketAnswer => {
    for (const route of routes) {
      const start = route.path.replace(':id', '')
      const id = path.startsWith(start) && decodeURIComponent(path.slice(start.length))
      if (id) return (socket) => route.connect(context, id, socket)
    }
    return 'refuse'
  }
